/*
 * Checks how buttons are named for voice control and what counts as a press, by voice or by a hand
 * in VR. Buttons are added to the screen of a PopupApp and write their label into _pressed, so its
 * content shows which were pressed and how often. UIInput.ButtonInfos holds the phrases and
 * presses buttons the way voice does. New or changed labels need a frame before their phrases are
 * right, and hands need several for the physics to notice a touch.
 */
using Mirevo.App.Tests.UI;
using Mirevo.Controls;
using Mirevo.Engine.Physics;

namespace Mirevo.App.Tests.Controls;

public sealed class ButtonTests : IDisposable
{
    private readonly PopupApp _popups = new();
    private readonly List<string> _pressed = [];

    /// <summary>
    /// Read anew at each use, in the order of UIInput.ButtonInfos.
    /// </summary>
    private static IEnumerable<string> Phrases => UIInput.ButtonInfos.Select(static info => info.PhraseKey);

    private TestApp App => _popups.App;

    public void Dispose() => _popups.Dispose();

    [Fact]
    public void EveryButtonInSightCanBePressedByVoice()
    {
        var next = Add("Next, please!");
        Add("");
        Add("next again");
        App.RunFrame();
        // Punctuation and capitals are dropped, a button without a label gets a number, and the
        // third, which begins like the first, becomes "next 2".
        Assert.Equal(["next please", "0", "next 2"], Phrases);

        UIInput.ButtonInfos[0].Press();
        Assert.Equal(["Next, please!"], _pressed);
        next.Object.ActiveSelf = false;
        Assert.Equal(["0", "next 2"], Phrases);
        next.Object.ActiveSelf = true;
        next.Object.Get<MVButton>().UpdateSpeechKey("Go on");
        // A button that is shown again comes last, so the new phrase is looked for at the end.
        Assert.Equal("go on", Phrases.Last());
    }

    [Fact]
    public void AButtonIsPressedByWhatStandsOnItNow()
    {
        var toggle = Add("Start");
        App.RunFrame();
        toggle.Label.Value = "Finish";
        App.RunFrame();
        Assert.Equal(["finish"], Phrases);
    }

    [Fact]
    public void ButtonsWithoutTextAreCalledByTheirTerm()
    {
        var close = _popups.Screen.AddIconButton("close", "icons/close", static () => { });
        App.RunFrame();
        Assert.Equal(["close"], Phrases);
        Localisation.SetLanguage("fr");
        Assert.Equal("Fermer", close.Word);
    }

    [Fact]
    public void VoicePressesButtonsInSpiteOfTheLockButNotDeadOnes()
    {
        var button = Add("Next");
        App.RunFrame();
        using (UIInput.LockPresses())
        {
            // An ordinary click is held back by the lock, while the voice press below gets
            // through.
            button.Object.Get<MVButton>().Clicked(forceAlways: false);
            Assert.Empty(_pressed);
            UIInput.ButtonInfos[0].Press();
        }
        button.IsInteractable = false;
        UIInput.ButtonInfos[0].Press();
        Assert.Equal(["Next"], _pressed);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AHandPressesWhatItTouchesOnce(bool inHardPause)
    {
        AppSettings.Features.VR = true;
        PauseControl.SetHard(inHardPause);
        var hand = new SceneObject("Collider", new SceneObject("hand_l")) { Tag = "Hand" };
        hand.Add(new BoxCollider { Size = new Vector3(5) });
        hand.Add(new RigidBody { IsKinematic = true });
        // The hand waits in front of the button, at a depth of -100, so that the move to 0 is a
        // touch from the front.
        hand.Transform.Position = new Vector3(0, 0, -100);
        Add("Next");
        App.Run(0.4);
        hand.Transform.Position = Vector3.Zero;
        App.Run(1);
        Assert.Equal(["Next"], _pressed);

        // It comes out at the back, and returns through the button.
        foreach (float depth in new[] { 20, 0, -100 })
        {
            hand.Transform.Position = new Vector3(0, 0, depth);
            App.Run(0.5);
        }
        // Going on to 20, back to 0 and out to -100 adds no press. Only the next approach from the
        // front gives the second.
        Assert.Equal(["Next"], _pressed);
        hand.Transform.Position = Vector3.Zero;
        App.Run(0.5);
        Assert.Equal(["Next", "Next"], _pressed);
    }

    [Fact]
    public void OnABentPanelAButtonIsTouchedWhereItIsSeen()
    {
        AppSettings.Features.VR = true;
        (_popups.Screen.IsInRoom, _popups.Screen.Bend) = (true, 100);
        var hand = new SceneObject("Collider", new SceneObject("hand_r")) { Tag = "Hand" };
        hand.Add(new BoxCollider { Size = new Vector3(5) });
        hand.Add(new RigidBody { IsKinematic = true });
        hand.Transform.Position = new Vector3(0, 0, -1000);
        // Pinned to the right edge and 100 wide, so its centre lies 50 inside the edge, where the
        // bend moves it furthest from the flat place.
        Add("Next").Sized(100, 40).Pin(Anchor.Right);
        App.Run(0.4);
        hand.Transform.Position = new Vector3(_popups.Screen.Box.Size.X / 2 - 50, 0, 0); // Where it would be on a flat one.
        App.Run(0.5);
        Assert.Empty(_pressed);
        // FindPlace counts from the corner, unlike the flat position above, which counts from the
        // middle. On a screen of 1000 by 600 the centre is at (950, 300) here and at 450 there.
        hand.Transform.Position = _popups.Screen.FindPlace(_popups.Screen.Box.Size * new Vector2(1, 0.5f) - new Vector2(50, 0)).Position;
        App.Run(0.5);
        Assert.Equal(["Next"], _pressed);
    }

    private Button Add(string label) => _popups.Screen.AddButton(label, () => _pressed.Add(label));
}
