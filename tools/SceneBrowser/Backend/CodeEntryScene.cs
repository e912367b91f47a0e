/*
 * Puts the code entry form in front of the backdrop, with a busy sign in the top right corner. The
 * managers are added before the form is made from its template. The only step switches the sign on
 * and off, so pressing it twice restores the first state.
 */
using Mirevo.Accounts;
using Mirevo.Controls;
using Mirevo.Engine;
using Mirevo.Sessions.Profiles;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Backend;

public sealed class CodeEntryScene : ApplicationScene
{
    private BusySign _busy = null!;

    public override string Name => "code-entry";

    public override string About => "How learners are welcomed, and what they see while a sign-in takes its time.";

    public override IReadOnlyList<DemoStep> Steps => [new("Busy", () => _busy.IsBusy = !_busy.IsBusy)];

    protected override void BuildParts(World world)
    {
        var managers = new SceneObject("Managers");
        managers.Add<NoVR_Input>();
        managers.Add<UserProfileManager>();
        AddBackdrop();
        var screen = new SceneObject("Screen").Add<Canvas>();
        new CodeEntryTemplate().Instantiate(screen.Object);
        _busy = screen.AddChild<BusySign>().Pin(Anchor.TopRight, Metrics.MarginX, Metrics.MarginY);
        _busy.Label.Value = "One moment";
    }
}
