/*
 * Turns a fixed table of measurements into criteria, panels and texts, and shows them in several
 * kinds of dialog. BuildParts adds the texts, makes _config and _data, and opens the cards; the
 * steps then reuse these two. Every view goes through Show, which removes the one before, so
 * _shown is the dialog now on the canvas. The names in _sides tie everything together: they are
 * the IDs of criteria and panels and a part of the text keys.
 */
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Panels;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.Analysis;

public sealed class AnalysisScene : ApplicationScene
{
    /// <summary>
    /// The config's ID, the name of the term source and the first part of each text key. They have
    /// to agree for the texts to be found.
    /// </summary>
    private const string ID = "sample";

    /// <summary>
    /// Name links a criterion, its panel and its texts, so it must be unique, and a new name needs
    /// matching keys in AddTexts. A null Value leaves the criterion without a result, as for "Eye
    /// contact". The order counts too: the position chooses the grade and helps to choose the page.
    /// </summary>
    private static readonly (string Name, ScoreCriteriaType Type, float? Value, AnalysisPanelType Panel)[] _sides =
    [
        ("Pace", ScoreCriteriaType.WordSpeed, 142, AnalysisPanelType.Articulation),
        ("Filler words", ScoreCriteriaType.FillerWordFrequency, 9, AnalysisPanelType.FillerWords),
        ("Melody", ScoreCriteriaType.Pitch, 31, AnalysisPanelType.PitchIntonation),
        ("Volume", ScoreCriteriaType.MicrophoneVolumeAverage, -40, AnalysisPanelType.MicrophoneVolumeAverage),
        ("Length", ScoreCriteriaType.ResponseDuration, 75, AnalysisPanelType.ResponseDuration),
        ("Words", ScoreCriteriaType.WordCount, 178, AnalysisPanelType.WordCount),
        ("Names", ScoreCriteriaType.NameUseCount, 2, AnalysisPanelType.NameUse),
        ("Phrases", ScoreCriteriaType.PhraseCount, 2, AnalysisPanelType.PhraseDetection),
        ("Eye contact", ScoreCriteriaType.EyeContactTime, null, AnalysisPanelType.EyeContact),
        ("Everybody", ScoreCriteriaType.GroupEyeContact, 0.67f, AnalysisPanelType.GroupEyeContact),
        ("Posture", ScoreCriteriaType.OpenBodyLanguage, 0.9f, AnalysisPanelType.BodyLanguage),
        ("Hands", ScoreCriteriaType.HandMovementIntensity, 0.4f, AnalysisPanelType.HandMovement),
        ("Head", ScoreCriteriaType.HeadMovement, 0.98f, AnalysisPanelType.HeadMovement),
    ];

    private AnalysisUIConfig _config = null!;
    private AnalysisData _data = null!;
    private Canvas _canvas = null!;
    /// <summary>
    /// Null only until the first dialog is shown; BuildParts ends with ShowCards, so the steps find
    /// it set.
    /// </summary>
    private DialogUI? _shown;

    public override string Name => "analysis";

    public override string About => "How an answer that was judged on this device is shown: cards and panels, an older list, a checklist, coloured words.";

