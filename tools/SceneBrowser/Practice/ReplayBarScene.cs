/*
 * Shows the playback bar for a conversation of 104 seconds without any sound behind it. The bar
 * only reports presses; the handlers added here change its state and time, and Runner moves the
 * time on while it plays.
 */
using Mirevo.Dialogs.Replay;
using Mirevo.Engine;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Practice;

public sealed class ReplayBarScene : PracticeScene
{
    private const float Total = 104;

    private DialogPlaybackControlsUI _bar = null!;

    public override string Name => "replay-bar";

    public override string About => "The bar below a conversation that plays again. Nobody talks here, only the time runs.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Play", () => _bar.SetPlayingState(true)),
        new("Pause", () => _bar.SetPlayingState(false)),
        new("At 48 s", () => _bar.UpdateTime(48)),
        new("Help", () => Press("help")),
        new("Close the help", () => Stage.Object.FindInChildren<Answers>()?.Last?.OnSubmit()),
    ];

    private protected override void AddControls(SceneObject managers)
    {
        _bar = Stage.AddChild<DialogPlaybackControlsUI>();
        _bar.SetTotalTime(Total);
        _bar.InitializeTimelineMarkers([0, 18, 41, 60, 84]);
        _bar.OnPlayPause += () => _bar.SetPlayingState(!_bar.IsPlaying);
        // Jumps stop at the ends: from 4 s back to 0 instead of -6, from 98 s on to 104 instead of
        // 108.
        _bar.OnRewind10 += () => _bar.UpdateTime(Math.Max(0, _bar.CurrentTime - 10));
        _bar.OnForward10 += () => _bar.UpdateTime(Math.Min(Total, _bar.CurrentTime + 10));
        _bar.OnClose += () => _bar.Dialog.Hide();
        _bar.Dialog.Show();
        Stage.Object.Add(new Runner(_bar));
    }

    /// <summary>
    /// Finds the button by the icon in it, even a hidden one. Single throws unless exactly one icon
    /// has that name.
    /// </summary>
    private void Press(string icon) => _bar.Object.FindAllInChildren<Icon>(inactive: true)
        .Single(sign => sign.Name == icon).Object.FindInParents<Button>()!.OnSubmit();

    private sealed class Runner(DialogPlaybackControlsUI bar) : Component
    {
        protected override void Update()
        {
            // The remainder starts the bar over at its end: 103.99 s plus 0.02 s gives 0.01 s.
            if (bar.IsPlaying)
                bar.UpdateTime((bar.CurrentTime + World.Clock.Delta) % Total);
        }
    }
}
