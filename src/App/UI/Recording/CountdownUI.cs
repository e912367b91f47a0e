using System.Collections;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.UI.Placement;
using Mirevo.Voice.Sounds;

namespace Mirevo.UI.Recording;

/// <summary>Counts down in front of the learner, below the faces. It stands still while the experience pauses.</summary>
public sealed class CountdownUI : BoxComponent
{
    private const float Size = 80;

    /// <summary>From the middle of the screen.</summary>
    private const float Below = 48;
    private const float PulseSeconds = 0.25f;
    private const float PulseScale = 1.2f;

    private Group _disc = null!;
    private Text _text = null!;
    private Action? _onComplete;
    private Routine? _steps;
    private PositionForUser? _screen;

    public int CountdownFrom { get; set; } = 3;

    /// <summary>Beeps with each number.</summary>
    public bool Audio { get; set; } = true;

    public bool StartOnAwake { get; init; }

    public bool Counting { get; private set; }

    /// <summary>The number that shows now.</summary>
    public int Count { get; private set; }

    /// <summary>Does nothing while it counts already; learners may also have chosen to see no countdowns.</summary>
    /// <param name="positionBetween">With a headset, it stands on the way there.</param>
    public void StartCountdown(Transform? positionBetween = null, Action? onComplete = null)
    {
        if (Keys.HideCountdown.Value)
        {
            onComplete?.Invoke();
            return;
        }
        if (Counting)
            return;
        PlaceBefore(positionBetween);
        (Counting, Count, _onComplete) = (true, CountdownFrom, onComplete);
        _disc.Object.ActiveSelf = true;
        ShowNumber();
        _steps = StartRoutine(CountCR());
    }

    /// <summary>Ends it early; what waits for it goes on.</summary>
    public void StopCountdown()
    {
        if (!Counting)
            return;
        var onComplete = _onComplete;
        Cancel();
        onComplete?.Invoke();
    }

    protected override void Build()
    {
        _disc = this.AddChild<Group>("Disc").Sized(Size, Size).Pin(Anchor.Centre, y: Below);
        _disc.LetsPressesThrough = true;
        var ground = _disc.AddChild<Background>().Fill();
        ground.Surface = new Surface(Palette.Strip, Radius.Pill, Palette.Line);
        _text = _disc.AddText("", TypeStyle.Number, Palette.Accent).Fill();
        (_text.Align, _text.Across) = (Align.Centre, Align.Centre);
        _disc.Object.ActiveSelf = false;
        this.Fill();
    }

    protected override void OnStart()
    {
        if (StartOnAwake)
            StartCountdown();
    }

    /// <summary>Whoever closes it does not wait for it any longer.</summary>
    protected override void OnDisable() => Cancel();

    private void Cancel()
    {
        (Counting, _onComplete) = (false, null);
        _screen?.Enabled = true; // Which also takes it back to its place.
        _screen = null;
        _disc.Object.ActiveSelf = false;
        _steps?.Stop();
    }

    private IEnumerator CountCR()
    {
        for (; ; )
        {
            yield return Wait.Seconds(1);
            Count--;
            if (Count <= 0)
                break;
            ShowNumber();
        }
        StopCountdown();
    }

    private void ShowNumber()
    {
        _text.Value = $"{Count}";
        if (Audio)
            AudioController.Instance?.PlayUI(UISounds.Beep);
        if (!UserInterface.Of(World).ReducesMotion)
            Tween.Float(PulseScale, 1, PulseSeconds, scale => _disc.Transform.LocalScale = new Vector3(scale)).For(this);
    }

    private void PlaceBefore(Transform? goal)
    {
        if (goal is null || !AppSettings.Features.VR || Camera.Main is not { } camera || Box.Canvas is not { } canvas)
            return;
        _screen = canvas.Object.Find<PositionForUser>();
        _screen?.Enabled = false;
        PositionHelper.Between(canvas.Transform, camera.Transform, goal, billboard: true);
    }
}
