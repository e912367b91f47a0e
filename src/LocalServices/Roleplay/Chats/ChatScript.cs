using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Roleplay.Chats;

using Texts = Dictionary<string, string>;

/// <summary>Somebody who only wants to be heard, without a language model: a file of content/chats, named like the prompt.</summary>
internal sealed record ChatScript
{
    private static readonly ConcurrentDictionary<string, Regex> _signs = new();

    /// <summary>The first that fits decides.</summary>
    public required ChatAct[] Acts { get; init; }

    /// <summary>What is said to each act.</summary>
    public required Dictionary<string, ChatLine[]> Reactions { get; init; }

    /// <summary>To whoever repeats their own sentence; the story waits meanwhile.</summary>
    public required ChatLine SaidBefore { get; init; }

    /// <summary>Told piece by piece to whoever leaves room for it.</summary>
    public required ChatLine[] Story { get; init; }

    /// <summary>The last words, by how it ends.</summary>
    public required Dictionary<string, ChatLine[]> Endings { get; init; }

    /// <summary>Words that were said already when the chat begins.</summary>
    public required Texts Echo { get; init; }

    /// <summary>How the voice sounds in each mood.</summary>
    public required Texts Tones { get; init; }

    /// <summary>Harmful turns after which it ends.</summary>
    public required int Harmful { get; init; }

    public required int Turns { get; init; }

    /// <summary>A sentence that begins so is quoted without it.</summary>
    public required Texts Lead { get; init; }

    /// <summary>How the learner did, by side.</summary>
    public required Dictionary<string, ChatVerdict> Analysis { get; init; }

    public static ChatScript? Find(string contentFolder, string name) => PartnerFile.Read<ChatScript>(contentFolder, name, "chats");

    /// <param name="heard">Telling words of the story so far: whoever says them back has listened.</param>
    public ChatAct FindAct(string text, IReadOnlyCollection<string> heard, string language)
    {
        string plain = SaidWords.MakePlain(text).Trim();
        return Acts.First(act => act.ID switch
        {
            "back" => TakesUp(text, heard) || (Matches(act.Signs[language], plain) && !plain.EndsWith('?')),
            "open" => Matches(act.Signs[language], plain) && SmallWords.MakeSense(text, TellAll(language), language),
            _ => Matches(act.Signs[language], plain),
        });
    }

    /// <summary>Says telling words back, whatever else is in it. A longer question only uses them.</summary>
    public static bool TakesUp(string text, IReadOnlyCollection<string> heard)
    {
        string plain = SaidWords.MakePlain(text).Trim();
        return Matches($@"\b({string.Join('|', heard)})\b", plain) && (!plain.EndsWith('?') || SaidWords.CountWords(plain) <= 3);
    }

    /// <summary>The whole story in one text, with the words that ask for it: what questions may be about.</summary>
    private string TellAll(string language) => string.Join(' ', Story
        .SelectMany(piece => new[] { piece.Texts, piece.Asked, piece.Echo }).OfType<Texts>().Append(Echo).Select(texts => texts[language]));

    public static bool Matches(string pattern, string plain) =>
        _signs.GetOrAdd(pattern, static signs => new Regex(signs, RegexOptions.CultureInvariant, TimeSpan.FromSeconds(1))).IsMatch(plain);
}

internal sealed record ChatAct(string ID, Texts Signs, bool Harm = false);

/// <param name="Texts">"{words}" stands for what the learner said.</param>
/// <param name="Asked">Words of a question that this answers.</param>
/// <param name="Echo">Its telling words.</param>
/// <param name="After">Pieces that have to be told before.</param>
internal sealed record ChatLine(string ID, string Mood, Texts Texts, Texts? Asked = null, Texts? Echo = null, string[]? After = null);

/// <param name="Counts">The acts that show it.</param>
/// <param name="Slip">Added after a good result if something harmful was said.</param>
internal sealed record ChatVerdict(string[] Counts, ChatResult[] Results, Texts? Slip = null);

/// <param name="From">Turns that it needs.</param>
/// <param name="Weak">Only with or without something harmful; null for either.</param>
/// <param name="Text">"{best}" and "{weak}" stand for sentences of the learner's.</param>
internal sealed record ChatResult(int From, int Score, Texts Text, bool? Weak = null);
