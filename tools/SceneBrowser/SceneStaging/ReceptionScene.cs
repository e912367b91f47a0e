/*
 * Shows the room behind the menus and switches its welcome on and off. BuildParts adds the
 * backdrop with the welcome on, and the steps change the same flag through Backdrop.Instance.
 */
using Mirevo.Engine;
using Mirevo.SceneStaging;

namespace Mirevo.SceneBrowser.SceneStaging;

public sealed class ReceptionScene : ApplicationScene
{
    public override string Name => "reception";

    public override string About => "The room behind the menus, with somebody who welcomes the learner.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Empty", static () => Backdrop.Instance!.Greets = false),
        new("Welcome", static () => Backdrop.Instance!.Greets = true),
    ];

    protected override void BuildParts(World world) => AddBackdrop().Greets = true;
}