    /// <summary>
    /// "Open the first" looks for a card on the canvas, so the cards must be showing. "Words not
    /// understood" has to open them again, because it changes the data they are filled from.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Cards", ShowCards),
        new("Open the first", () => _canvas.Object.FindInChildren<AnalysisButton>()!.Clicked.Raise()),
        new("Words not understood", () =>
        {
            // This changes the shared data, and no step puts it back: cards and list opened later
            // also get the empty text, until the scene is built again. The coloured words read
            // Transcript and stay as they were.
            _data.ClearTranscript = "";
            ShowCards();
            _shown!.Object.FindInChildren<Pagination>()!.Next();
        }),
        new("Older list", ShowList),
        new("Checklist", ShowChecklist),
        new("Coloured words", ShowWords),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        AddTexts();
        Keys.HandMovement.Set(true);
        Keys.HeadMovement.Set(true);
        _canvas = new SceneObject("Screen").Add<Canvas>();
        // Each row gives one criterion and one panel that refers to it by name. A panel that
        // judges words goes to the page "words", wherever it stands. Of the others, positions 0 to
        // 7 go to "voice" and the rest to "body": "Volume" is at 3 and "Posture" at 10. A row put
        // in before "Eye contact" therefore moves the border, and the 8 has to follow.
        _config = new AnalysisUIConfig
        {
            ID = ID,
            ScoreCriterias = [.. _sides.Select(static (side, number) => MakeCriteria(side.Name, side.Type, side.Value, number))],
            AnalysisPanels = [.. _sides.Select(static (side, number) => new AnalysisPanel
            {
                ID = side.Name,
                Type = side.Panel,
                PageID = AnalysisPanelsHelper.JudgesWords(side.Panel) ? "words" : number < 8 ? "voice" : "body",
                UsingScoreCriterias = [side.Name],
            })],
        };
        // Nine words in sentences of five and four. ShowWords has a pitch for each word and both
        // lengths, so a change here needs a change there.
        const string Said = "Anna, I drove that bus. And Samuel knows it.";
        _data = new AnalysisData { Identifiable = _config, IsSpoken = true, ResponseTime = 75, Transcript = Said, ClearTranscript = Said };
        ShowCards();
    }

    /// <summary>
    /// The grades take turns by position: "Pace" at 0 gets grade value 0, "Filler words" 1,
    /// "Melody" 2, and "Volume" at 3 gets 0 again. Each criterion has this one grade only, which is
    /// why the numbered grade texts in AddTexts all end in 0.
    /// </summary>
    private static ScoreCriteria MakeCriteria(string name, ScoreCriteriaType type, float? value, int number)
    {
        var criteria = new ScoreCriteria
        {
            ID = name,
            Type = type,
            GradeTypesInOrder = [(ScoreCriteria.GradeType)(number % 3)],
            Parameters = "people",
        };
        // Complete is left out for null, which is not the same as a result of 0.
        if (value is { } result)
            criteria.Complete(result);
        return criteria;
    }

    /// <summary>
    /// The texts have to be loaded before ShowCards, so BuildParts calls this early. Words in
    /// braces, such as {wordCount}, are left for the panels to fill.
    /// </summary>
    private static void AddTexts()
    {
        // "people" holds the names as one list with commas; MakeCriteria passes the same key as
        // Parameters.
        var texts = new Dictionary<string, string>
        {
            [$"{ID}/people"] = "anna, samuel, david",
            [$"{ID}/analysis/minutes"] = " min ",
            [$"{ID}/analysis/seconds"] = " s",
            [$"{ID}/analysisMain/gradePayAttention"] = "Needs practice",
            [$"{ID}/analysisMain/gradeGood"] = "Good",
            [$"{ID}/analysisMain/gradeOptimal"] = "Excellent",
            [$"{ID}/analysis/Pace/statistics"] = "{wordSpeed} words a minute",
            [$"{ID}/analysis/Filler words/statistics"] = "{fillerCount} in this answer",
            [$"{ID}/analysis/Words/statistics"] = "{wordCount} words",
            [$"{ID}/analysis/Words/words"] = "words",
            [$"{ID}/analysis/Names/instances"] = "times",
            [$"{ID}/analysis/Melody/gradeTitle0"] = "Rises at key words",
            [$"{ID}/analysis/Volume/gradeTitle0"] = "Drops at the end",
            [$"{ID}/analysis/Hands/handGradeTitle0"] = "Calm",
            [$"{ID}/analysis/Head/headGrade0"] = "Still",
            [$"{ID}/analysis/Phrases/phrases"] = "phrases",
            [$"{ID}/analysis/Phrases/subtitle"] = "These showed the way:",
            [$"{ID}/analysisMain/header"] = "How your answer came across",
            [$"{ID}/analysisMain/text"] = "Open a card to see what we measured.",
            [$"{ID}/analysisMain/page/voice"] = "Your voice",
            [$"{ID}/analysisMain/page/words"] = "Your words",
            [$"{ID}/analysisMain/page/body"] = "Your body",
            [$"{ID}/Early/pass"] = "You said it before anybody had to ask.",
            [$"{ID}/Early"] = "The bad news came first",
            [$"{ID}/Promise"] = "A promise with a time",
            [$"{ID}/Promise/fail"] = "Say when you’ll be back, not when it will be over.",
            [$"{ID}/Gaze"] = "Everybody was looked at",
        };
        // Adds five texts for each side: button, title and three kinds of grade text, so that a
        // panel finds its own whichever kind it reads. For "Pace" the first key is
        // "sample/analysis/Pace/button". Setting by key replaces a text that is already there,
        // where Add would throw.
        foreach (var (name, _, _, _) in _sides)
        {
            texts[$"{ID}/analysis/{name}/button"] = texts[$"{ID}/analysis/{name}/title"] = name;
            foreach (string grade in new[] { "grade0", "bodyGrade0", "handGrade0" })
                texts[$"{ID}/analysis/{name}/{grade}"] = "Easy to follow. Slow down a little for names and numbers.";
        }
        var terms = new TermSource(ID);
        terms.Add("en", texts);
        Localisation.LoadLocalisationFromScenario(terms);
    }

    /// <summary>In the place of what was shown before.</summary>
    private void Show(DialogUI dialog)
    {
        // The new dialog is already on the canvas when the old one goes. The routine is started on
        // the canvas, which stays while dialogs come and go.
        _shown?.Object.Destroy();
        _shown = dialog;
        _canvas.StartRoutine(dialog.RunCR());
    }

    private void ShowCards()
    {
        var home = _canvas.AddChild<GenericAdvancedAnalysisUI>().Fill();
        home.Fill(_data, _config);
        Show(home);
    }

    private void ShowList()
    {
        var list = _canvas.AddDialog<DetailedAnalysisUI>("List", DetailedAnalysisUI.Width);
        // Keeps only the panels this older list can show. The copy leaves _config whole, so the
        // cards still have all panels afterwards; the criteria are not filtered.
        var known = _config with { AnalysisPanels = _config.AnalysisPanels.FindAll(static panel => DetailedAnalysisUI.Shows(panel.Type)) };
        (list.AnalysisData, list.AnalysisUIConfig) = (_data, known);
        Show(list);
    }

    private void ShowChecklist()
    {
        // The cast chooses the Populate of DialogUI, which takes header, body and button text. The
        // later call on AnalysisUI itself adds the lines of the checklist.
        var dialog = _canvas.AddDialog<AnalysisUI>("Checklist", 480);
        ((DialogUI)dialog).Populate("What your answer had", "Press a line to read more.", "Continue");
        // One line for each case. With a threshold of 1, the result 2 passes and 0 fails, which is
        // why "Early" has a text for "pass" and "Promise" one for "fail". "Gaze" is never
        // completed and has a title only.
        var passed = new ScoreCriteria { ID = "Early", GradeThresholds = [1] };
        passed.Complete(2);
        var failed = new ScoreCriteria { ID = "Promise", GradeThresholds = [1] };
        failed.Complete(0);
        dialog.Populate(ID, [passed, failed, new ScoreCriteria { ID = "Gaze" }]);
        Show(dialog);
    }

    /// <summary>The brighter a word, the higher it was.</summary>
    private void ShowWords()
    {
        // A plain dialog gets its parts here. The two texts start empty and take the names
        // PopupUI.Header and PopupUI.Body, and must be there before Populate fills them.
        var dialog = _canvas.AddDialog<DialogUI>("Words", 480);
        dialog.AddText("", TypeStyle.Title).Object.Name = PopupUI.Header;
        // Words that did not stand out are black.
        dialog.AddPanel(new Surface(Palette.ControlLine, Radius.Card), new Edges(Space.Small, Space.Small)).AddText("", TypeStyle.Heading).Object.Name = PopupUI.Body;
        dialog.AddAnswers();
        // One pitch for each word of the transcript, in order: "Anna," has 110, "that" has 190 and
        // "And" 180, so these last two stand out most. The [5, 4] below are the words in each
        // sentence and must add up to the number of pitches, here 9.
        WordSound[] words = [.. new[] { 110f, 120, 105, 190, 125, 180, 100, 95, 115 }.Select(static pitch => new WordSound([pitch], []))];
        dialog.Populate(
            "What stood out", PerformanceAnalysisHelper.ColourCodeEmphasisInWords(true, false, false, words, [5, 4], _data.Transcript), "Continue");
        Show(dialog);
    }
}
