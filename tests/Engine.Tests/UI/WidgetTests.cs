/*
 * Uses the widgets by pointer and keyboard and checks what their handlers, values and selection
 * do. Click, ClickAt and Drag turn a control or a pixel into pointer moves, and Press hands keys
 * straight to the selection; none of them runs a frame. Tests therefore call Frame themselves
 * where something has to be laid out or has to disappear first. PixelOf leads from a control to
 * the screen, and the tests of panels in the room work out their pixels on their own.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Widgets;
using SkiaSharp;

namespace Mirevo.Engine.Tests.UI;

public sealed class WidgetTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();
    private readonly UserInterface _interface;

    public WidgetTests()
    {
        _interface = UserInterface.Of(_world.World);
        _world.Frame();
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ADisabledButtonIsDeadToMouseAndKeyboard()
    {
        int clicks = 0;
        var button = _canvas.AddButton("Stay", () => clicks++);
        Click(button);
        // Shows that the button works, so that the count standing still below is due to the lock
        // and the switch.
        Assert.Equal(1, clicks);

        _interface.IsLocked = true;
        Click(button);
        Press(Key.Enter);
        _interface.IsLocked = false;
        button.IsInteractable = false;
        Click(button);
        Press(Key.Tab, Key.Enter);
        Assert.Equal(1, clicks);
    }

    /// <summary>
    /// With no Tab nothing is selected; with one, the button outside the list is. The page keys
    /// have to find the list in both cases.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void PageKeysScrollWhereverOnThePanelTheSelectionIs(int tabs)
    {
        _canvas.AddButton("Close", static () => { });
        var view = _canvas.AddChild<ScrollView>().Sized(200, 300);
        view.Content.AddChild<Background>().Sized(200, 1000);
        _world.Frame();
        Press([.. Enumerable.Repeat(Key.Tab, tabs), Key.PageDown]);
        // A page moves by no more than the height of the view, 300, though the content would allow
        // 700.
        Assert.InRange(view.Offset, 100, 300);
        Press(Key.PageUp);
        Assert.Equal(0, view.Offset);
    }

    [Fact]
    public void HandlersRunInOrderAndCanBeTakenAway()
    {
        var order = new List<int>();
        var button = _canvas.AddButton("Stay", () => order.Add(1));
        // Kept in a variable because Remove has to be given the same delegate; the same lambda
        // written again would be another one.
        Action second = () => order.Add(2);
        button.Clicked.Add(second);
        button.Clicked.Add(() => order.Add(3));
        Click(button);
        button.Clicked.Remove(second);
        Click(button);
        // Also takes away the handler that was given to AddButton, so the third click adds
        // nothing.
        button.Clicked.Clear();
        Click(button);
        Assert.Equal([1, 2, 3, 1, 3], order);
    }

    [Fact]
    public void AToggleCanBeSetWithoutTellingAnybody()
    {
        var told = new List<bool>();
        var toggle = _canvas.AddChild<Switch>();
        toggle.Changed.Add(told.Add);
        toggle.SetQuietly(true);
        Assert.True(toggle.IsOn);
        toggle.IsOn = false;
        Click(toggle);
        // The quiet change to true is missing here. Setting IsOn tells false, and the click turns
        // it back to true.
        Assert.Equal([false, true], told);
    }

    [Fact]
    public void ASliderFollowsThePointerBeyondItsEndsAndReadsFromTheRightInArabic()
    {
        var slider = _canvas.AddChild<Slider>().Sized(200);
        Drag(slider, from: 0.5f, to: 0.75f);
        Assert.Equal(0.75f, slider.Value, 0.01f);
        // Three widths from the left edge is far outside, but a slider once pressed keeps
        // following, and its value stops at exactly 1.
        Drag(slider, from: 0.75f, to: 3);
        Assert.Equal(1, slider.Value);

        // Set on the canvas, from which the slider takes it over. A place 0.75 from the left is
        // now 0.25 from the start.
        _canvas.Box.Direction = Direction.RightToLeft;
        Drag(slider, from: 0.5f, to: 0.75f);
        Assert.Equal(0.25f, slider.Value, 0.01f);
    }

    [Fact]
    public void ADropdownIsChosenFromWithMouseOrKeyboardAndLeftWithEscape()
    {
        var dropdown = _canvas.AddChild<Dropdown>().Sized(160, 40);
        dropdown.Options = ["English", "Deutsch", "العربية"];
        Click(dropdown);
        // The buttons below the canvas are the options of the open menu, so index 1 is "Deutsch".
        Click(_canvas.Object.FindAllInChildren<Button>()[1]);
        Assert.Equal(1, dropdown.Chosen);

        // Enter opens the menu at the chosen option 1, Down goes on to 2 and Enter takes it.
        Press(Key.Enter, Key.DownArrow, Key.Enter);
        Assert.Equal(2, dropdown.Chosen);

        // Moving up marks another option without choosing it, and Escape drops that mark.
        Press(Key.Enter, Key.UpArrow, Key.Escape);
        Assert.Equal(2, dropdown.Chosen);
        // The menu's objects need a frame to go before the search below finds none.
        _world.Frame();
        Assert.Empty(_canvas.Object.FindAllInChildren<Button>());
    }

    /// <summary>
    /// The menu starts at the nearest option there is: -1 leads to 0, and 5 to the last of three.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(5, 2)]
    public void ADropdownOpensAlthoughNothingOrSomethingGoneIsChosen(int chosen, int expected)
    {
        var dropdown = _canvas.AddChild<Dropdown>().Sized(160, 40);
        // There are no options yet, and the click must do no harm to the later opening.
        Click(dropdown);
        dropdown.Options = ["English", "Deutsch", "العربية"];
        dropdown.SetQuietly(chosen);
        Click(dropdown);
        Press(Key.Enter);
        Assert.Equal(expected, dropdown.Chosen);
    }

    [Fact]
    public void ALongMenuOpensWhereItsChosenOptionIs()
    {
        var dropdown = _canvas.AddChild<Dropdown>().Sized(160, 40);
        dropdown.Options = [.. Enumerable.Range(0, 30).Select(static number => $"{number}")];
        dropdown.SetQuietly(25);
        Click(dropdown);
        _world.Frame();
        // The click goes to the place of option 24, which is within reach only if the menu has
        // scrolled to the chosen one beside it.
        Click(_canvas.Object.FindAllInChildren<Button>()[24]);
        Assert.Equal(24, dropdown.Chosen);
    }

    [Fact]
    public void TheRingAroundALineOfTextCoversNoneBesideIt()
    {
        _interface.Selection.ReachesTexts = true;
        var name = _canvas.AddText("Anna");
        _world.Frame();
        Press(Key.Tab);
        using var picture = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(picture);
        // Paints by hand into a given rectangle, so that the ring can be measured in pixels
        // without a screen.
        foreach (var part in name.Object.FindAllInChildren<Graphic>())
            part.Paint(canvas, new SKRect(20, 40, 80, 60));
        // The text stands from 40 to 60. The ring shows in rows 37 and 62, outside the text, but
        // has ended by 35 and 65, where neighbouring lines might be.
        Assert.Equal([0, 255, 255, 0], new[] { 35, 37, 62, 65 }.Select(y => (int)picture.GetPixel(50, y).Alpha));
    }

    [Fact]
    public void TabGoesOnlyWhereAClickCouldGo()
    {
        _canvas.AddButton("Behind the dialog", static () => { }).Pin(Anchor.TopLeft);
        // Covers the whole canvas, including the button made before it; the row comes later and
        // lies on top.
        _canvas.AddChild<PressArea>("Scrim").Fill();
        var row = _canvas.AddRow();
        var leave = row.AddButton("Leave", static () => { });
        row.AddButton("Not now", static () => { }).IsInteractable = false;
        var stay = row.AddButton("Stay", static () => { });

        var reached = new List<SceneObject?>();
        for (int i = 0; i < 3; i++)
        {
            Press(Key.Tab);
            reached.Add(_interface.Selection.Selected);
        }
        // The covered and the disabled button are passed over, and after the last one Tab begins
        // again.
        Assert.Equal([leave.Object, stay.Object, leave.Object], reached);
        Assert.True(leave.IsFocused);
    }

    /// <param name="alongRows">Otherwise as the panel was made.</param>
    [Theory]
    [InlineData(false, "ABCD")]
    [InlineData(true, "ACBD")]
    public void TabComesFirstToWhatLiesBelowACornerAndGoesAlongRowsWhereThatIsWanted(bool alongRows, string order)
    {
        var corner = new SceneObject("Corner").Add<Canvas>();
        // Puts the corner in front of the page, yet its button has to come last.
        corner.Order = 1;
        corner.AddButton("Menu", static () => { }).Pin(Anchor.TopRight);
        var page = new SceneObject("Page").Add<Canvas>();
        var columns = page.AddRow(20).Pin(Anchor.TopLeft);
        columns.Object.Add(new UIWindow { GoesAlongRows = alongRows });
        foreach (string column in new[] { "AB", "CD" })
        {
            // The letters are added column by column, A above B and C above D, so going along rows
            // gives A, C, B, D.
            var list = columns.AddColumn(20);
            foreach (char name in column)
                list.AddButton($"{name}", static () => { });
        }
        string reached = "";
        for (int i = 0; i < 5; i++)
        {
            Press(Key.Tab);
            reached += _interface.Selection.Selected!.Get<Button>().Word;
        }
        Assert.Equal($"{order}Menu", reached);
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(1, 1)]
    public void TheSecondClickOfADoubleClickDoesNotPressWhatTheFirstHasOpened(int clicks, int pressed)
    {
        var page = new SceneObject("Page").Add<Canvas>();
        int answers = 0;
        // The new button fills the page too, so it lies under the resting pointer as soon as the
        // first click has opened it.
        var open = page.AddButton("Open", () => page.AddButton("Delete", () => answers++).Fill()).Fill();
        Click(open);
        // The argument says which click of a series this is. As the second of a double click it
        // belongs to "Open" and is dropped; as a first click it presses "Delete".
        _interface.Pointer.Press(clicks);
        _interface.Pointer.Release();
        Assert.Equal(pressed, answers);
    }

    [Fact]
    public void APanelInTheRoomIsPressedWhereTheCameraSeesIt()
    {
        new SceneObject("Eyes") { Tag = Camera.MainTag }.Add<Camera>();
        var wall = new SceneObject("Wall").Add<Canvas>().Sized(400, 200);
        wall.IsInRoom = true;
        wall.Transform.Position = new Vector3(0, 0, 3);
        // 400 units become 2 m, which puts the edges 1 m to either side of the middle.
        wall.Transform.LocalScale = new Vector3(0.005f);
        int clicks = 0;
        wall.AddButton("Next", () => clicks++).Pin(Anchor.Left);

        // The panel's left edge lies 1 m beside the view's middle, 3 m away; 60 degrees show 3.46 m of height there.
        ClickAt(new Vector2(640 - 720 * 0.9f / 3.46f, 360));
        Assert.Equal(1, clicks);
        // The mirrored place is on the panel but not on the button, so a picture with its sides
        // swapped would be noticed.
        ClickAt(new Vector2(640 + 720 * 0.9f / 3.46f, 360));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void EnterGoesOnWithWhatTheMouseHasChosenAndPressesWhatTabLedTo()
    {
        var page = new SceneObject("Page").Add<Canvas>();
        var pressed = new List<string>();
        var card = page.AddButton("Face", () => pressed.Add("Face")).Pin(Anchor.Left);
        var main = page.AddButton("That’s me", () => pressed.Add("That’s me")).Pin(Anchor.Right);
        // Names the button that Enter presses when the selection came from the mouse.
        _interface.Selection.FindMain = () => main.Object;
        _world.Frame();
        Click(card);
        Press(Key.Enter);
        Assert.Equal(["Face", "That’s me"], pressed);
        // Forgets the card, so that Tab starts from the beginning and leads to it as a choice of
        // the keyboard.
        _interface.Selection.Select(null);
        Press(Key.Tab, Key.Enter);
        Assert.Equal("Face", pressed[^1]);
    }

    /// <summary>A tooltip is for those who do not know the button yet, and hides as little as it can of others.</summary>
    [Fact]
    public void ATooltipStandsBesideOtherButtonsAndGoesWithAPress()
    {
        var page = new SceneObject("Page").Add<Canvas>();
        // Reaches down to 60 above the bottom edge, and the tip has to stay below that line.
        page.AddButton("Play", static () => { }).Sized(200, 40).Pin(Anchor.Bottom, y: 60);
        var next = page.AddIconButton("chevron_right", "Next", static () => { }).Pin(Anchor.Bottom, y: 10);
        _world.Frame();
        _interface.Pointer.MoveTo(PixelOf(next, 0.5f));
        _world.Frame();
        // The tip appears after the pointer has rested for a while, so time has to pass without a
        // move.
        for (int i = 0; i < 60; i++)
            _world.Frame();
        // The button itself shows an icon, so a text with this value is the tip.
        var tip = page.Object.FindAllInChildren<Text>().Find(static text => text.Value == "Next")!;
        var corner = -tip.Box.FromCanvas(Vector2.Zero);
        Assert.True(corner.Y > page.Box.Size.Y - 60, $"{corner}");
        Click(next);
        _world.Frame();
        Assert.DoesNotContain(page.Object.FindAllInChildren<Text>(), static text => text.Value == "Next");
    }

    [Fact]
    public void ABentPanelIsPressedWhereTheCameraSeesIt()
    {
        var camera = new SceneObject("Eyes") { Tag = Camera.MainTag }.Add<Camera>();
        var panel = new SceneObject("Panel").Add<Canvas>().Sized(1000, 500);
        (panel.IsInRoom, panel.Bend) = (true, 100);
        panel.Transform.Position = new Vector3(0, 0, 0.6f);
        // 1000 units become 0.7 m.
        panel.Transform.LocalScale = new Vector3(0.0007f);
        var pressed = new List<Anchor>();
        Anchor[] places = [Anchor.TopLeft, Anchor.Centre, Anchor.Right];
        foreach (var place in places)
            panel.AddButton("Next", () => pressed.Add(place)).Sized(100, 40).Pin(place);
        _world.Frame();

        // As long as it was, on a circle of 0.4 m around a point 0.2 m before the eyes.
        var edge = panel.FindPlace(new Vector2(1000, 250)).Position;
        // The bend is in degrees: 0.7 m over 100 degrees, or 1.745 radians, gives a radius of
        // 0.401. The edge is 50 degrees from the middle, so x is 0.401 * sin 50 = 0.307, and z is
        // 0.6 - 0.401 + 0.401 * cos 50 = 0.457.
        Assert.True(Vector3.Distance(new Vector3(0.3072f, 0, 0.4568f), edge) < 0.001f, $"{edge}");
        // The middles of the three buttons of 100 by 40 on the flat panel, in the order of the
        // places.
        foreach (var middle in new[] { new Vector2(50, 20), new(500, 250), new(950, 250) })
        {
            // Goes from the panel to the screen, so the click has to find the way back through the
            // bend.
            var pixel = camera.ToScreen(panel.FindPlace(middle).Position);
            ClickAt(new Vector2(pixel.X, pixel.Y));
        }
        Assert.Equal(places, pressed);
    }

    /// <summary>
    /// Passes the keystrokes on without a frame between them, so a key has to take effect before
    /// the next arrives.
    /// </summary>
    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
            _interface.Selection.Type(new Keystroke(key, KeyModifiers.None, ""));
    }

    private void Click(Component control) => ClickAt(PixelOf(control, 0.5f));

    private void ClickAt(Vector2 pixel)
    {
        _interface.Pointer.MoveTo(pixel);
        _interface.Pointer.Press();
        _interface.Pointer.Release();
    }

    private void Drag(Component control, float from, float to)
    {
        _interface.Pointer.MoveTo(PixelOf(control, from));
        _interface.Pointer.Press();
        // The move between press and release makes it a drag; shares above 1 lie beyond the right
        // edge.
        _interface.Pointer.MoveTo(PixelOf(control, to));
        _interface.Pointer.Release();
    }

    /// <summary>A place in the middle of the control's height.</summary>
    private Vector2 PixelOf(Component control, float shareOfWidth)
    {
        var box = control.Object.Box();
        // Asks where the canvas's origin lies as seen from the box and turns the sign: if the box
        // begins at (30, 20), the origin is at (-30, -20). This holds as long as the box is
        // neither scaled nor turned.
        var corner = -box.FromCanvas(Vector2.Zero);
        return (corner + box.Size * new Vector2(shareOfWidth, 0.5f)) * _interface.Scale;
    }
}
