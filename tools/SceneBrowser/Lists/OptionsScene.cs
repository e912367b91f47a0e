using Mirevo.Core;
using Mirevo.Engine;
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.Lists;

public sealed class OptionsScene : ApplicationScene
{
    private static readonly string[] _names =
    [
        "Anna Berg", "Arjun <b>Rao</b>", "Ben", "Chiara Lombardi-Fernández, who also goes by Kiki in class",
        "David Okoro", "Emma", "Farid Nasser", "Grace Lin", "Hugo", "ليلى حداد", "Mei", "Samuel",
    ];

    private Canvas _canvas = null!;

    public override string Name => "options";

    public override string About => "Texts to choose from: one, or several.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("One", Open<SelectionUI>),
        new("Several", Open<MultiSelectUI>),
        new("Right to left", () => _canvas.Box.Direction = Direction.RightToLeft),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        _canvas = new SceneObject("Screen").Add<Canvas>();
        Open<SelectionUI>();
    }

    private void Open<T>() where T : OptionsUI, new()
    {
        Scenegraph.DestroyChildren(_canvas.Object);
        _canvas.AddChild<Background>("Scrim").Fill().Surface = Surface.Scrim;
        var dialog = _canvas.AddPanel(Surface.Dialog, spacing: Space.Normal).Sized(400).Pin(Anchor.Centre);
        dialog.AddText("Who are you?", TypeStyle.Title);
        var options = dialog.AddChild<T>();
        var row = dialog.AddRow(Space.Small, Align.End);
        options.ConfirmButton = row.AddButton("That’s me", dialog.Object.Destroy, ControlStyle.Primary);
        options.Populate(_names);
    }
}
