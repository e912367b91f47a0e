using Mirevo.Voice.Sounds;

namespace Mirevo.DevTools.Mode;

/// <summary>A hidden button: pressed often enough in a row, it switches developer mode on or off until the application ends.</summary>
public sealed class DebugModeButton : Component
{
    /// <summary>Seconds.</summary>
    private const float MAX_TIME_BETWEEN_CLICKS = 1;

    private double _lastClickTime;
    private int _clickCounter;

    /// <summary>One more than these switch the mode.</summary>
    public int ClicksRequired { get; init; } = 5;

    /// <summary>Shows while developer mode is on.</summary>
    public SceneObject? EnabledOnActive { get; init; }

    /// <summary>Makes a text such a button, where developers are allowed in.</summary>
    public static void AddTo(Text text)
    {
        if (!DeploymentOptions.Current.CanActivateDebugMode)
            return;
        var sign = text.AddIcon("bug_report", Metrics.IconSmall, Palette.Accent).Pin(Anchor.Right, Space.Huge);
        sign.Object.ActiveSelf = Keys.DeveloperMode.Value;
        var unseen = ControlStyle.Quiet.Normal;
        var button = text.AddButton(new ControlStyle(unseen, unseen, unseen, unseen), static () => { }).Fill();
        button.Object.Add(new DebugModeButton { EnabledOnActive = sign.Object });
    }

    protected override void OnEnable() => Object.Get<Button>().Clicked.Add(CountClick);

    protected override void OnDisable() => Object.Get<Button>().Clicked.Remove(CountClick);

    private void CountClick()
    {
        double now = World.Clock.UnscaledTime;
        _clickCounter = now - _lastClickTime > MAX_TIME_BETWEEN_CLICKS ? 1 : _clickCounter + 1;
        _lastClickTime = now;
        if (_clickCounter <= ClicksRequired)
            return;
        _clickCounter = 0;
        bool isOn = !Keys.DeveloperMode.Value;
        Keys.DeveloperMode.Set(isOn);
        MVLogger.Log($"Debug mode changed to {isOn}");
        AudioController.Instance?.PlayUI(isOn ? UISounds.AchievementMajor : UISounds.Rewind);
        EnabledOnActive?.ActiveSelf = isOn;
    }
}
