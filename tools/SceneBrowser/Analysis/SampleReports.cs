/*
 * Builds a fixed report with two answers, for scenes that show reports without a server. Talk
 * makes a transcript from a text, Side makes one assessment, and Answer joins a transcript with
 * the same eight assessments for each section. The two sections differ only in number, title and
 * length of transcript.
 */
using Mirevo.Analysis.Reports;

namespace Mirevo.SceneBrowser.Analysis;

/// <summary>A report with every grade, and with what could not be judged.</summary>
internal static class SampleReports
{
    private const string Said =
        "Um, so I worked in a small hotel near the station, and um, one evening the lights went out. We had forty guests. "
        + "I made tea, you know, and asked everybody to sit together. In the end, nobody wanted to go to bed.";

    /// <summary>
    /// Has to stay above TwoAnswers: static initialisers run from top to bottom, and the first
    /// section would get null if this came later.
    /// </summary>
    public static Transcript Transcript { get; } = Talk(Said);

    /// <summary>
    /// The second answer repeats the text 12 times, joined by spaces, which gives a transcript long
    /// enough to try scrolling and wrapping.
    /// </summary>
    public static Report TwoAnswers { get; } = new()
    {
        Id = "sample",
        Title = "Your report",
        Description = "One thing to work on first: Filler words.",
        Sections = [Answer(0, "About yourself", Transcript), Answer(1, "Hard question", Talk(string.Join(' ', Enumerable.Repeat(Said, 12))))],
    };

    /// <summary>
    /// The whole text is one entry of 20 seconds, however long it is. The time is fixed, so each
    /// run gives the same report. The "1" in the entry is the ID of the speaker and has to match
    /// it.
    /// </summary>
    private static Transcript Talk(string text)
    {
        var transcript = new Transcript();
        var start = new DateTime(2026, 12, 22, 10, 0, 0, DateTimeKind.Local);
        transcript.AddTranscript(new Transcript.Speaker("1", Transcript.USER), new(start, start.AddSeconds(20), 20, "1", text));
        return transcript;
    }

    /// <summary>
    /// The index gives both the Id, as text, and SectionIndex, so it must differ between sections.
    /// The last two assessments replace the status that Side leaves at its default, one with
    /// NotProcessed and one with Failed.
    /// </summary>
    private static Section Answer(int index, string title, Transcript transcript) => new()
    {
        Id = $"{index}",
        SectionIndex = index,
        SectionTitle = title,
        Transcript = transcript,
        Assessments =
        [
            Side(AssessmentType.Fillers, "Filler words", "Poor", "Needs practice",
                "You used 5 filler words, as in “Um, so I worked in a small hotel near the station, and um…”. "
                + "Next time, close your mouth while you look for the next thought, and breathe in."),
            Side(AssessmentType.VocalVolume, "Loudness", "Good", "Good", "Your voice was rather quiet."),
            Side(AssessmentType.WordsPerMinute, "Pace", "Excellent", "Excellent", "You spoke 142 words a minute, which is easy to follow."),
            Side(AssessmentType.VocalPitch, "Melody", "Excellent", "Excellent", "Your voice rose and fell."),
            Side(AssessmentType.Keyword, "Structure", "Good", "Good", "We heard no reason."),
            Side(AssessmentType.LLM, "What stays", "None", "", "People will remember the tea."),
            Side(AssessmentType.Gaze, "Eye contact", "NotProcessed", "Not measured", "") with { Status = Status.NotProcessed },
            Side(AssessmentType.BodyLanguage, "Posture", "Good", "", "") with { Status = Status.Failed },
        ],
    };

    /// <summary>
    /// The Id is the name of the type, such as "Fillers", so a section can hold only one assessment
    /// of each type without a repeated Id.
    /// </summary>
    private static Assessment Side(AssessmentType type, string title, string grade, string word, string feedback) =>
        new() { Id = $"{type}", Type = type, Title = title, GradeType = grade, GradeText = word, Feedback = feedback };
}
