using System.Text.Json.Nodes;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>Whoever the learner talks to, one person or several.</summary>
internal interface IPartner
{
    /// <param name="message">Null if the learner waits to be spoken to.</param>
    Task<Turn> Begin(LearnerWords? message, CancellationToken end);

    Task<Turn> Answer(LearnerWords message, CancellationToken end);

    /// <summary>For a learner who does not know what to say next.</summary>
    /// <param name="meta">What the learner's application knows of the moment.</param>
    Task<Tip[]> Help(JsonObject? meta, CancellationToken end);

    /// <summary>For the learner to read; null if nobody is judged.</summary>
    Task<TalkFeedback?> TellHowItWent(CancellationToken end);
}

/// <param name="Quotable">What of it was typed, or heard well; null for all of it.</param>
internal sealed record LearnerWords(string Text, string? Quotable = null);

/// <param name="IsLast">Nothing more will be said.</param>
internal sealed record Turn(IReadOnlyList<Spoken> Lines, bool IsLast)
{
    /// <summary>Of an audience, which asks them one by one.</summary>
    public IReadOnlyList<string> Questions { get; init; } = [];
}

/// <param name="Tone">How the voice sounds, such as "friendly".</param>
internal sealed record Spoken(string Speaker, string Text, string Tone);

/// <summary>How a talk went.</summary>
/// <param name="Score">0 to 1.</param>
internal sealed record TalkFeedback(string Text, float Score);
