using System.Collections;
using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.Engine.Input;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>
/// The application's own panels, which open over whatever plays, one at a time. Inside a unit the flow waits meanwhile.
/// </summary>
public sealed class ApplicationUI : Singleton<ApplicationUI>, ICommand
{
    /// <summary>Also above a dark screen: learners can leave while the scene changes.</summary>
    private const int AboveTheDark = ScreenFade.DrawingOrder + 1;

    private DialogStage _stage = null!;
    private PopupUI? _openPanel;
    private PanelType _openType;

    public enum PanelType
    {
        LeaveModule = 0,
        QuitApp = 1,
        Checkpoints = 4,

        /// <summary>Leads to the others.</summary>
        VRMenu = 7,

        /// <summary>Signs in with a code.</summary>
        Pincode = 12,
    }

    /// <summary>Off while something loads.</summary>
    public bool AllowUIMenus { get; set; } = true;

    public static bool InsideContent => StepSequencer.Instance is { InsideContent: true };

    /// <summary>Shows a panel in place of the one that is open.</summary>
    /// <returns>False if it is open already.</returns>
    public bool OpenPanel(PanelType type)
    {
        if (CheckIfAnyPanelIsOpen() && _openType == type)
            return false;
        StartRoutine(OpenPanelCR(type));
        return true;
    }

    public bool CheckIfAnyPanelIsOpen() => _openPanel is { Visible: true };

    public void CloseCurrentlyOpenPanel() => _openPanel?.Hide();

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
        _stage = DialogStage.AddTo(Object, AboveTheDark);
        _stage.Object.Add<MenuButton>();
    }

    protected override void OnEnable() => CommandsCentre.RegisterCommandReceiver(this);

    protected override void OnDisable() => CommandsCentre.UnregisterCommandReceiver(this);

    /// <summary>Escape closes what is open, or else asks whether to leave the unit.</summary>
    protected override void Update()
    {
        if (SystemUIManager.PopupShowing || World.Services.Find<InputState>()?.Keyboard.WasPressed(Key.Escape) != true)
            return;
        CommandsCentre.InvokeCommand(CheckIfAnyPanelIsOpen() ? Command.CloseApplicationUIPanel : Command.LeaveModule);
    }

    private IEnumerator OpenPanelCR(PanelType type)
    {
        using var locked = UIInput.LockPresses();
        var before = _openPanel;
        _openPanel = null; // Its end is not the end of the pause.
        if (before is { Visible: true })
            yield return before.HideCR();
        var panel = _openPanel = Make(type);
        _openType = type;
        panel.OnHide = () => Close(panel);
        if (InsideContent)
            MenuActions.SetSoftPauseState(true);
        yield return panel.ShowCR();
    }

    private PopupUI Make(PanelType type) => type switch
    {
        PanelType.Checkpoints => _stage.AddChild<CheckpointPopup>(),
        PanelType.Pincode => _stage.AddChild<CodeEntryPopup>(),
        PanelType.VRMenu => MenuPopup.Make(_stage),
        PanelType.QuitApp => Question.Make(_stage, "quitApp", ApplicationExtensions.Quit),
        _ => Question.Make(_stage, "leaveUnit", ScenarioManager.Instance!.LeaveModule),
    };

    private void Close(PopupUI panel)
    {
        panel.Object.Destroy();
        if (_openPanel != panel)
            return;
        _openPanel = null;
        MenuActions.SetSoftPauseState(false);
    }
}
