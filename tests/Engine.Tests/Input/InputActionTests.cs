/*
 * Checks input actions: named entries in a map, each bound to control paths such as
 * <Keyboard>/tab, which raise Performed when pressed. The constructor builds the map "menu" with
 * the actions "next" and "back", and each writes its name to _done when performed. The tests then
 * send events through InputFixture, run frames and compare _done, whose order is the order in
 * which the actions were performed. Overrides replace a binding's path and can be saved and loaded
 * as JSON.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Actions;
using Newtonsoft.Json;
using SDL;

namespace Mirevo.Engine.Tests.Input;

public sealed class InputActionTests : IDisposable
{
    /// <summary>
    /// Serves both as the exact text that saving must give and as input for loading, so a change of
    /// the format shows up in both.
    /// </summary>
    private const string NextIsA =
        """{"bindings":[{"action":"menu/next","id":"","path":"<Keyboard>/a","interactions":"","processors":""}]}""";

    private readonly InputFixture _input = new();
    private readonly InputActionMap _map;
    private readonly List<string> _done = [];

    public InputActionTests()
    {
        _map = _input.State.Actions.AddMap("menu");
        Add("next", "<Keyboard>/tab", "<Gamepad>/rightTrigger");
        Add("back", "<Keyboard>/escape");
        _map.IsEnabled = true;
    }

    public void Dispose() => _input.Dispose();

    [Fact]
    public void AnActionIsDoneOnceForEachPress()
    {
        _input.Press(Key.Tab, down: true);
        _input.Frame();
        // A second frame with the key still down must not perform the action again.
        _input.Frame();
        _input.Press(Key.Tab, down: false);
        _input.Frame();
        Assert.True(_map.Get("next").WasReleased);
        // The trigger is the second binding of the same action, and 0.7 is far enough to count as
        // a press.
        _input.Turn(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 0.7f);
        _input.Frame();
        Assert.Equal(["next", "next"], _done);
    }

    [Fact]
    public void PointerAndSticksGiveTheirPlace()
    {
        // These are added while the map is already enabled and must work all the same.
        var point = _map.Add("point", "<Mouse>/position");
        var click = _map.Add("click", "<Mouse>/leftButton");
        var look = _map.Add("look", "<Gamepad>/leftStick");
        _input.Move(30, 40);
        _input.Click(down: true, 30, 40);
        _input.Turn(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, 1);
        _input.Frame();
        Assert.Equal(new Vector2(30, 40), point.Value);
        Assert.Equal((true, true), (click.WasPressed, click.IsHeld));
        // SDL's 1 is fully down, which reads as -Y.
        Assert.Equal(-Vector2.UnitY, look.Value);
    }

    [Fact]
    public void ADisabledMapDoesNothing()
    {
        _map.IsEnabled = false;
        _input.Tap(Key.Tab);
        Assert.Empty(_done);
    }

    [Fact]
    public void AKeyThatOpensAMenuDoesNotCloseItAtOnce()
    {
        var opened = _input.State.Actions.AddMap("opened");
        opened.Add("close", "<Keyboard>/escape").Performed += () => _done.Add("close");
        // This enables the other map in the middle of the frame that handles Escape. Its "close"
        // must not take the same press, only the next one, which then performs both actions.
        _map.Get("back").Performed += () => opened.IsEnabled = true;
        _input.Tap(Key.Escape);
        Assert.Equal(["back"], _done);
        _input.Tap(Key.Escape);
        Assert.Equal(["back", "back", "close"], _done);
    }

    [Fact]
    public void TheLearnersOwnKeysAreSavedAndLoaded()
    {
        Assert.Equal("", _input.State.Actions.OverridesAsJson());
        _map.Get("next").Bindings[0].OverridePath = ControlNames.PathOf(Key.A);
        string saved = _input.State.Actions.OverridesAsJson();
        Assert.Equal(NextIsA, saved);

        // Makes the state differ from the saved one in both actions. Loading must bring back A for
        // "next" and also drop B from "back", which the saved text does not mention.
        _map.Get("next").Bindings[0].OverridePath = null;
        _map.Get("back").Bindings[0].OverridePath = "<Keyboard>/b";
        _input.State.Actions.LoadOverrides(saved);
        _input.Tap(Key.Tab);
        Assert.Empty(_done);
        _input.Tap(Key.A);
        _input.Tap(Key.Escape);
        Assert.Equal(["next", "back"], _done);
    }

    [Fact]
    public void UnreadableKeysChangeNothing()
    {
        _input.State.Actions.LoadOverrides(NextIsA);
        // The broken text must fail before it touches the override loaded above, so A still
        // performs "next".
        Assert.ThrowsAny<JsonException>(() => _input.State.Actions.LoadOverrides("{\"bindings\":[{"));
        _input.Tap(Key.A);
        Assert.Equal(["next"], _done);
    }

    [Theory]
    [InlineData("<Keyboard>/nokey")]
    [InlineData("<Piano>/c")]
    [InlineData("tab")]
    [InlineData("")]
    public void AnUnknownKeyIsReportedOnceAndTheOthersWork(string path)
    {
        // The override takes the place of Tab, so Tab does nothing. Both taps run a frame, yet the
        // unknown path is logged only once.
        _map.Get("next").Bindings[0].OverridePath = path;
        _input.Tap(Key.Escape);
        _input.Tap(Key.Tab);
        Assert.Equal(["back"], _done);
        Assert.Equal($"[Input] No device has the control {path}", Assert.Single(_input.Log).ToString());
    }

    /// <summary>
    /// Special keys have names, keys for a character use that character, and a key with neither is
    /// written as its SDL code in decimal.
    /// </summary>
    [Theory]
    [InlineData(Key.Tab, "tab")]
    [InlineData(Key.LeftArrow, "leftArrow")]
    [InlineData(Key.Digit1, "1")]
    [InlineData(Key.P, "p")]
    [InlineData((Key)'ö', "ö")]
    [InlineData((Key)SDL_Keycode.SDLK_MEDIA_PLAY, "1073742086")]
    public void EveryKeyHasANameThatLeadsBackToIt(Key key, string name)
    {
        Assert.Equal(name, ControlNames.NameOf(key));
        _map.Get("next").Bindings[0].OverridePath = ControlNames.PathOf(key);
        _input.Tap(key);
        Assert.Equal(["next"], _done);
    }

    private void Add(string name, params string[] paths) => _map.Add(name, paths).Performed += () => _done.Add(name);
}
