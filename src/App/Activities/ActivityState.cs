/*
 * Lists an activity's states; a field left unset holds None, which is 0.
 */
namespace Mirevo.Activities;

public enum ActivityState
{
    None,
    Instantiated,
    Initialised,
    Running,
    Done,
    Failed,
}
