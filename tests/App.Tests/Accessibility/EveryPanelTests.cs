/*
 * Opens the panels listed in ApplicationUIPanel.All, one theory case per type, and hands the world
 * to ControlsInReach.AssertAll once the panel is open and the keyboard finds something to select.
 * A case gets its own UnitApp, which Dispose tears down.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.Menus.Hub;
using Mirevo.People;
using static Mirevo.Menus.Hub.ApplicationUI;

namespace Mirevo.App.Tests.Accessibility;

/// <summary>Whatever the hub can open is there for those without a mouse, and for those who only hear it.</summary>
public sealed class EveryPanelTests : IDisposable
{
    private readonly UnitApp _app = new("good");

    public static TheoryData<PanelType> Panels => [.. ApplicationUIPanel.All.Select(static panel => panel.Type)];

    public void Dispose() => _app.Dispose();

    [Theory]
    [MemberData(nameof(Panels))]
    public void NextReachesEveryControlOfAPanelAndTheReaderNamesIt(PanelType type)
    {
        var app = _app.App;
        _app.Play("good");
        app.RunFrame();
        (AppSettings.SoftPauseAllowed, AppSettings.HardPauseAllowed) = (true, true);
        // These four are opened outside a unit, so an avatar is set and the module left before the
        // panel is asked for.
        if (type is PanelType.UserProfile or PanelType.AvatarSelection or PanelType.OutfitSelection or PanelType.Pincode)
        {
            UserProfileManager.Instance!.UserProfile.CurrentAvatar = AvatarBank.Current.GetUserAvatars()[0].ID;
            ScenarioManager.Instance!.LeaveModule();
            app.Run(1);
        }
        ApplicationUI.Instance!.OpenPanel(type);
        app.RunUntil(() => ApplicationUI.Instance!.IsOpen(type) && FindsNext());
        app.Run(1.5);
        ControlsInReach.AssertAll(app.World, $"{type}");
    }

    /// <summary>
    /// Has a side effect: each call moves the selection on. RunUntil reaches it once IsOpen holds,
    /// because &amp;&amp; stops before it otherwise.
    /// </summary>
    private static bool FindsNext()
    {
        var selection = UserInterface.Of(Engine.World.Current).Selection;
        selection.SelectNext();
        return selection.Selected is not null;
    }
}
