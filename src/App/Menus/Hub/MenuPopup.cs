/*
 * Builds the dialog that lists where the learner can go, with different entries inside and outside
 * a unit. Make adds the title, the cross and a column of buttons to the stage it is given, and
 * returns the dialog for the caller to show. What is offered is settled while it is built, so a
 * later change needs a new dialog.
 */
using Mirevo.Accounts;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.UI;
using static Mirevo.Menus.Hub.ApplicationUI;

namespace Mirevo.Menus.Hub;

/// <summary>Leads to the other panels of the hub.</summary>
internal static class MenuPopup
{
    private const float Width = 304;

    public static DialogUI Make(DialogStage stage)
    {
        var dialog = stage.AddDialog<DialogUI>("Menu", Width);
        dialog.Layer = PopupUI.Layers.Application;
        dialog.AddText(TitleText(), TypeStyle.Title);
        dialog.AddCloseButton();
        // Whichever number is reported, the dialog hides.
        dialog.OnSelection(_ => dialog.Hide());
        var ways = dialog.AddColumn(Space.Tiny, new Edges(0, Space.Small, 0, 0));
        if (!InsideContent)
        {
            AddWay(ways, PanelType.Pincode, "keyboard", "menu/enterCode");
            if (UserProfileManager.Instance!.UserSignedIn)
                ways.AddButton(Localisation.GetText("signout"), LicenseManager.SignOut, icon: "logout");
            AddWay(ways, PanelType.QuitApp, "close", "menu/quit");
            return dialog;
        }
        // Without a scenario the comparison with true fails, and the entry is left out.
        if (ScenarioManager.Instance?.CurrentScenario?.HasCheckpoints(ignoreNonMenuCheckpoints: true) == true)
            AddWay(ways, PanelType.Checkpoints, "flag", "menu/checkpoints");
        AddWay(ways, PanelType.LeaveModule, "logout", "menu/leave");
        return dialog;
    }

    private static string TitleText() =>
        InsideContent ? ScenarioManager.Instance!.CurrentUnitInfo!.GetDisplayName() : Localisation.GetText("menu/title");

    private static void AddWay(Column ways, PanelType panel, string icon, string term) =>
        ways.AddButton(Localisation.GetText(term), () => ApplicationUI.Instance!.OpenPanel(panel), icon: icon);
}
