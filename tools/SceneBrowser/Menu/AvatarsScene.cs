/*
 * Puts the avatar selection panel on the menu canvas, filled from the current avatar bank.
 */
using Mirevo.People;
using Mirevo.Selection.Panels;

namespace Mirevo.SceneBrowser.Menu;

public sealed class AvatarsScene : MenuScene
{
    /// <summary>
    /// Replaced at each Show, so the steps act on the latest panel, and a busy state does not
    /// outlast a language change.
    /// </summary>
    private AvatarSelectionUI _panel = null!;

    public override string Name => "avatars";

    public override string About => "Whom the learner wants to be.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. base.Steps,
        new("Grace", () => _panel.Highlight("grace")),
        new("Busy", () => _panel.IsBusy = true),
    ];

    protected override void Show(Canvas canvas)
    {
        _panel = canvas.AddChild<AvatarSelectionUI>();
        _panel.Populate(AvatarBank.Current.AvatarInfos, "anna");
        _panel.Show();
    }
}
