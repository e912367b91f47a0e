/*
 * Checks which object receives a click when several lie over each other, are switched off,
 * destroyed or transformed. Key and Add put boxes of 100 by 100 below a parent, and Click sends a
 * move, a press and a release through the world's pointer. Handlers write their names into one
 * list, which Click empties first and then returns.
 */
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Events;
using SkiaSharp;

namespace Mirevo.Engine.Tests.UI;

public sealed class PointerTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();
    private readonly List<string> _clicked = [];
    private readonly Pointer _pointer;

    public PointerTests()
    {
        _pointer = UserInterface.Of(_world.World).Pointer;
        // The one frame of these tests. Objects added later are clicked without another, so the
        // pointer has to find them as they are now and not as they were last drawn.
        _world.Frame();
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void TheTopmostObjectGetsTheClick()
    {
        Key("below", _canvas.Object);
        Key("above", _canvas.Object);
        Assert.Equal(["above"], Click());
    }

    [Fact]
    public void AClickOnAnObjectWithoutUseForItGoesToItsParentAndNeverBehind()
    {
        Key("behind", _canvas.Object);
        var parent = Key("parent", _canvas.Object);
        // The label handles no presses, so the click climbs to its parent.
        Add<Plate>("label", parent.Object);
        Assert.Equal(["parent"], Click());

        parent.IsInteractable = false;
        Assert.Empty(Click());
        // The disabled parent still lies under the pointer and covers what is behind it; that is
        // why nobody was clicked.
        Assert.NotNull(_pointer.Under);
    }

    [Fact]
    public void GroupsSwitchOrLetThroughAllBelowThem()
    {
        Key("behind", _canvas.Object);
        var outer = Add<Group>("outer", _canvas.Object);
        var inner = Add<Group>("inner", outer.Object);
        Key("front", inner.Object);

        // Switching off the outer group reaches the key through the inner one, which is itself
        // still on, and the key goes on covering "behind".
        outer.IsInteractable = false;
        Assert.Empty(Click());

        (outer.IsInteractable, outer.LetsPressesThrough) = (true, true);
        Assert.Equal(["behind"], Click());
    }

    [Fact]
    public void AHandlerMayDestroyItsOwnObject()
    {
        var key = Key("once", _canvas.Object);
        // Runs after the handler that Key added, since delegates are called in the order of
        // adding, so the name is in the list before the object goes.
        key.Clicked += key.Object.DestroyNow;
        Assert.Equal(["once"], Click());
        Assert.Empty(Click());
        Assert.Null(_pointer.Under);
    }

    [Fact]
    public void MovedScaledAndTurnedObjectsArePressedWhereTheyShow()
    {
        var key = Key("key", _canvas.Object);
        // Half the width grows from 50 to 100, so a click 90 from the middle hits just because of
        // the scale.
        key.Transform.LocalScale = new Vector3(2, 1, 1);
        Assert.Equal(["key"], Click(x: 512 + 90));

        // The quarter turn stands the long side upright: 90 to the side is now outside, 90 up or
        // down is inside.
        key.Transform.LocalEulerAngles = new Vector3(0, 0, 90);
        Assert.Empty(Click(x: 512 + 90));
        Assert.Equal(["key"], Click(x: 512, y: 288 - 90));

        // A scale of zero cannot be inverted to bring the pointer into the box, and has to count
        // as a miss.
        key.Transform.LocalScale = Vector3.Zero;
        Assert.Empty(Click());
    }

    private T Add<T>(string name, SceneObject parent) where T : Component, new()
    {
        var added = new SceneObject(name, parent).Add<T>();
        (added.Object.Box().Width, added.Object.Box().Height) = (100, 100);
        return added;
    }

    private Pressable Key(string name, SceneObject parent)
    {
        var key = Add<Pressable>(name, parent);
        key.Clicked += () => _clicked.Add(name);
        return key;
    }

    /// <summary>Clicks the middle of the screen, or the place given in reference pixels.</summary>
    private List<string> Click(float x = 512, float y = 288)
    {
        // Callers get this same list, so a result is valid until the next click.
        _clicked.Clear();
        _pointer.MoveTo(new Vector2(x, y) * UserInterface.Of(_world.World).Scale);
        _pointer.Press();
        _pointer.Release();
        return _clicked;
    }

    private class Plate : Graphic
    {
        public override void Paint(SKCanvas canvas, SKRect bounds)
        {
        }
    }

    private sealed class Pressable : Plate, IPressHandler
    {
        public event Action? Clicked;

        public bool IsInteractable { get; set; } = true;

        public void OnPointerDown(PointerEvent pointer)
        {
        }

        public void OnPointerUp(PointerEvent pointer)
        {
        }

        public void OnClick(PointerEvent pointer) => Clicked?.Invoke();
    }
}
