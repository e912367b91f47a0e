using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Journal;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions;
using Mirevo.UI.Placement;
using Mirevo.Voice.Sounds;
using static Mirevo.Menus.Hub.ApplicationUI;

namespace Mirevo.Menus.Hub;

/// <summary>
/// With a headset: a tablet on the left hand, which lights up when the learner looks at it. A button on the right controller
/// puts it in front of them, and back.
/// </summary>
public sealed class PDAVR : Component, IPDA
{
    /// <summary>How straight the learner has to look at it: the cosine of the angle.</summary>
    private const float TriggerOpenDotProductThreshold = 0.7f;

    /// <summary>Metres from the middle of their view.</summary>
    private const float TriggerOpenRayDistance = 0.25f;

    /// <summary>Seconds for which it stays on at least.</summary>
    private const float CoolDownTime = 2;

    /// <summary>Seconds after a press in which no button answers.</summary>
    private const float LockDuration = 0.7f;

    private const float Width = 264;
    private const float Height = 184;
    private const float MetresPerPixel = 0.00085f;

    /// <summary>Over the back of the hand, leaning towards the eyes.</summary>
    private static readonly Vector3 _place = new(0, 0.11f, 0.06f);

    private static readonly Vector3 _lean = new(48, 0, 0);

    /// <summary>Before the learner, but not where they read what somebody says.</summary>
    private static readonly Vector3 _besideCaptions = new(-0.24f, -0.15f, 0.38f);

    private readonly List<(Button Button, bool NeedsPause, Func<bool> CanBePressed)> _buttons = [];
    private Canvas _tablet = null!;
    private JournalArticleUI _page = null!;
    private Row _unread = null!;
    private Button _debug = null!;
    private PositionForUser? _placing;
    private double _lastOpenTime;
    private double _lockedUntil;
    private bool _isOpen;

    /// <summary>It stands in front of the learner.</summary>
    public bool ManualOpen { get; private set; }

    private static PDAManager? Journal => PDAManager.Instance;

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    /// <summary>What stands in the same place would let its texts shine through.</summary>
    private bool IsBehindPanel => ApplicationUI.Instance is { } hub && (ManualOpen ? hub.CheckIfAnyPanelIsOpen() : hub.IsOpen(PanelType.Journal));

    public bool IsOpen() => _isOpen;

    public void OpenPdaDevice()
    {
        _isOpen = true;
        ShowPage();
        UpdateTotalUnread();
        _debug.Object.ActiveSelf = Keys.DeveloperMode.Value;
        _tablet.Object.ActiveSelf = true;
    }

    public void ClosePdaDevice()
    {
        _isOpen = false;
        _tablet.Object.ActiveSelf = false;
    }

    public void NewJournalArticleNotification()
    {
        AudioController.Instance?.PlayUI(UISounds.Notification);
        MVInput.Current?.Haptic(HapticType.Alert, HandType.Left);
    }

    public void UpdateTotalUnread()
    {
        int total = Journal?.TotalUnread ?? 0;
        _unread.Object.ActiveSelf = total > 0;
        _unread.Object.FindInChildren<Text>(inactive: true)!.Value = $"{total}";
    }

    /// <summary>It is on the tablet the next time that the learner looks.</summary>
    public void ShowReminder() { }

    public void HideReminder() { }

    /// <summary>Takes it off the hand, or puts it back.</summary>
    public void ToggleStaticPDA()
    {
        ManualOpen = !ManualOpen;
        if (ManualOpen)
        {
            _tablet.Object.SetParent(Object, keepWorld: false);
            OpenPdaDevice();
            _placing ??= _tablet.Object.Add(new PositionForUser { OffsetFromPivot = _besideCaptions, FindsGaze = true });
            _placing.Enabled = true;
            _placing.SetPosition();
            return;
        }
        _placing!.Enabled = false;
        _tablet.Bend = 0;
        ClosePdaDevice();
    }

