using System.Globalization;
using Mirevo.Sessions;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>Phrases that count for the same thing, such as "open questions", and how often they won so far.</summary>
/// <param name="id">In the state of the session, it holds the score.</param>
/// <param name="phraseBucket">Entries as in "thank you|thanks, great question".</param>
public sealed class PhrasesSetInfo(string id, string phraseBucket)
{
    public string ID => id;

    public int Score { get; private set; } =
        int.TryParse(Session?.GetState(id), CultureInfo.InvariantCulture, out int score) ? score : 0;

    private static Session? Session => ScenarioManager.Instance?.CurrentSession;

    /// <summary>Each term that begins so has the phrases of a set; the end of the term is its id.</summary>
    public static List<PhrasesSetInfo> FindAll(string localisationID) => Localisation.GetPartialKeyMatches(localisationID)
        .ConvertAll(static term => new PhrasesSetInfo(term[(term.LastIndexOf('/') + 1)..], Localisation.GetText(term)));

    /// <summary>How many entries were said, however often.</summary>
    public int CountIn(string transcript) => TextUtils.GetKeywordMatchesOrAlternatives(transcript, phraseBucket).Length;

    public void Add(int points)
    {
        Score += points;
        Store(Score);
    }

    public void Store(int value) => Session?.SetState(id, $"{value}");

    public void SetFlag() => Session?.SetState($"{id}_flag", $"{true}");
}
