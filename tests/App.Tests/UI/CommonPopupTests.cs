/*
 * Checks the popups of CommonUIManager and a menu: which answer reaches which callback, when
 * Submit can be pressed, and what is visible when dialogs overlap. Callbacks write into one list,
 * so that both the content and the order of answers are compared. Tests run the clock for half a
 * second after opening or pressing, since popups need frames to come and go. The last test
 * compares text widths to show whether markup was interpreted.
 */
using Mirevo.Engine.UI.Editing;
using Mirevo.UI;

namespace Mirevo.App.Tests.UI;

public sealed class CommonPopupTests : IDisposable
{
    /// <summary>
    /// The places of the buttons are the answers: Cancel gives 0 and Submit gives 1.
    /// </summary>
    private static readonly PopupOptions _options = new("Title", "", "Cancel", "Submit");

    private readonly PopupApp _popups = new();
    private readonly List<string> _heard = [];
    private readonly CommonUIManager _manager = new SceneObject("Popups").Add<CommonUIManager>();

    private TestApp App => _popups.App;

    public void Dispose() => _popups.Dispose();

    /// <summary>
    /// The bar separates entries of the list. Submitting is heard as the texts first and the
    /// button's number second; cancelling gives the number alone.
    /// </summary>
    [Theory]
    [InlineData("Submit", "two, three|1")]
    [InlineData("Cancel", "0")]
    public void TickedTextsAreHandedOverOnlyWhenSubmitted(string button, string expected)
    {
        _manager.ShowMultiSelect(
            _options,
            ["one", "two", "three"],
            onHide: pressed => _heard.Add($"{pressed}"),
            onSubmit: texts => _heard.Add(string.Join(", ", texts)));
        App.Run(0.5);
        _popups.Click("Submit"); // Dead as long as nothing is ticked.
        // Ticked in reverse, yet the texts are expected in the order of the list.
        foreach (string text in (string[])["three", "two"])
            _popups.Click(text);
        App.Run(0.5);
        _popups.Click(button);
        App.Run(0.5);
        Assert.Equal(expected.Split('|'), _heard);
        Assert.Empty(_popups.Buttons);
        Assert.False(AppSettings.SoftPaused);
    }

    [Fact]
    public void AnAnswerBelongsToThePopupThatWasPressed()
    {
        var below = _manager.Show(_options, ["Anna", "Ben"], pressed => _heard.Add($"below {pressed}"));
        _manager.Show(_options, ["Mei"], pressed => _heard.Add($"above {pressed}"));
        App.Run(0.5);
        // The lower dialog is answered directly while the other one covers it. Its 0 must reach
        // its own callback and leave the upper dialog open for the clicks that follow.
        below.Object.FindInParents<DialogUI>()!.ButtonClicked(0);
        App.Run(0.5);
        _popups.Click("Mei");
        _popups.Click("Submit");
        App.Run(0.5);
        Assert.Equal(["below 0", "above 1"], _heard);
    }

    [Fact]
    public void ADialogIsOutOfSightWhileAnotherStandsInItsPlace()
    {
        var lower = _manager.Show(_options, ["Anna"]).Object.FindInParents<DialogUI>()!.Object.Get<Group>();
        App.Run(0.1);
        // This popup comes from a different manager, so the hiding has to work across managers.
        // Once it is answered, the lower dialog is opaque again.
        SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions("Still there?", "", "Yes"));
        App.Run(0.5);
        Assert.Equal(0, lower.Opacity);
        _popups.Click("Yes");
        App.Run(0.5);
        Assert.Equal(1, lower.Opacity);
    }

    [Fact]
    public void AFormIsConfirmedOnceEveryFieldIsRight()
    {
        // Declared ahead because the callback reads the form that Show has yet to return. It runs
        // only after the click on Submit, when the variable is set.
        UserInputUI form = null!;
        form = _manager.Show(
            _options,
            ["Name", "E-mail"],
            [TextKind.Name, TextKind.Email],
            _ => _heard.AddRange(form.GetInputFieldValue()));
        App.Run(0.5);
        var fields = App.World.Scenes.FindAll<TextField>();
        var submit = App.World.Scenes.FindAll<Button>().Single(static button => button.Label.Value == "Submit");
        (string Name, string Email, bool IsRight)[] cases =
        [
            ("Robin", "robin", false),
            ("Robin", "robin@school", false),
            ("Robin", "robin@school.o", false),
            (" ", "robin@school.org", false),
            ("Robin", "robin.b+x@my-school.org", true),
        ];
        // The right pair has to stay last, since the click below submits what the loop leaves in
        // the fields. A name of blanks is refused, and so is an address whose ending has one
        // letter.
        foreach (var (name, email, isRight) in cases)
        {
            (fields[0].Value, fields[1].Value) = (name, email);
            // No frame runs in between: setting a value must update the button at once.
            Assert.Equal(isRight, submit.IsInteractable);
        }
        _popups.Click("Submit");
        App.Run(0.5);
        Assert.Equal(["Robin", "robin.b+x@my-school.org"], _heard);
    }

    [Fact]
    public void AMenuAnswersWithThePlaceOfTheItem()
    {
        var menu = _popups.Screen.AddDialog<MenuSelectionUI>("Menu");
        menu.OnSelection(_heard.Add);
        // Cleared again before the real items come, to show that counting restarts: the third item
        // answers 2, not 3.
        menu.AddMenuItem(MakeItem("old"));
        menu.Clear();
        foreach (string name in (string[])["one", "two", "three"])
            menu.AddMenuItem(MakeItem(name));
        menu.Show();
        App.Run(0.5);
        Assert.Equal(["one", "two", "three"], _popups.Buttons);
        _popups.Click("three");
        Assert.Equal(["2"], _heard);

        Button MakeItem(string name) => _popups.Screen.AddButton(name, static () => { });
    }

    [Theory]
    [InlineData("<b>Robin</b> <3")]
    [InlineData("<size=200%>Robin<br>")]
    public void TagsInQuotedTextsHaveNoEffect(string written)
    {
        var literal = _popups.Screen.AddText(written);
        literal.IsLiteral = true;
        // Equal widths mean that the escaped text is drawn with its tags as plain characters.
        // Unescaped, the tags take effect and the width differs.
        Assert.Equal(literal.ContentWidth, _popups.Screen.AddText(TextUtils.AsLiteral(written)).ContentWidth);
        Assert.NotEqual(literal.ContentWidth, _popups.Screen.AddText(written).ContentWidth);
    }
}
