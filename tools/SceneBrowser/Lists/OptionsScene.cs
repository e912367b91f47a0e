/*
 * Shows dialogs that ask a question, with a list or with pages to choose from. Each dialog starts
 * in AddDialog, which clears the one shared canvas; Open then adds a list and OpenPages adds pages
 * with a pagination. The answer is not kept: the dialogs just hide.
 */
using Mirevo.Core;
using Mirevo.Engine;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.Lists;

public sealed class OptionsScene : ApplicationScene
{
    /// <summary>
    /// Covers hard cases for a list: markup inside a name, a name much longer than the rest, and
    /// one written from right to left.
    /// </summary>
    private static readonly string[] _names =
    [
        "Anna Berg", "Arjun <b>Rao</b>", "Ben", "Chiara Lombardi-Fernández, who also goes by Kiki in class",
        "David Okoro", "Emma", "Farid Nasser", "Grace Lin", "Hugo", "ليلى حداد", "Mei", "Samuel",
    ];

    private static readonly string[] _rooms = ["Meeting room", "Office", "Auditorium"];

    /// <summary>
    /// Matched to the rooms by index, so both arrays need the same order and length. In OpenPages,
    /// Zip stops at the shorter one, and a room without a text would get no page.
    /// </summary>
    private static readonly string[] _aboutRooms =
    [
        "Three people sit around a table with you.",
        "You talk with one person, and nobody else listens.",
        "You stand on a stage before eighty people, who can see every move of your hands.",
    ];

    private Canvas _canvas = null!;

    public override string Name => "options";

    public override string About => "Texts to choose from: one, or several.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("One", () => Open<SelectionUI>("Who are you?").Populate(_names)),
        new("Several", () => Open<MultiSelectUI>("Who was there?").Populate(_names)),
        new("With descriptions", () => Open<SelectionUI>("Where do you want to speak?").Populate(_rooms, _aboutRooms)),
        new("Many", () => Open<SelectionUI>("What is your number?").Populate([.. Enumerable.Range(1, 100).Select(i => $"{i}")])),
        new("Page", OpenPages),
        new("Right to left", () => _canvas.Box.Direction = Direction.RightToLeft),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        _canvas = new SceneObject("Screen").Add<Canvas>();
        Steps[0].Run();
    }

    /// <summary>
    /// Returns the list still empty, with its confirm button already set; the caller has to
    /// populate it.
    /// </summary>
    private T Open<T>(string question) where T : OptionsUI, new()
    {
        var dialog = AddDialog(question);
        var options = dialog.AddChild<T>();
        var row = dialog.AddRow(Space.Small, Align.End);
        options.ConfirmButton = row.AddButton("That’s it", () => dialog.Hide(), ControlStyle.Primary);
        return options;
    }

    /// <summary>The page that shows is the answer.</summary>
    private void OpenPages()
    {
        var dialog = AddDialog("Where do you want to speak?");
        var pages = dialog.AddChild<Box>("Pages").Sized(height: 60);
        foreach (var (room, about) in _rooms.Zip(_aboutRooms))
        {
            var page = pages.AddColumn().Fill();
            page.AddText(room, TypeStyle.Heading);
            page.AddText(about, colour: Palette.TextSoft);
        }
        // Setup comes after the pages have been added and the holder is set, as the pagination has
        // nothing to turn before that.
        var pagination = dialog.AddChild<Pagination>();
        pagination.PageHolder = pages.Object;
        pagination.Setup();
        var choice = pagination.Object.Add<PaginationContextualDialogSelection>();
        // Unlike the button in Open, this one does not hide the dialog itself but passes the click
        // to the selection component.
        dialog.AddRow(align: Align.End).AddButton("Here", choice.OnSelection, ControlStyle.Primary);
    }

    /// <summary>
    /// Removes the dialog before it along with its scrim, so they do not pile up. The canvas itself
    /// stays, and with it its direction: after "Right to left", later dialogs keep that direction.
    /// </summary>
    private DialogUI AddDialog(string question)
    {
        Scenegraph.DestroyChildren(_canvas.Object);
        _canvas.AddChild<Background>("Scrim").Fill().Surface = Surface.Scrim;
        var dialog = _canvas.AddDialog<DialogUI>("Options");
        dialog.Object.Get<Column>().Spacing = Space.Normal;
        dialog.AddText(question, TypeStyle.Title);
        dialog.OnSelection(_ => dialog.Hide());
        dialog.Show();
        return dialog;
    }
}
