/*
 * Names an activity's stages; ActivitiesMachine waits only while it reads Running.
 */
namespace Mirevo.StepGraph.Activities;

public enum ActivityState
{
    None,
    Instantiated,
    Initialised,
    Running,
    Done,
    Failed,
}
