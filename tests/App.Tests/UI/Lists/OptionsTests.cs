/*
 * Checks the option lists: how options are spread over pages, how single and multiple choices
 * behave, and when the confirm button can be pressed. Add builds a list with its button and
 * numbered options, and OptionsOf finds the option buttons to click. Tests then compare what the
 * list reports as selected.
 */
using Mirevo.UI.Lists;

namespace Mirevo.App.Tests.UI.Lists;

public sealed class OptionsTests : IDisposable
{
    private readonly PopupApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TwelveOptionsFillThreePages()
    {
        var list = Add<MultiSelectUI>(12);
        var pages = Scenegraph.Find(list.Object, "Pages")!.Children;
        Assert.Equal([5, 5, 2], pages.Select(static page => page.FindAllInChildren<Button>(inactive: true).Count));
    }

    [Fact]
    public void OneChoiceReplacesTheOtherAndCanBeTakenBack()
    {
        var list = Add<SelectionUI>(3);
        // Without a choice the selection is -1 and nothing can be confirmed. Pressing 2 a second
        // time returns to that state.
        var seen = new List<(int, bool)> { (list.GetSelected(), list.ConfirmButton!.IsInteractable) };
        foreach (int pressed in (int[])[0, 2, 2])
        {
            _app.Click(OptionsOf(list)[pressed]);
            seen.Add((list.GetSelected(), list.ConfirmButton.IsInteractable));
        }
        Assert.Equal([(-1, false), (0, true), (2, true), (-1, false)], seen);
    }

    [Fact]
    public void SeveralChoicesComeInTheOrderOfTheList()
    {
        var list = Add<MultiSelectUI>(4);
        _app.Click(OptionsOf(list)[3]);
        _app.Click(OptionsOf(list)[1]);
        // Clicked as 3 and then 1, but reported in list order, with the markup kept.
        Assert.Equal(["<b>1</b>", "<b>3</b>"], list.GetSelectedStrings());
        Assert.True(list.ConfirmButton!.IsInteractable);
    }

    [Fact]
    public void TheTitleIsTheAnswerNotItsDescription()
    {
        var list = Add<MultiSelectUI>(0);
        // Fills the empty list a second time, now with descriptions, which must not turn up in the
        // answer.
        list.Populate(["Office", "Hall"], ["One listens.", "Eighty listen."]);
        _app.Click(OptionsOf(list)[1]);
        Assert.Equal(["Hall"], list.GetSelectedStrings());
    }

    [Fact]
    public void WithoutOptionsThereIsNothingToConfirm()
    {
        var list = Add<SelectionUI>(0);
        Assert.False(list.Object.ActiveSelf);
        Assert.False(list.ConfirmButton!.IsInteractable);
    }

    /// <summary>
    /// Leaves out inactive pages, so the index counts the options of the page that shows.
    /// </summary>
    private static List<Button> OptionsOf(OptionsUI list) =>
        Scenegraph.Find(list.Object, "Pages")!.FindAllInChildren<Button>();

    private T Add<T>(int count) where T : OptionsUI, new()
    {
        var column = _app.Screen.AddColumn();
        var list = column.AddChild<T>();
        // Assigned before Populate, so the button is there when the list is filled. With a count
        // of 0 it ends up disabled.
        list.ConfirmButton = column.AddButton("Confirm", static () => { });
        list.Populate([.. Enumerable.Range(0, count).Select(static i => $"<b>{i}</b>")]);
        return list;
    }
}
