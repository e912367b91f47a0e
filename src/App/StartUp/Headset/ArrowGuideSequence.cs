/*
 * Leads the eyes to a target with an arrow fixed to the view, and on request to a second target
 * afterwards. TimelineCR builds the arrow and label once, then runs WaitForLookAtLoop for each
 * target; that loop turns the arrow every frame and leaves its result in _actionStatus, which
 * TimelineCR reads to go on or stop. FindArrowAngle turns a direction in eye space into one of six
 * arrow angles. A missing target or a timeout at the first one ends the sequence without praise or
 * a look back.
 */
using System.Collections;
using Mirevo.Core.Following;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Gaze;
using Mirevo.Voice.Sounds;

namespace Mirevo.StartUp.Headset;

/// <summary>Shows learners with a headset which way to look, until they see what they are to find.</summary>
public sealed class ArrowGuideSequence : RoomSequence
{
    /// <summary>Sine of the angle from which on something is above or below, and not just aside.</summary>
    private const float Threshold = 0.2f;

    private SceneObject _arrowObject = null!;
    private Icon _completeObject = null!;
    private Text _labelText = null!;
    /// <summary>
    /// The result of the latest WaitForLookAtLoop, kept in a field because a coroutine cannot
    /// return it.
    /// </summary>
    private ActionStatus _actionStatus;

    public enum ActionStatus
    {
        None,
        Failed,
        Complete,
    }

    public string Target { get; set; } = "";

    /// <summary>Seconds.</summary>
    public float Timeout { get; set; } = 20;

    public bool LookBack { get; set; }

    public string LookBackTarget { get; set; } = "";

    public string LocalisationID { get; set; } = "";

    public override bool ShouldSkip() => !AppSettings.Features.VR;

    /// <summary>Degrees clockwise from above, in steps of 45: where the arrow points for something in this direction.</summary>
    /// <param name="way">Seen from the eyes.</param>
    public static float FindArrowAngle(Vector3 way)
    {
        // X is to the right and Z ahead, so something straight ahead or straight behind, with X at
        // 0, counts as right.
        bool isRight = MathF.Atan2(way.X, way.Z) >= 0;
        // The share of Y in the length is the sine of the elevation; a target at the eyes
        // themselves has no direction and counts as level, which also avoids dividing by zero.
        float up = way.Length() > 1e-5f ? way.Y / way.Length() : 0;
        // For (-1, 1, 1) the sine is 1 / 1.73 = 0.58, above the threshold and to the left, so the
        // arrow points to 315. For (1, 0, 1) it is 0, which gives 90.
        return up switch
        {
            > Threshold => isRight ? 45 : 315,
            < -Threshold => isRight ? 135 : 225,
            _ => isRight ? 90 : -90,
        };
    }

    protected override IEnumerator TimelineCR()
    {
        ScriptTarget.Rescan();
        Build();
        yield return WaitForLookAtLoop(Target, "text");
        // After a failure there is nothing to confirm, so control goes straight to the end of
        // tracking.
        if (_actionStatus == ActionStatus.Complete)
        {
            AudioController.Instance?.PlayUI(UISounds.Positive);
            Show("complete", isFound: true);
            yield return Wait.Seconds(LookBack ? 2 : 3);
            if (LookBack)
            {
                yield return WaitForLookAtLoop(LookBackTarget, "textBack");
                yield return Wait.Seconds(1);
            }
        }
        GazeTracking.Instance?.StopTracking();
    }

