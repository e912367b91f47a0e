using Mirevo.Accessibility;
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

    private static UserInterface Interface => UserInterface.Of(Engine.World.Current);

    public void Dispose() => _app.Dispose();

    [Theory]
    [MemberData(nameof(Panels))]
    public void NextReachesEveryControlOfAPanelAndTheReaderNamesIt(PanelType type)
    {
        var app = _app.App;
        _app.Play("good");
        app.RunFrame();
        (AppSettings.SoftPauseAllowed, AppSettings.HardPauseAllowed) = (true, true);
        if (type is PanelType.UserProfile or PanelType.AvatarSelection or PanelType.OutfitSelection or PanelType.Pincode)
        {
            UserProfileManager.Instance!.UserProfile.CurrentAvatar = AvatarBank.Current.GetUserAvatars()[0].ID;
            ScenarioManager.Instance!.LeaveModule();
            app.Run(1);
        }
        ApplicationUI.Instance!.OpenPanel(type);
        app.RunUntil(() => ApplicationUI.Instance!.IsOpen(type) && FindsNext());
        app.Run(1.5);

        var reached = new HashSet<SceneObject>();
        while (FindsNext() && reached.Add(Interface.Selection.Selected!))
        {
            var item = Interface.Selection.Selected!;
            Assert.True(UIElement.Of(item).Words.Any(static word => word.Length > 0), $"{item} has no name.");
        }
        var panel = ApplicationUI.Instance.Object;
        foreach (var control in panel.FindAllInChildren<Control>().Where(static control => control.AnswersToPresses && control.Box.Size.X > 0))
            Assert.Equal((control.Object, IsMetByAClick(control)), (control.Object, reached.Contains(control.Object)));
    }

    private static bool FindsNext()
    {
        Interface.Selection.SelectNext();
        return Interface.Selection.Selected is not null;
    }

    /// <summary>Nothing covers it, and it lies on the screen.</summary>
    private static bool IsMetByAClick(Control control)
    {
        var corner = control.Box.FromScreen(Vector2.Zero)!.Value;
        float scale = control.Box.FromScreen(Vector2.UnitX)!.Value.X - corner.X;
        Interface.Pointer.MoveTo((control.Box.Size / 2 - corner) / scale);
        return Interface.Pointer.Under?.FindInParents<Control>() == control;
    }
}
