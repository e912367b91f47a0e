/*
 * Lets learners with a headset touch the letters of a localised word in order; without one, their
 * avatar just raises a hand. VRTimeline creates the shuffled letters hidden, lets them appear one
 * by one, then goes through the word. For each letter Highlight arms the matching balls, whose
 * callback sets _letterTouched, and the timeline waits for that flag. PostTimelineCR removes the
 * letters.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Physics;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Profiles;
using Mirevo.Voice.Sounds;

namespace Mirevo.StartUp.Headset;

/// <summary>
/// Floating letters, which learners with a headset touch in the order of a word: so they get to know their hands. Others see
/// their body raise one.
/// </summary>
public sealed class LetterPressingSequence : RoomSequence
{
    private const string Font = "rooms/props/letters.glb";

    /// <summary>Size of a letter; at 1 it is five centimetres high.</summary>
    private const float Scale = 1.4f;

    /// <summary>Metres from the eyes: two bows, one above the other, that an arm reaches from a chair.</summary>
    private static readonly Vector3[] _anchors =
    [
        new(-0.17f, 0.06f, 0.5f), new(0, 0.08f, 0.52f), new(0.17f, 0.06f, 0.5f),
        new(-0.25f, -0.1f, 0.46f), new(-0.085f, -0.09f, 0.5f), new(0.085f, -0.09f, 0.5f), new(0.25f, -0.1f, 0.46f),
    ];

    private readonly Material _highlightMaterial = MakeMaterial(new Vector4(0.49f, 0.83f, 0.89f, 1), glow: 0.5f);
    private readonly Material _normalMaterial = MakeMaterial(new Vector4(0.85f, 0.87f, 0.88f, 1), glow: 0);
    /// <summary>
    /// Set by CreateLetters, so it stays null without a headset; PostTimelineCR allows for that,
    /// whereas Balls needs it set.
    /// </summary>
    private SceneObject? _ballsHolder;
    private bool _letterTouched;

    private IEnumerable<TouchBall> Balls => _ballsHolder!.FindAllInChildren<TouchBall>();

    public override bool ShouldSkip() => UserProfileManager.Instance?.SkipAvatarSetup == true;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.SoftPauseAllowed = false;
        return AppSettings.Features.VR ? VRTimeline() : NonVRTimeline();
    }

    protected override IEnumerator PostTimelineCR()
    {
        _ballsHolder?.Destroy();
        return base.PostTimelineCR();
    }

    private static IEnumerator NonVRTimeline()
    {
        yield return YieldUtil.WaitForSecondsPausable(2);
        AvatarManager.Instance?.UserAvatar?.Animate("raisehand");
        yield return YieldUtil.WaitForSecondsPausable(5);
    }

    private IEnumerator VRTimeline()
    {
        string word = Localisation.GetText("HELLO");
        // The letters hang in random order, while the loop below follows the word itself.
        CreateLetters(TextUtils.Shuffle(word));
        // AddLetter leaves the balls inactive, so the search has to include those.
        foreach (var ball in _ballsHolder!.FindAllInChildren<TouchBall>(inactive: true))
        {
            ball.Appear();
            AudioController.Instance?.Play("appear2", ball.Object);
            yield return Wait.Seconds(0.3f);
        }
        OfferToSkip();
        int touched = 0;
        // A letter may have no ball, because the font lacks it or the places ran out; waiting for
        // it would never end, so it is passed over.
        foreach (char letter in word.Where(letter => Balls.Any(ball => ball.Object.Name[0] == letter)))
        {
            Highlight(letter);
            // Cleared before touches are allowed, so that the previous letter's touch does not
            // count for this one and a new touch is not wiped out.
            _letterTouched = false;
            TouchBall.AllowTouches = true;
            yield return Wait.Until(() => _letterTouched);
            // The pitch climbs with each letter: touched is 0, 1, 2, which gives the steps 1, 3,
            // 5.
            AudioController.Instance?.Create(UISounds.Reveal)?.SetPitch(AudioController.ScaleToPitchRelative((2 * touched++) + 1)).Play();
            TouchBall.AllowTouches = false;
            yield return Wait.Seconds(0.5f);
        }
        AudioController.Instance?.PlayUI(UISounds.AchievementMinor);
    }

    private void CreateLetters(string text)
    {
        _ballsHolder = AddToRoom("Letters");
        var font = ModelFile.Load(ContentFolder.PathOf(Font)).Nodes;
        // There are seven places, so further letters of the shuffled text get no ball.
        for (int i = 0; i < Math.Min(text.Length, _anchors.Length); i++)
        {
            // The font's nodes are matched by the first character of their name, case included.
            // Where none fits, the place stays empty.
            if (font.FirstOrDefault(node => node.Name[0] == text[i])?.Mesh is not { } mesh)
                continue;
            var anchor = new SceneObject($"Anchor {i}", _ballsHolder);
            anchor.Transform.LocalPosition = _anchors[i];
            // The anchor is turned relative to the holder, from which the places are measured, and
            // the letter below it takes over that rotation.
            anchor.Transform.LookAt(_ballsHolder.Transform.Position);
            AddLetter(anchor, text[i], mesh);
        }
    }

    private void AddLetter(SceneObject anchor, char letter, Mesh mesh)
    {
        var ball = new SceneObject($"{letter}", anchor);
        ball.Transform.LocalScale = new Vector3(Scale);
        ball.Add(new MeshRenderer { Mesh = mesh, Materials = [_normalMaterial] });
        ball.Add(new HullCollider { Mesh = mesh });
        // Without gravity the letter floats, and the spring below draws it back to its anchor
        // after a push.
        ball.Add(new RigidBody { HasGravity = false, KeepsRotation = true, Damping = 0.3f });
        ball.Add(new Spring { Anchor = anchor, Stiffness = 80, Damper = 1.5f });
        ball.Add<TouchBall>();
        // Hidden until VRTimeline calls Appear on it.
        ball.ActiveSelf = false;
    }

    private void Highlight(char letter)
    {
        foreach (var ball in Balls)
        {
            // A letter that occurs twice in the word has two balls. Both light up the first time,
            // and either will do; the second time the one already touched is left out.
            bool isNext = ball.Object.Name[0] == letter && !ball.HasBeenTouched;
            ball.ActivateOnTouch = isNext;
            // Runs for the other balls too, which takes the callback and the highlight away from
            // the previous letter.
            ball.OnHandTouch = isNext ? () => _letterTouched = true : null;
            ball.Object.Get<MeshRenderer>().Materials = [isNext ? _highlightMaterial : _normalMaterial];
        }
    }

    private static Material MakeMaterial(Vector4 colour, float glow)
    {
        var material = new Material(Shader.Lit) { Colour = colour };
        // The glow scales the colour that the letter gives off; at 0 that is black, so normal
        // letters show just the light that falls on them.
        material.SetColour("Emission", colour * glow);
        return material;
    }
}
