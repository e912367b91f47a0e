/*
 * Checks that LinkedTextPages spreads a long text over pages of limited height without loss, and
 * shrinks to a single line without page arrows when a short text follows.
 */
using Mirevo.UI.Lists;

namespace Mirevo.App.Tests.UI.Lists;

public sealed class LinkedTextTests : IDisposable
{
    private const int Words = 200;

    private readonly PopupApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ALongTextGoesOnOverPagesWithoutLosingAWord()
    {
        var pages = _app.Screen.AddChild<LinkedTextPages>().Sized(300);
        pages.MaxHeight = 3 * TypeStyle.Body.Line;
        pages.SetText(string.Concat(Enumerable.Repeat("words ", Words)));
        // Pages that are not showing are inactive and would be missed without the flag.
        var texts = pages.Object.GetChild("Pages").FindAllInChildren<Text>(inactive: true);
        Assert.True(texts.Count > 2);
        Assert.All(texts, static text => Assert.InRange(text.LineCount, 1, 3));
        // 200 times six characters, blanks included, makes 1200 over all pages.
        Assert.Equal(Words * "words ".Length, texts.Sum(static text => text.ShownLength));

        pages.SetText("One line");
        Assert.Equal(TypeStyle.Body.Line, pages.Box.Size.Y);
        Assert.False(pages.Object.FindInChildren<Pagination>(inactive: true)!.Object.ActiveSelf);
    }
}
