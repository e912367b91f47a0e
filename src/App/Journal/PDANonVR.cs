using Mirevo.Engine.Timing;
using Mirevo.Voice.Sounds;

namespace Mirevo.Journal;

/// <summary>On a screen: a button on the strip of the unit, with the number of unread articles.</summary>
public sealed class PDANonVR : BoxComponent, IPDA, IPausable
{
    private const float PulseTime = 0.5f;
    private const float PulseSize = 0.3f;
    private const float ReminderWidth = 288;

    private Button _button = null!;
    private Row _count = null!;
    private SceneObject? _reminder;
    private Func<bool> _canRemind = static () => false;

    private static PDAManager? Journal => PDAManager.Instance;

    /// <summary>Makes the place in which a reminder shows.</summary>
    /// <param name="isOpen">Tells whether the menu is folded out: only then there is room.</param>
    public void AddReminderTo(Component menu, Func<bool> isOpen)
    {
        _canRemind = isOpen;
        var panel = menu.AddPanel(Surface.Strip, new Edges(Space.Normal, Space.Normal)).Sized(ReminderWidth)
            .Pin(Anchor.TopRight, Metrics.MarginX, Metrics.MarginY + Metrics.Strip + Space.Tiny);
        panel.AddChild<JournalArticleUI>();
        _reminder = panel.Object;
        _reminder.ActiveSelf = false;
    }

    /// <summary>The strip is there as long as a unit plays.</summary>
    public void OpenPdaDevice() { }

    public void ClosePdaDevice() { }

    public bool IsOpen() => Journal is { IsJournalOpen: true };

    public void NewJournalArticleNotification()
    {
        AudioController.Instance?.PlayUI(UISounds.Notification);
        if (!UserInterface.Of(World).ReducesMotion)
            Tween.Float(0, MathF.PI, PulseTime, Swell).Unscaled().For(this);
    }

    public void UpdateTotalUnread()
    {
        int total = Journal?.TotalUnread ?? 0;
        _count.Object.ActiveSelf = total > 0 && !AppSettings.HardPaused;
        _count.Object.FindInChildren<Text>(inactive: true)!.Value = $"{total}";
    }

    public void ShowReminder()
    {
        if (_reminder is null || !_canRemind() || Journal?.Reminder is not { } reminder)
            return;
        _reminder.FindInChildren<JournalArticleUI>(inactive: true)!.Populate(reminder.GetHeader(), reminder.GetText());
        _reminder.ActiveSelf = true;
    }

    public void HideReminder() => _reminder?.ActiveSelf = false;

    public void OnHardPauseStateChange(bool state) => UpdateTotalUnread();

    /// <summary>The strip was away while a panel was open, and so heard of no pause that ended with it.</summary>
    protected override void OnEnable() => UpdateTotalUnread();

    protected override void Update()
    {
        bool isThere = Journal is { } journal && journal.IsJournalAvailable();
        if (_button.Object.ActiveSelf != isThere)
        {
            _button.Object.ActiveSelf = isThere;
            this.Sized(isThere ? Metrics.Button : 0, Metrics.Button);
        }
        _button.IsInteractable = AppSettings.SoftPauseAllowed;
    }

    protected override void Build()
    {
        this.Sized(Metrics.Button, Metrics.Button);
        _button = this.AddIconButton("local_library", "journal/title", PDAManager.OpenJournalBrowser, ControlStyle.Bare).Fill();
        _count = _button.AddChip("", isNew: true).Pin(Anchor.TopRight, -2, -2).Sized(height: 16);
        _count.Padding = new Edges(5, 0);
    }

    private void Swell(float way) => _button.Transform.LocalScale = new Vector3(new Vector2(1 + PulseSize * MathF.Sin(way)), 1);
}
