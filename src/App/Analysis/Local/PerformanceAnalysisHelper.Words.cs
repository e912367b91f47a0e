/*
 * Turns what was said into figures for scoring, and gathers the words that a listener should
 * expect. Word lists come from localised terms below the config's ID: GetKeywords makes hints of
 * them, and GetBucketWords the lists that SemanticParse counts for its expression. CheckSemantic
 * calls that parser only for answers that are long enough. The other methods count words, phrases
 * or grades, work out speed, or look for a stored chat.
 */
using System.Globalization;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using NCalc;
using NCalc.Handlers;

namespace Mirevo.Analysis.Local;

/// <content>What was said.</content>
public static partial class PerformanceAnalysisHelper
{
    private const int MostHints = 51;
    private const int ShortestHint = 5;
    private const int FewestWords = 6;

    /// <summary>What the learner will probably say, for whoever listens.</summary>
    public static List<string> GetKeywords(AnalysisUIConfig config)
    {
        string keywords = Localisation.GetText($"{config.ID}/keywords");
        // A list written for this purpose replaces the buckets: it is not cut by word length or
        // number, and no names are added.
        if (keywords.Length > 0)
            return [.. TextUtils.SplitAndCleanCSV(keywords, false, ',')];
        // Names alone make no hints: without buckets the list is empty.
        if (config.KeywordBuckets.Count == 0)
            return [];
        string words = string.Join(' ', config.KeywordBuckets.Select(bucket => Localisation.GetText($"{config.ID}/{bucket}")));
        // Short words are dropped before the limit applies, and names are added after it: 60 long
        // words and 2 names give 51 + 2 = 53 hints.
        var hints = TextUtils.ExtractWords(words).Where(static word => word.Length >= ShortestHint).Take(MostHints);
        return [.. hints.Concat(GetNames(config)).Select(static word => word.ToLowerInvariant())];
    }

    /// <summary>The words of each bucket, and "names".</summary>
    public static Dictionary<string, string[]> GetBucketWords(AnalysisUIConfig config)
    {
        // Bucket names have to be unique, as ToDictionary throws on a duplicate.
        var buckets = config.KeywordBuckets.ToDictionary(
            static bucket => bucket, bucket => TextUtils.SplitAndCleanCSV(Localisation.GetText($"{config.ID}/{bucket}")));
        // Set by index and last, so it replaces a bucket of the same name instead of throwing.
        buckets["names"] = GetNames(config);
        return buckets;
    }

    /// <summary>
    /// The value of an expression such as "gte(reasons, 2) and lt(doubts, 1)", where each bucket stands for how often its
    /// words occur, also within longer ones.
    /// </summary>
    public static float SemanticParse(string transcript, IReadOnlyDictionary<string, string[]> buckets, string expression)
    {
        var parsed = new Expression(expression);
        // Runs for the bare names in the expression during Evaluate, so it has to be attached
        // before. A bucket of two words that occur 3 times and once stands for 4. A name that is
        // no bucket gets no result here.
        parsed.EvaluateParameter += (name, value) =>
        {
            if (buckets.TryGetValue(name, out string[]? words))
                value.Result = words.Sum(word => TextUtils.CountOccuranceInString(word, transcript));
        };
        // The comparisons give numbers, not booleans, so an expression can also add them up:
        // gte(reasons, 2) + lt(doubts, 1) is 2 where both hold.
        parsed.Functions["lt"] = static call => Compare(call) < 0 ? 1 : 0;
        parsed.Functions["lte"] = static call => Compare(call) <= 0 ? 1 : 0;
        parsed.Functions["gt"] = static call => Compare(call) > 0 ? 1 : 0;
        parsed.Functions["gte"] = static call => Compare(call) >= 0 ? 1 : 0;
        // An expression joined by "and" yields a boolean, which becomes 1 or 0 here.
        return (float)ToNumber(parsed.Evaluate());
    }

