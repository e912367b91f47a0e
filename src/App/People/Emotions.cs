/*
 * Names feelings; NoChange comes first and so is the default.
 */
namespace Mirevo.People;

public enum Emotions
{
    NoChange,
    Neutral,
    Happy,
    Angry,
    Sad,
    Indecision,
    Fear,
}
