/*
 * Puts a gauge for pace, a clock and a level meter at the left edge, and a strip of checkpoints at
 * the top once a step asks for it. Pace and clock are driven by text commands, as a script would
 * do it, the level meter by a direct call. The strip draws its progress from a session that lives
 * as long as the scene.
 */
using Mirevo.Core;
using Mirevo.Popups;
using Mirevo.Sessions;
using Mirevo.Sessions.Steps;
using Mirevo.UI;
using Mirevo.UI.Meters;

namespace Mirevo.SceneBrowser.Practice;

public sealed class MetersScene : PracticeScene
{
    private readonly Session _session = new();
    private VUMeterUI _level = null!;
    private PopupUI? _parts;

    public override string Name => "meters";

    public override string About => "How fast somebody speaks, how loudly, how much time is left, and how far the learner is.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("130 words a minute", static () => Tell("Pace", "130")),
        new("Too fast", static () => Tell("Pace", "240")),
        new("Reset", static () => Tell("Pace", "reset")),
        new("A minute and a half", static () => Tell("Left", "90")),
        new("Start", static () => Tell("Left", "start")),
        new("Quiet", () => _level.SetLevel(0.1f)),
        new("Loud", () => _level.SetLevel(0.6f)),
        new("Next part", NextPart),
    ];

    private protected override void AddControls(SceneObject managers)
    {
        var panel = Stage.AddPanel(Surface.PanelInRoom, spacing: Space.Large).Pin(Anchor.Left, Metrics.MarginX);
        // The names Pace and Left are the targets that Tell looks for, so they must match the
        // words in Steps.
        panel.AddChild<Box>("Pace").Sized(200, 150).Object.Add<SpeechRateGaugeUI>();
        panel.AddChild<Box>("Left").Sized(200, TypeStyle.Number.Line).Object.Add<CountdownClock>();
        _level = panel.AddChild<VUMeterUI>();
    }

    /// <summary>Each time one further.</summary>
    private void NextPart()
    {
        // New nodes at each press, but with the same IDs 1 to 5, by which the session knows them.
        var checkpoints = Enumerable.Range(1, 5).Select(static part => new CheckpointNode { ID = $"{part}" }).ToArray();
        int passed = checkpoints.TakeWhile(checkpoint => checkpoint.ID != _session.LastPassedCheckpoint).Count() + 1;
        // Goes round the five parts. After "2", one checkpoint lies before it, so passed is 2 and
        // "3" comes next; after "5", passed is 5 and 5 % 5 + 1 leads back to "1".
        _session.PassCheckpoint($"{passed % 5 + 1}", percentage: 0, completeLastCheckpoint: true, PercentageType.Absolute);
        // The old strip goes and a new one is built, after the session has moved on.
        _parts?.Object.Destroy();
        var strip = Stage.AddPanel(Surface.Strip).Sized(280).Pin(Anchor.Top, y: Metrics.MarginY);
        new SceneObject("Parts", strip.Object).Add(new MiniProgressBarUI { Checkpoints = checkpoints, Session = _session });
        _parts = strip.Object.Add<PopupUI>();
        _parts.Show();
    }

    /// <summary>As scripts do.</summary>
    private static void Tell(string target, string command) => ScriptTarget.Find(target)!.SetCommand(command);
}