    public static float CheckSemantic(string transcript, AnalysisUIConfig config, string parameters, out string annotation)
    {
        // Without this, an expression such as lt(doubts, 1) would give 1 to an answer of two
        // words, just because little was said.
        if (TextUtils.WordCount(transcript) < FewestWords)
        {
            annotation = "Insufficent words to analyse";
            return 0;
        }
        float value = SemanticParse(transcript, GetBucketWords(config), parameters);
        annotation = $"SEMANTIC ({value}): {parameters}";
        return value;
    }

    /// <summary>How many different phrases of a list were said; "um|umm" is one in two forms.</summary>
    public static int CountKeywordMatchesOrAlternatives(string transcript, string keywordsCSV, out string annotation)
    {
        string[] found = TextUtils.GetKeywordMatchesOrAlternatives(transcript, keywordsCSV);
        annotation = string.Join(',', found);
        return found.Length;
    }

    /// <summary>How often each word of a term was said, as a whole word.</summary>
    public static Dictionary<string, int> CountOccurrencesInKeywordBucket(string haystack, string keywordBucketLocalisationID) =>
        TextUtils.CountOccurrencesOf(
            haystack.ToLowerInvariant(),
            TextUtils.SplitAndCleanCSV(Localisation.GetText(keywordBucketLocalisationID), true, '|', ','));

    /// <summary>
    /// White space goes everywhere, also inside an id: "a b, c" becomes "ab" and "c". Ids with
    /// spaces can therefore not be found through this list.
    /// </summary>
    public static string[] GetCleanListOfParameters(string scoreCriteriaParameters) =>
        string.Concat(scoreCriteriaParameters.Where(static sign => !char.IsWhiteSpace(sign))).Split(',');

    /// <summary>How many of the listed criteria have a grade. They have to be judged before.</summary>
    public static int CountDetectedBuckets(
        AnalysisUIConfig config, string scoreCriteriaParameters, ScoreCriteria.GradeType gradeParameter) =>
        GetCleanListOfParameters(scoreCriteriaParameters).Count(id => config.GetScoreCriteriaByID(id)?.Grade == gradeParameter);

    public static float GetWordCount(string transcript, out string annotation)
    {
        int count = TextUtils.WordCount(transcript);
        annotation = $"Word count: {count}";
        return count;
    }

    /// <summary>Words a minute.</summary>
    public static float AverageWordSpeed(string transcript, float responseTimeInSecs, out string annotation)
    {
        // 30 words in 20 s are 1800 / 20 = 90.
        float speed = Divide(TextUtils.WordCount(transcript) * 60, responseTimeInSecs);
        annotation = speed.ToString(CultureInfo.InvariantCulture);
        return speed;
    }

    /// <summary>A conversation was kept whose id stands in the session's state.</summary>
    public static bool TranscriptChatExists(ScoreCriteria scoreCriteria, out string annotation)
    {
        // Parameters holds the key of the state, not the id itself. Without a session the id is
        // null and the result false; a chat without entries counts as missing too.
        string? id = ScenarioManager.Instance?.CurrentSession?.GetState(scoreCriteria.Parameters);
        bool exists = id is not null && ResultStorage.Current.GetResultById(id) is ChatResult { Chat.Count: > 0 };
        annotation = $"Chat transcript exists: {exists}";
        return exists;
    }

    private static string[] GetNames(AnalysisUIConfig config)
    {
        string names = Localisation.GetText($"{config.ID}/nameToRecognise");
        return names.Length > 0 ? TextUtils.SplitAndCleanCSV(names, false, ',') : [];
    }

    /// <summary>
    /// Negative if the first argument is smaller, 0 if both are equal. Both become doubles first,
    /// so a count of 2 equals a literal 2.0. The call needs two arguments.
    /// </summary>
    private static int Compare(FunctionData call) => ToNumber(call.Evaluate(0)).CompareTo(ToNumber(call.Evaluate(1)));

    /// <summary>
    /// Takes the mixed types that an expression yields: true becomes 1, false and null 0. The
    /// invariant culture reads "1.5" alike on devices that write a decimal comma.
    /// </summary>
    private static double ToNumber(object? value) => Convert.ToDouble(value, CultureInfo.InvariantCulture);
}
