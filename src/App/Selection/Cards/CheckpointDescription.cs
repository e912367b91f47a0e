using Mirevo.Sessions.Steps;
using SkiaSharp;
using static Mirevo.Sessions.Session;

namespace Mirevo.Selection.Cards;

/// <summary>What a card tells about a checkpoint.</summary>
/// <param name="Number">Can be said aloud to choose it.</param>
/// <param name="IsNext">The one to go on with.</param>
/// <param name="IsWithoutVoice">The learner would have to speak there, but does not want to.</param>
public sealed record CheckpointDescription(
    string Number,
    string Title,
    CheckpointCategory Category,
    CheckpointProgressState State,
    bool IsNext = false,
    bool IsWithoutVoice = false)
{
    public bool IsOpen => IsWithoutVoice || State is not (CheckpointProgressState.NotPassed or CheckpointProgressState.Disabled);

    /// <summary>What choosing it does, or why it cannot be chosen.</summary>
    public (string Icon, string Term, SKColor Colour) Action => State switch
    {
        _ when IsWithoutVoice => ("mic_off", "voiceAltInput", Palette.Accent),
        CheckpointProgressState.NotPassed => ("lock", "locked", Palette.TextSoft),
        CheckpointProgressState.Disabled => ("", "disabled", Palette.TextSoft),
        CheckpointProgressState.Complete => ("replay", "replay", Palette.Text),
        _ => ("play_arrow", "start", Palette.Accent),
    };

    public (string Icon, SKColor Colour) Sign => Category switch
    {
        CheckpointCategory.Reflection => ("lightbulb", Palette.Thinking),
        CheckpointCategory.Observation or CheckpointCategory.BodyLanguage => ("visibility", Palette.Watching),
        CheckpointCategory.Monologue => ("record_voice_over", Palette.Talking),
        CheckpointCategory.Conversation => ("chat", Palette.Talking),
        _ => ("flag", Palette.Thinking),
    };
}
