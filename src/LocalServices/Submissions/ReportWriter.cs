using System.Globalization;

namespace Mirevo.LocalServices.Submissions;

/// <summary>Writes the report of a submission in its language.</summary>
internal sealed class ReportWriter(string contentFolder)
{
    private const int SchemaVersion = 1;

    public object Write(Submission submission)
    {
        var texts = FeedbackTexts.Load(contentFolder, submission.Language);
        var answers = submission.Answers
            .Select(item => (Index: item.Key, Answer: item.Value, Assessments: Assessor.Assess(item.Value, texts)))
            .ToArray();
        var first = submission.Beginning;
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
            description = Describe(answers.SelectMany(static answer => answer.Assessments), texts),
            locale = submission.Language,
            sections = answers.Select(item => new
            {
                id = item.Index.ToString(CultureInfo.InvariantCulture),
                sectionIndex = item.Index,
                sectionTitle = item.Answer.Title ?? texts.Write(
                    "report", "section", new Dictionary<string, string> { ["number"] = $"{item.Index + 1}" }),
                assessments = item.Assessments,
                transcript = item.Answer.Metrics.Transcript,
            }),
        };
    }

    /// <summary>Names one thing, however much there would be.</summary>
    private static string Describe(IEnumerable<Assessment> assessments, FeedbackTexts texts)
    {
        var weakest = assessments.Where(static item => item.Status == "Ok").MinBy(static item => item.Score);
        return weakest is null ? ""
            : weakest.GradeType == "Poor"
                ? texts.Write("report", "first", new Dictionary<string, string> { ["title"] = weakest.Title })
                : texts.Get("report", "done");
    }
}
