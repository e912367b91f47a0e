/*
 * Fills the two kinds of table and checks, by the words on their buttons, which entries are shown,
 * and by a captured variable, which one a press reaches.
 */
using Mirevo.Controls;
using Mirevo.UI.Lists;

namespace Mirevo.App.Tests.UI.Lists;

public sealed class TableTests : IDisposable
{
    private readonly PopupApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AFullColumnLeavesTheOtherAlone()
    {
        var table = _app.Screen.AddChild<TableUI>();
        (table.MaxGridItems, table.MaxColumnItems) = (4, 2);
        int pressed = -1;
        // Entries 0 to 4 belong to column 0 and 5 to column 1. The query is lazy, so each pass
        // over it makes new entries.
        var entries = Enumerable.Range(0, 6).Select(i =>
            new TableUI.TableClass($"{i}", "check", Palette.Positive, () => pressed = i) { ColumnNumber = i < 5 ? 0 : 1 });
        table.InitialiseGrid("Results", "", entries);
        // The grid stops at its four items whatever their column.
        Assert.Equal(["0", "1", "2", "3"], Shown());

        table.InitialiseColumns("Results", "", entries);
        // Two fit in a column: column 0 drops 2, 3 and 4, which costs column 1 nothing.
        Assert.Equal(["0", "1", "5"], Shown());
        _app.Click(table.Object.FindAllInChildren<Button>()[2]);
        Assert.Equal(5, pressed);
        _app.App.Run(1);
        // Phrase keys count from one, so "2" presses the second button, which is entry 1.
        UIInput.ButtonInfos.Single(static info => info.PhraseKey == "2").Press();
        Assert.Equal(1, pressed);

        IEnumerable<string> Shown() => table.Object.FindAllInChildren<Button>().Select(static button => button.Label.Value);
    }

    [Fact]
    public void ARowOfATableTellsItsId()
    {
        var table = _app.Screen.AddChild<SimpleTableUI>();
        string pressed = "";
        table.AddRow("first", ["Anna", "4"], id => pressed = id);
        table.DestroyRows();
        // Gives the destroyed row a frame to go, since Assert.Single below allows one button only.
        _app.App.RunFrame();
        table.AddRow("second", ["Ben", "2"], id => pressed = id, Palette.Warning);
        _app.Click(Assert.Single(table.Object.FindAllInChildren<Button>()));
        Assert.Equal("second", pressed);
    }
}
