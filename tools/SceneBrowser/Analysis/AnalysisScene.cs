using Mirevo.Analysis.Local;
using Mirevo.Analysis.Panels;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.Analysis;

public sealed class AnalysisScene : ApplicationScene
{
    private const string ID = "sample";

    private static readonly (string Name, ScoreCriteriaType Type, float? Value, Func<AnalysisPanelUI> Make)[] _sides =
    [
        ("Pace", ScoreCriteriaType.WordSpeed, 142, static () => new ArticulationPanelUI()),
        ("Filler words", ScoreCriteriaType.FillerWordFrequency, 9, static () => new FillerWordsPanelUI()),
        ("Melody", ScoreCriteriaType.Pitch, 31, static () => new PitchIntonationPanelUI()),
        ("Volume", ScoreCriteriaType.MicrophoneVolumeAverage, -40, static () => new MicrophoneVolumeAveragePanelUI()),
        ("Length", ScoreCriteriaType.ResponseDuration, 75, static () => new ResponseDurationPanelUI()),
        ("Words", ScoreCriteriaType.WordCount, 178, static () => new WordCountPanelUI()),
        ("Names", ScoreCriteriaType.NameUseCount, 2, static () => new NameUsePanelUI()),
        ("Eye contact", ScoreCriteriaType.EyeContactTime, null, static () => new EyeContactPanelUI()),
        ("Everybody", ScoreCriteriaType.GroupEyeContact, 0.67f, static () => new GroupEyeContactPanelUI()),
        ("Posture", ScoreCriteriaType.OpenBodyLanguage, 0.9f, static () => new BodyLanguagePanelUI()),
        ("Hands", ScoreCriteriaType.HandMovementIntensity, 0.4f, static () => new HandMovementPanelUI()),
        ("Head", ScoreCriteriaType.HeadMovement, 0.98f, static () => new HeadMovementPanelUI()),
    ];

    private readonly List<AnalysisPanelUI> _panels = [];
    private AnalysisUIConfig _config = null!;
    private Canvas _canvas = null!;
    private Box _page = null!;

    public override string Name => "analysis";

    public override string About => "How an answer that was judged on this device is shown: buttons of every grade, panels, a checklist.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. _sides.Select((side, number) => new DemoStep(side.Name, () => Open(number))),
        new("Checklist", ShowChecklist),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        AddTexts();
        _canvas = new SceneObject("Screen").Add<Canvas>();
        _canvas.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        _page = _canvas.AddChild<Box>("Page").Fill(new Edges(Metrics.MarginX, 84, Metrics.MarginX, 64));
        var grid = _page.AddGrid(columns: 4, Metrics.Gutter).Fill();
        _config = new AnalysisUIConfig { ID = ID, ScoreCriterias = [.. _sides.Select(static (side, number) => MakeCriteria(side.Type, side.Value, number))] };
        var data = new AnalysisData { Identifiable = _config, ResponseTime = 75, Transcript = "Anna, I drove that bus. And Samuel knows it." };
        foreach (var (name, _, _, make) in _sides)
        {
            var entry = new AnalysisPanel { ID = name };
            var panel = MakePanel(make(), entry, data);
            var button = grid.AddChild<AnalysisButton>().Sized(height: 128);
            button.Setup(panel, entry, data);
            button.Clicked.Add(() => Show(panel));
            _panels.Add(panel);
        }
    }

    private static ScoreCriteria MakeCriteria(ScoreCriteriaType type, float? value, int number)
    {
        var criteria = new ScoreCriteria
        {
            ID = $"{type}",
            Type = type,
            GradeTypesInOrder = [(ScoreCriteria.GradeType)(number % 3)],
            Parameters = "people",
        };
        if (value is { } result)
            criteria.Complete(result);
        return criteria;
    }

    private static void AddTexts()
    {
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
            [$"{ID}/Early/pass"] = "You said it before anybody had to ask.",
            [$"{ID}/Early"] = "The bad news came first",
            [$"{ID}/Promise"] = "A promise with a time",
            [$"{ID}/Promise/fail"] = "Say when you’ll be back, not when it will be over.",
            [$"{ID}/Gaze"] = "Everybody was looked at",
        };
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

    private AnalysisPanelUI MakePanel(AnalysisPanelUI panel, AnalysisPanel entry, AnalysisData data)
    {
        new SceneObject(entry.ID, _canvas.Object).Add(panel);
        panel.Fill(new Edges(Metrics.MarginX, 84, Metrics.MarginX, 64));
        panel.Object.Add<Background>().Surface = Surface.Panel;
        panel.Object.Get<Column>().Padding = Metrics.PanelPadding;
        panel.Init(data, entry, _config);
        panel.SetCloseAction(() => Show(null), actAsAHomePage: false);
        panel.Object.ActiveSelf = false;
        return panel;
    }

    private void Open(int number) => Show(_panels[number]);

    private void Show(AnalysisPanelUI? shown)
    {
        _page.Object.ActiveSelf = shown is null;
        foreach (var panel in _panels)
            panel.Object.ActiveSelf = panel == shown;
    }

    private void ShowChecklist()
    {
        Show(null);
        var dialog = _canvas.AddDialog<AnalysisUI>("Checklist", 480);
        ((DialogUI)dialog).Populate("What your answer had", "Press a line to read more.", "Continue");
        var passed = new ScoreCriteria { ID = "Early", GradeThresholds = [1] };
        passed.Complete(2);
        var failed = new ScoreCriteria { ID = "Promise", GradeThresholds = [1] };
        failed.Complete(0);
        dialog.Populate(ID, [passed, failed, new ScoreCriteria { ID = "Gaze" }]);
        _canvas.StartRoutine(dialog.RunCR());
    }
}
