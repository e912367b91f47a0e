using System.Collections;
using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Journal;
using Mirevo.Selection;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>
/// The application's own panels, which open over whatever plays, one at a time. <see cref="ApplicationUIPanel.All"/> lists
/// them, <see cref="MenuWay.All"/> what leads to them.
/// </summary>
public sealed class ApplicationUI : Singleton<ApplicationUI>, ICommand
{
    /// <summary>Also above a dark screen: learners can leave while the scene changes.</summary>
    private const int AboveTheDark = ScreenFade.DrawingOrder + 1;

    /// <summary>Seconds from the end of one panel to the next.</summary>
    private const float ChangeTime = 0.7f;

    private DialogStage _stage = null!;
    private ApplicationUIPanel? _openPanel;
    private PopupUI? _popup;
    private ApplicationUIPanel? _wanted;
    private bool _isChanging;
    private PauseHold _hold = null!;

    /// <summary>Nothing is open any more, or somebody wanted to close what was not there.</summary>
    public event Action? OnCloseUI;

    public enum PanelType
    {
        LeaveModule = 0,
        QuitApp = 1,
        UserProfile = 2,
        Journal = 3,
        Checkpoints = 4,
        AvatarSelection = 5,
        Settings = 6,

        /// <summary>Leads to the others.</summary>
        VRMenu = 7,
        PrivacyInfo = 8,
        Debug = 9,
        HardPause = 10,
        Accessibility = 11,

        /// <summary>Signs in with a code.</summary>
        Pincode = 12,
        OutfitSelection = 13,
    }

    /// <summary>Off while something loads: no button leads here then.</summary>
    public bool AllowUIMenus { get => AppSettings.MenusAllowed; set => AppSettings.MenusAllowed = value; }

    /// <summary>A menu or panel lies over the page: keys are not for the page now.</summary>
    public bool IsInFront => Object.Get<WayBack>().IsNeeded;

    public static bool InsideContent => StepSequencer.Instance is { InsideContent: true };

    private static ContentSelectionSequence? MainMenu => World.Current.Scenes.Find<ContentSelectionSequence>();

    /// <summary>Shows a panel in place of the one that is open. While panels change, the latest request counts.</summary>
    /// <returns>False if it is open already.</returns>
    public bool OpenPanel(PanelType type)
    {
        if (IsOpen(type) && !_popup!.IsClosing && _wanted is null)
            return false;
        _wanted = GetPanelByType(type);
        if (!_isChanging)
        {
            _isChanging = true;
            StartRoutine(ChangePanelCR());
        }
        return true;
    }

    public bool CheckIfAnyPanelIsOpen() => _popup is { Visible: true };

    public bool IsOpen(PanelType type) => _openPanel?.Type == type && CheckIfAnyPanelIsOpen();

    /// <summary>Also keeps one from opening that was asked for a moment ago.</summary>
    public void CloseCurrentlyOpenPanel()
    {
        _wanted = null;
        if (CheckIfAnyPanelIsOpen())
            _openPanel!.Close(_popup!);
        else if (!_isChanging)
            OnCloseUI?.Invoke();
    }

    public static ApplicationUIPanel GetPanelByType(PanelType type) =>
        ApplicationUIPanel.All.FirstOrDefault(panel => panel.Type == type) ?? throw new ArgumentException($"The hub has no panel {type}.");

    public void Invoke(Command command)
    {
        switch (command)
        {
            case Command.CloseApplicationUIPanel:
                CloseCurrentlyOpenPanel();
                break;
            case Command.OpenVRMenu:
                OpenPanel(PanelType.VRMenu);
                break;
            case Command.OpenJournal when InsideContent && PDAManager.Instance?.IsJournalAvailable() == true:
                OpenPanel(PanelType.Journal);
                break;
            case Command.OpenCheckpoints when InsideContent:
                OpenPanel(PanelType.Checkpoints);
                break;
            case Command.LeaveModule when InsideContent:
                OpenPanel(PanelType.LeaveModule);
                break;
            case Command.QuitApp when !InsideContent:
                OpenPanel(PanelType.QuitApp);
                break;
        }
    }

    protected override void OnCreate()
    {
        AllowUIMenus = true; // Whatever forbade it went with the last scene.
        _stage = DialogStage.AddTo(Object, AboveTheDark);
        _hold = Object.Add(new PauseHold { Enabled = false });
        Object.Add<PauseController>();
        Object.Add<SafeSpaceUI>();
        Object.Add<PauseMenu>();
        Object.Add<WayBack>();
        this.AddChild<UnitMenu>();
        if (AppSettings.Features.VR)
            new SceneObject("Journal tablet").Add<PDAVR>();
    }

    protected override void OnStart()
    {
        World.Services.Get<DeveloperConsole>().Register("ShowDebugMenu", "Shows the debug menu", () => OpenPanel(PanelType.Debug));
        StepSequencer.Instance?.OnGraphCountChange += CloseForGraph;
    }

    protected override void OnEnable() => CommandsCentre.RegisterCommandReceiver(this);

    protected override void OnDisable() => CommandsCentre.UnregisterCommandReceiver(this);

    protected override void OnDestroy()
    {
        StepSequencer.Instance?.OnGraphCountChange -= CloseForGraph;
        base.OnDestroy();
    }

    /// <summary>With a headset the menu has a button of its own.</summary>
    protected override void Update()
    {
        if (AllowUIMenus && AppSettings.Features.VR
            && MVInput.Current?.GetDown(ButtonType.Two, HandType.Left) == true)
            OpenPanel(PanelType.VRMenu);
    }

    /// <summary>What it was opened for is over.</summary>
    private void CloseForGraph()
    {
        if (CheckIfAnyPanelIsOpen() || _wanted is not null)
            CloseCurrentlyOpenPanel();
    }

    private IEnumerator ChangePanelCR()
    {
        using var locked = UIInput.LockPresses();
        try
        {
            while (_wanted is not null)
            {
                if (CheckIfAnyPanelIsOpen())
                {
                    _openPanel!.Close(_popup!);
                    yield return Wait.RealSeconds(ChangeTime);
                }
                if (_wanted is null)
                    break; // Closed meanwhile.
                Show(_wanted);
                _wanted = null;
                yield return Wait.RealSeconds(DialogUI.TimeToNotice);
            }
        }
        finally
        {
            _isChanging = false;
            if (!CheckIfAnyPanelIsOpen())
                LetGo();
        }
    }

    private void Show(ApplicationUIPanel panel)
    {
        _popup?.HideImmediate(); // It may refuse to go by itself.
        var popup = _popup = panel.Make(_stage);
        _openPanel = panel;
        popup.OnHide = () => OnHidden(panel, popup);
        _hold.Enabled = panel.HoldsFlow && InsideContent;
        MainMenu?.IsCovered = panel.IsPage;
        popup.Show();
    }

    private void OnHidden(ApplicationUIPanel panel, PopupUI popup)
    {
        popup.Object.Destroy();
        if (_isChanging || _popup != popup)
            return; // The next one takes over what this one held.
        LetGo();
        if (panel.LeadsBackTo is { } before)
            OpenPanel(before);
        else if (MainMenu is { AwaitsCode: true })
            OpenPanel(PanelType.Pincode);
    }

    private void LetGo()
    {
        _hold.Enabled = false;
        MainMenu?.IsCovered = false;
        OnCloseUI?.Invoke();
    }
}
