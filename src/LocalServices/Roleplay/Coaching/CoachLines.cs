namespace Mirevo.LocalServices.Roleplay.Coaching;

/// <summary>What a coach says: a file of content/coaches, named like them.</summary>
internal sealed record CoachLines
{
    /// <summary>Who they are, for a language model.</summary>
    public required string Persona { get; init; }

    /// <summary>By the way of speaking, such as "warm".</summary>
    public required Dictionary<string, CoachStyle> Styles { get; init; }

    /// <returns>Null if there is no such coach.</returns>
    public static CoachLines? Find(string contentFolder, string name) =>
        PartnerFile.Read<CoachLines>(contentFolder, name.ToLowerInvariant(), "coaches");

    /// <param name="manner">What a language model would be told of it; the first way of speaking if nobody is told that.</param>
    public CoachStyle FindStyle(string contentFolder, string manner)
    {
        var known = PartnerFile.Read<Offer>(contentFolder, "coaches", "people")?.SpeakingStyles ?? [];
        return Styles.GetValueOrDefault(known.FirstOrDefault(style => style.SystemPromptModifier == manner)?.ID ?? "") ?? Styles.Values.First();
    }

    /// <summary>The part that counts here of what the application offers.</summary>
    private sealed record Offer(Manner[] SpeakingStyles);

    private sealed record Manner(string ID, string SystemPromptModifier);
}

internal sealed record CoachStyle
{
    public required CoachLine[] Opening { get; init; }

    /// <summary>For a learner who says next to nothing.</summary>
    public required CoachLine[] More { get; init; }

    /// <summary>Gives the learner their own words back.</summary>
    public required CoachLine[] TakeUp { get; init; }

    /// <summary>By what there is to talk about: see <see cref="TalkReview"/>.</summary>
    public required Dictionary<string, CoachPoint> Points { get; init; }

    public required CoachLine[] Closing { get; init; }
}

internal sealed record CoachPoint(CoachLine[] Question, CoachLine[] Reply);

/// <param name="Texts">By language. "{quote}" stands for words of the learner's, "{partner}" for whoever the talk was with.</param>
internal sealed record CoachLine(string Mood, Dictionary<string, string> Texts);
