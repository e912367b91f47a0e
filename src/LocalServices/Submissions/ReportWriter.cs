/*
 * Turns a stored submission into the report object that is sent to the client, with its title, one
 * description and a section per answer. Write assesses each answer once, in the order of the
 * section indexes, and sorts out whether anything was left out or not understood. Describe then
 * condenses the assessments into one paragraph. Where it returns null, Write falls back to a stock
 * text for that state.
 */
using System.Globalization;

namespace Mirevo.LocalServices.Submissions;

/// <summary>Writes the report of a submission in its language.</summary>
internal sealed class ReportWriter(string contentFolder)
{
    private const int SchemaVersion = 1;

    public object Write(Submission submission)
    {
        var texts = FeedbackTexts.Load(contentFolder, submission.Language);
        // Made into an array so that the assessing runs once, although both the description and
        // the sections read it.
        var answers = submission.Answers
            .Select(item => (Index: item.Key, Title: GetTitle(item.Key, item.Value, texts), item.Value.Metrics.Transcript,
                Assessments: Assessor.Assess(item.Value, texts)))
            .ToArray();
        var first = submission.Beginning;
        // Left-out answers don't count as unheard. If nothing else remains, that must be tested
        // first, as the later tests would find no fault in an empty list.
        var given = submission.Answers.Where(static item => !item.Value.IsLeftOut).ToList();
        string[] unheard = [.. given.Where(static item => !item.Value.IsUnderstood).Select(item => GetTitle(item.Key, item.Value, texts))];
        string? unclear = given.Count == 0 ? "leftOut"
            : unheard.Length > 0 ? "unclear"
            : given.Exists(item => !item.Value.HasSentences(texts)) ? "noWords"
            : null;
        return new
        {
            id = submission.ID,
            created = submission.Created,
            first.ContentId,
            first.AssignmentId,
            first.UnitId,
            first.CustomisationId,
            first.ClassId,
            first.EndUserId,
            userId = first.EndUserId,
            platform = first.Metrics.Platform,
            schemaVersion = SchemaVersion,
            title = texts.Get("report", "title"),
            description = Describe([.. answers.Select(static answer => (answer.Title, answer.Assessments))], unclear is null, unheard, texts)
                ?? texts.Get("report", unclear ?? "done"),
            locale = submission.Language,
            sections = answers.Select(item => new
            {
                id = item.Index.ToString(CultureInfo.InvariantCulture),
                sectionIndex = item.Index,
                sectionTitle = item.Title,
                assessments = item.Assessments,
                transcript = item.Transcript,
            }),
        };
    }

    private static string GetTitle(int index, Answer answer, FeedbackTexts texts) =>
        answer.Title ?? texts.Write("report", "section", new Dictionary<string, string?> { ["number"] = $"{index + 1}" });

    /// <summary>Tells how a talk ended, and names one thing to practise, however much there would be.</summary>
    /// <param name="unheard">The answers whose words nobody understood.</param>
    /// <returns>Null if nothing needs practice.</returns>
    private static string? Describe(
        IReadOnlyList<(string Title, Assessment[] Assessments)> answers, bool isClear, string[] unheard, FeedbackTexts texts)
    {
        var judged = answers.SelectMany(static answer => answer.Assessments.Select(item => (answer.Title, Item: item)))
            .Where(static side => side.Item.Status == "Ok").ToList();
        // An empty string is not null, so it stays as an empty description, while null brings in
        // the text for what was unclear.
        if (judged.Count == 0)
            return isClear ? "" : null;
        var (section, weakest) = judged.MinBy(static side => side.Item.Score);
        // Without a talk, Find gives a default tuple whose Item is null, and so there is no
        // ending. Otherwise only the first paragraph of its feedback is used.
        string? ending = judged.Find(static side => side.Item.ID == Assessor.Talk).Item?.Feedback.Split("\n\n")[0];
        // A weak talk is already covered by its ending, so it isn't named again.
        if (weakest.GradeType != "Poor" || weakest.ID == Assessor.Talk)
            return ending;
        string first = texts.Write("report", answers.Count > 1 ? "firstOf" : "first", new Dictionary<string, string?>
        {
            ["title"] = weakest.Title,
            ["section"] = section,
        });
        // With two answers and one unheard, its title is named. With a single answer or several
        // unheard, null selects the text's other wording.
        string? rest = unheard.Length == 0 ? null : texts.Write("report", "unclearToo", new Dictionary<string, string?>
        {
            ["section"] = answers.Count > 1 && unheard.Length == 1 ? unheard[0] : null,
        });
        return $"{ending} {first} {rest}".Trim();
    }
}
