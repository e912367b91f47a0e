using Mirevo.DevTools.Mode;
using Mirevo.Journal;
using Mirevo.Sessions;
using Mirevo.UI;
using static Mirevo.Menus.Hub.ApplicationUI;

namespace Mirevo.Menus.Hub;

/// <summary>A panel of the hub, which makes it anew each time it opens.</summary>
/// <param name="Make">Makes it, still hidden.</param>
public sealed record ApplicationUIPanel(PanelType Type, Func<DialogStage, PopupUI> Make)
{
    /// <summary>All there are. A new panel needs a line here, and a way to it in <see cref="MenuWay.All"/>.</summary>
    public static IReadOnlyList<ApplicationUIPanel> All { get; } =
    [
        new(PanelType.LeaveModule, static stage => Question.Make(stage, "leaveUnit", ScenarioManager.Instance!.LeaveModule))
        {
            HoldsFlow = true,
        },
        new(PanelType.QuitApp, static stage => Question.Make(stage, UserProfileMenuUI.LosesAll ? "quitWithoutAccount" : "quitApp", ApplicationExtensions.Quit)),
        new(PanelType.UserProfile, UserProfileMenuUI.Make) { IsPage = true },
        new(PanelType.AvatarSelection, static stage => stage.AddChild<AvatarPopup>())
        {
            IsPage = true,
            LeadsBackTo = PanelType.UserProfile,
        },
        new(PanelType.OutfitSelection, static stage => stage.AddChild<OutfitPopup>())
        {
            IsPage = true,
            LeadsBackTo = PanelType.UserProfile,
        },
        new(PanelType.Settings, SettingsMenuUI.Make)
        {
            IsPage = true,
            Close = static popup => ((SettingsMenuUI)popup).Close(),
        },
        new(PanelType.Accessibility, SettingsMenuUI.MakeForAccessibility)
        {
            IsPage = true,
            HoldsFlow = true,
            Close = static popup => ((SettingsMenuUI)popup).Close(),
        },
        new(PanelType.PrivacyInfo, static stage => PrivacyInfo.Make(stage, AppSettings.VoiceRecognitionAllowed)),
        new(PanelType.Journal, JournalBrowserUI.Make) { HoldsFlow = true },
        new(PanelType.Checkpoints, static stage => stage.AddChild<CheckpointPopup>()) { HoldsFlow = true },
        new(PanelType.VRMenu, PauseMenuUI.Make) { HoldsFlow = true },
        new(PanelType.Pincode, static stage => stage.AddChild<CodeEntryPopup>()),
        new(PanelType.Debug, DebugMenuUI.Make) { HoldsFlow = true },
        new(PanelType.HardPause, PauseUIHandler.Make) { HoldsFlow = true },
    ];

    /// <summary>Inside a unit, whatever plays waits while it is open.</summary>
    public bool HoldsFlow { get; init; }

    /// <summary>Takes the place of the main menu's page, which is out of sight meanwhile.</summary>
    public bool IsPage { get; init; }

    /// <summary>Opens again when the learner closes this one.</summary>
    public PanelType? LeadsBackTo { get; init; }

    public Action<PopupUI> Close { get; init; } = static popup => popup.Hide();
}
