/*
 * Shows the outfit selection panel for one avatar, whom a step can change by refilling the canvas.
 */
using Mirevo.People;
using Mirevo.Selection.Panels;

namespace Mirevo.SceneBrowser.Menu;

public sealed class OutfitsScene : MenuScene
{
    private OutfitSelectionUI _panel = null!;
    /// <summary>
    /// Kept outside the panel, so the chosen wearer stays when the language changes.
    /// </summary>
    private string _wearer = "hana";

    public override string Name => "outfits";

    public override string About => "What the learner wants to wear.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. base.Steps,
        new("Suit", () => _panel.Highlight("business_suit")),
        new("Ravi", () =>
        {
            _wearer = "ravi";
            Refill();
        }),
    ];

    protected override void Show(Canvas canvas)
    {
        _panel = canvas.AddChild<OutfitSelectionUI>();
        // The ID must be known to the avatar bank, since the result is passed on without a null
        // check.
        _panel.PopulateForCategory(AvatarBank.Current.GetAvatarInfoByID(_wearer)!, OutfitBank_v05.AllCategory, "casual_shirt");
        _panel.OnCancel(static () => { });
        _panel.Show();
    }
}
