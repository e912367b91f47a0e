/*
 * Shows six units in six different states on the module selection panel. Show fills the panel
 * first and then gives each item its state by index, so the two lists in it belong together. The
 * steps turn the pages of the panel that the last Show made.
 */
using Mirevo.Core.Texts;
using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneBrowser.Menu;

public sealed class ModulesScene : MenuScene
{
    private ModuleSelectionUI _panel = null!;

    public override string Name => "modules";

    public override string About => "Units one by one, in all states: to fetch, on the way, ready, played, locked.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. base.Steps,
        new("Next", () => _panel.CurrentPageNumber++),
        new("Previous", () => _panel.CurrentPageNumber--),
    ];

    protected override void Show(Canvas canvas)
    {
        _panel = canvas.AddChild<ModuleSelectionUI>();
        // Three sets of texts are used twice to make six units; in the fourth only the picture
        // differs from the first.
        _panel.Populate(Localisation.GetText("demo/interviews"), "",
        [
            Make("minute", "first-minute", 8),
            Make("panel", "panel-interview", 25),
            Make("talk", "difficult-talk", 10),
            Make("minute", "active-listening", 8),
            Make("panel", "panel-interview", 25),
            Make("talk", "difficult-talk", 10),
        ]);
        // In the order of the units above: the fourth state, a download under way, goes to the
        // second "minute" unit.
        UnitState[] states =
        [
            new(StatusUI.Status.Complete, 100, CanRestart: true),
            new(StatusUI.Status.Play, 50),
            new(StatusUI.Status.Download),
            new(StatusUI.Status.Download, Downloaded: 0.42f),
            new(StatusUI.Status.Play, IsFresh: true),
            new(StatusUI.Status.Locked),
        ];
        // Runs after Populate, which gets the units that the items stand for. Each state needs an
        // item at its index, so there may be no more states than units.
        for (int i = 0; i < states.Length; i++)
            _panel.ModuleItems[i]!.State = states[i];
        _panel.OnCancel(static () => { });
        _panel.Show();
        _panel.CurrentPageNumber = 1;
    }

    private static UnitDescription Make(string name, string picture, int minutes) => new()
    {
        Title = Localisation.GetText($"demo/{name}/name"),
        Description = Localisation.GetText($"demo/{name}/description"),
        Image = PictureOf(picture),
        Duration = minutes,
        CaptionsAvailable = true,
        LlmUsage = name == "panel" ? LLMUsage.Optional : LLMUsage.None,
    };
}