    /// <summary>Ends with a status: without such a target, at once and as failed.</summary>
    private IEnumerator WaitForLookAtLoop(string lookAtTarget, string text)
    {
        // Has to be reset for the second target: the Complete left by the first would end the loop
        // before its first round.
        _actionStatus = ActionStatus.None;
        if (ScriptTarget.Find(lookAtTarget) is not { } target)
        {
            _actionStatus = ActionStatus.Failed;
            yield break;
        }
        Show(text, isFound: false);
        GazeTracking.Instance?.StartTracking();
        yield return null;
        // Each round waits a frame, so time grows by that frame's delta. The timeout is tested
        // before the gaze, so a target first seen in a frame past the limit still counts as
        // failed.
        for (float time = 0; _actionStatus == ActionStatus.None; time += World.Clock.Delta)
        {
            var eyes = Rig.CameraTransform;
            // The conjugate of the head's rotation undoes it, which turns the offset in the room
            // into one seen from the eyes, as FindArrowAngle expects.
            var way = Vector3.Transform(PlaceOf(target) - eyes.Position, Quaternion.Conjugate(eyes.Rotation));
            // The angle is clockwise, whereas a positive turn about Z goes the other way, hence
            // the minus.
            _arrowObject.Transform.LocalRotation = Angles.FromEuler(0, 0, -FindArrowAngle(way));
            if (time > Timeout)
                _actionStatus = ActionStatus.Failed;
            else if (IsSeen(target, lookAtTarget))
                _actionStatus = ActionStatus.Complete;
            yield return null;
        }
    }

    /// <summary>One looks people in the eyes, not at their feet.</summary>
    private static Vector3 PlaceOf(ScriptTarget target) =>
        (target.Object.FindInChildren<MVGazeTarget>()?.Transform ?? target.Transform).Position;

    /// <summary>
    /// Either is enough: gaze time summed under the target's id, where the match need not be exact,
    /// or a running gaze timer on some part below its object.
    /// </summary>
    private static bool IsSeen(ScriptTarget target, string id) => GazeTracking.SumGazeTimeForTargets(id, matchExactID: false) > 0
        || target.Object.FindAllInChildren<MVGazeTarget>().Exists(static part => part.GazeTimer > 0);

    private void Show(string text, bool isFound)
    {
        _labelText.Value = Localisation.GetText($"{LocalisationID}/{text}");
        _arrowObject.ActiveSelf = !isFound;
        _completeObject.Object.ActiveSelf = isFound;
    }

    private void Build()
    {
        // Arrow and text hang below one object that sticks to the camera, so their local positions
        // are offsets within the view: both 0.9 ahead, the arrow 0.14 and the text 0.3 below the
        // middle.
        var view = AddToRoom("Arrow guide");
        view.Add<StickToCamera>();
        _arrowObject = new SceneObject("Arrow", view);
        _arrowObject.Transform.LocalPosition = new Vector3(0, -0.14f, 0.9f);
        var look = new Material(Shader.Unlit) { Colour = Palette.Accent.ToVector(), DoubleSided = true };
        _arrowObject.Add(new MeshRenderer { Mesh = Arrow(), Materials = [look], CastsShadow = false });

        var canvas = new SceneObject("Text", view).Add<Canvas>();
        canvas.IsInRoom = canvas.IsOnTop = true;
        canvas.Sized(460, 120);
        (canvas.Transform.LocalPosition, canvas.Transform.LocalScale) = (new Vector3(0, -0.3f, 0.9f), new Vector3(0.0015f));
        var panel = canvas.AddPanel(Surface.Strip).Pin(Anchor.Centre);
        var row = panel.AddRow(Space.Small, Align.Centre);
        _completeObject = row.AddIcon("check");
        _labelText = row.AddText("", TypeStyle.Label);
    }

    /// <summary>Points up, eleven centimetres long.</summary>
    private static Mesh Arrow()
    {
        // Clockwise from the tip: right wing, right side of the shaft down, left side up, left
        // wing. FindArrowAngle's 0 degrees relies on the tip being up.
        Vector3[] corners = [new(0, 0.055f, 0), new(0.045f, 0.005f, 0), new(0.016f, 0.005f, 0), new(0.016f, -0.055f, 0),
            new(-0.016f, -0.055f, 0), new(-0.016f, 0.005f, 0), new(-0.045f, 0.005f, 0)];
        // The first triangle is the head; the other two split the shaft's rectangle along its
        // diagonal.
        int[] triangles = [0, 1, 6, 2, 3, 4, 2, 4, 5];
        return new Mesh
        {
            Name = "Arrow",
            Positions = corners,
            Normals = [.. corners.Select(static _ => -Vector3.UnitZ)],
            TextureCoordinates = new Vector2[corners.Length],
            Indices = triangles,
            Parts = [new MeshPart(0, triangles.Length)],
        };
    }
}
