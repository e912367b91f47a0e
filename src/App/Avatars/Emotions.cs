/*
 * Lists moods; Face finds blend shape sets by these member names.
 */
namespace Mirevo.Avatars;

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