    protected override void OnCreate()
    {
        _tablet = new SceneObject("Tablet", Object).Add<Canvas>().Sized(Width, Height);
        _tablet.IsInRoom = true;
        var panel = _tablet.AddPanel(Surface.PanelInRoom, new Edges(Space.Normal, Space.Normal), Space.Small).Fill();
        _page = panel.AddChild<ScrollView>().Grow().Content.AddChild<JournalArticleUI>();
        var row = panel.AddRow(Space.Tiny, Align.Centre);
        var journal = AddButton(row, "local_library", "journal/title", PDAManager.OpenJournalBrowser, static () => Journal?.IsJournalAvailable() == true);
        _unread = journal.AddChip("", isNew: true).Pin(Anchor.TopRight, -2, -2).Sized(height: 16);
        _unread.Padding = new Edges(5, 0);
        AddButton(row, "flag", "menu/checkpoints", static () => CommandsCentre.InvokeCommand(Command.OpenCheckpoints),
            static () => ScenarioManager.Instance?.UnitScenario?.HasCheckpoints(ignoreNonMenuCheckpoints: true) == true);
        AddButton(row, "menu", "menu/title", static () => CommandsCentre.InvokeCommand(Command.OpenVRMenu), static () => true, needsPause: false);
        _debug = row.AddIconButton("bug_report", "developer/menu", static () => ApplicationUI.Instance!.OpenPanel(PanelType.Debug));
        ClosePdaDevice();
    }

    protected override void OnStart() => Journal?.CurrentPdaDevice = this;

    protected override void Update()
    {
        if (AppSettings.HardPaused)
        {
            PutAway();
            return;
        }
        if (Camera.Main is not { } eyes)
            return;
        if (MVInput.Current?.GetDown(ButtonType.One, HandType.Right) == true)
            ToggleStaticPDA();
        if (!ManualOpen)
            FollowEyes(eyes.Transform);
        if (_isOpen)
            ChangeButtonsInteractable();
        _tablet.Object.ActiveSelf = _isOpen && !IsBehindPanel;
    }

    /// <summary>It would stand before what the pause shows.</summary>
    private void PutAway()
    {
        if (ManualOpen)
            ToggleStaticPDA();
        else if (_isOpen)
            ClosePdaDevice();
    }

    /// <param name="needsPause">It rests while a step must not be interrupted.</param>
    private Button AddButton(Row row, string icon, string term, Action act, Func<bool> canBePressed, bool needsPause = true)
    {
        var button = row.AddIconButton(icon, term, () =>
        {
            _lockedUntil = World.Clock.Time + LockDuration;
            act();
        });
        _buttons.Add((button, needsPause, canBePressed));
        return button;
    }

    private void FollowEyes(Transform eyes)
    {
        if (Rig is not { LeftHandTarget: { } hand })
            return;
        if (_tablet.Object.Parent != hand)
        {
            _tablet.Object.SetParent(hand, keepWorld: false);
            (_tablet.Transform.LocalPosition, _tablet.Transform.LocalEulerAngles) = (_place, _lean);
            _tablet.Transform.LocalScale = new Vector3(MetresPerPixel);
        }
        var way = _tablet.Transform.Position - eyes.Position;
        float distance = Vector3.Cross(eyes.Forward, way).Length();
        bool isSeen = way.Length() > 1e-5f && distance < TriggerOpenRayDistance && Vector3.Dot(eyes.Forward, way) > 0
            && Vector3.Dot(_tablet.Transform.Forward, Vector3.Normalize(way)) > TriggerOpenDotProductThreshold;
        if (isSeen && !_isOpen)
        {
            OpenPdaDevice();
            _lastOpenTime = World.Clock.Time;
        }
        else if (!isSeen && _isOpen && World.Clock.Time > _lastOpenTime + CoolDownTime)
        {
            ClosePdaDevice();
        }
    }

    /// <summary>A reminder first, then what is new, and otherwise the name of the unit.</summary>
    private void ShowPage()
    {
        if ((Journal?.Reminder ?? Journal?.LatestArticle) is { Read: false } article)
            _page.Populate(article.GetHeader(), article.GetText());
        else
            _page.Populate(InsideContent ? ScenarioManager.Instance?.CurrentUnitInfo?.GetDisplayName() ?? "" : "", "");
    }

    private void ChangeButtonsInteractable()
    {
        bool isFree = InsideContent && World.Clock.Time >= _lockedUntil;
        bool canPause = AppSettings.SoftPauseAllowed || ApplicationUI.Instance!.CheckIfAnyPanelIsOpen();
        foreach (var (button, needsPause, canBePressed) in _buttons)
            button.IsInteractable = isFree && (canPause || !needsPause) && canBePressed();
    }
}
