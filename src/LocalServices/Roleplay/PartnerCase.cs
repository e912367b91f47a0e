namespace Mirevo.LocalServices.Roleplay;

using Texts = Dictionary<string, string>;

/// <summary>
/// What people say in one talk: a file of content/partners, named like the customisation. A line is said once in a talk, and
/// the first that fits comes first.
/// </summary>
internal sealed record PartnerCase
{
    /// <summary>The names of whoever takes part.</summary>
    public required string[] Cast { get; init; }

    /// <summary>What they have to get before the talk can end well. Whoever wants to be heard has "heard-" and their name.</summary>
    public required string[] Needs { get; init; }

    /// <summary>A promise that nobody could keep.</summary>
    public Texts? TooBig { get; init; }

    public required Line[] Begin { get; init; }

    /// <summary>By need: things half told, which ask for a question.</summary>
    public required Dictionary<string, Line[]> Hooks { get; init; }

    /// <summary>By need: what they ask for it.</summary>
    public required Dictionary<string, Line[]> Asks { get; init; }

    /// <summary>Answers to questions.</summary>
    public required Line[] Story { get; init; }

    /// <summary>For questions that nothing here answers: true whatever was asked, or of any question about somebody.</summary>
    public required Line[] Unknown { get; init; }

    public required Line[] Wish { get; init; }

    /// <summary>Told when all needs are met.</summary>
    public required Line[] Secret { get; init; }

    public required Line[] Settled { get; init; }

    /// <summary>Said when time is up and it went well so far.</summary>
    public required Line[] Open { get; init; }

    public required Line[] Cold { get; init; }

    /// <summary>By act, and by "soft" and "hard".</summary>
    public required Dictionary<string, Dictionary<string, Line[]>> Reactions { get; init; }

    public required WrittenFeedback Feedback { get; init; }

    public bool IsTwo => Cast.Length > 1;

    public IEnumerable<Line> AllHooks => Hooks.Values.SelectMany(static lines => lines);

    /// <summary>All that is told in this talk, in one text: what learners may ask about.</summary>
    public string TellAll(string language) => string.Join(' ', new[] { Begin, Story, Wish, Secret, Settled, Open, Cold }
        .Concat(Hooks.Values).Concat(Asks.Values).Concat(Reactions.Values.SelectMany(static tones => tones.Values))
        .SelectMany(static lines => lines)
        .Select(line => $"{line.Texts[language]} {line.Answer?[language]} {line.About?[language]}"));
}

internal sealed record Line
{
    public required string ID { get; init; }

    public required string Speaker { get; init; }

    public required string Mood { get; init; }

    /// <summary>"{words}" stands for what the learner said, "{when}" for the time that they promised.</summary>
    public required Texts Texts { get; init; }

    /// <summary>The rest of something half told.</summary>
    public Texts? Answer { get; init; }

    /// <summary>Parts of a question that this answers, parted by "|". Blanks around a word keep it whole.</summary>
    public Texts? About { get; init; }

    /// <summary>It answers whoever asks how the speaker is, or how it was for them.</summary>
    public bool TellsHowItWas { get; init; }

    /// <summary>It answers whoever asks when something would suit the speaker.</summary>
    public bool TellsWhenItSuits { get; init; }

    /// <summary>It asks for a reason, so the reply is no excuse.</summary>
    public bool AsksWhy { get; init; }

    public bool Asks(string language) => Texts[language].EndsWith('?');

    /// <param name="question">In plain letters.</param>
    public bool IsAbout(string question, string language) => About?[language].Split('|').Any($" {question.Trim()} ".Contains) == true;
}

/// <summary>"{quote}" stands for what the learner said.</summary>
internal sealed record WrittenFeedback
{
    public required Dictionary<string, Texts> Result { get; init; }

    public required Dictionary<string, Texts> Good { get; init; }

    public required Dictionary<string, Texts> Weak { get; init; }

    public required Dictionary<string, Texts> Missing { get; init; }

    /// <summary>Something to do in the first turn of the next talk.</summary>
    public required Texts Again { get; init; }

    /// <summary>The act that does it already.</summary>
    public string? AgainUnless { get; init; }
}
