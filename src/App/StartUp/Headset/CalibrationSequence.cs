/*
 * Takes a learner's measures from the positions of eyes and hands and saves them in the profile.
 * TimelineCR shows instructions and tapes, then calls Measure each frame until a trigger is pulled
 * in a valid pose, whereupon Accept saves and ends the loop. Meanwhile Update moves the arm tapes
 * and refreshes the numbers on display. The two share _measures and _calibrationComplete; the
 * latter keeps Update idle before the dialog is up and after the measures are accepted.
 */
using System.Collections;
using System.Globalization;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Profiles;
using Mirevo.UI;

namespace Mirevo.StartUp.Headset;

/// <summary>
/// Measures shoulders, arms and height from one pose, which learners hold while they pull a trigger. Their body is made as
/// large as they are the next time it is loaded.
/// </summary>
public sealed class CalibrationSequence : RoomSequence
{
    private const float FadeSeconds = 0.3f;

    /// <summary>Metres from the eyes down to the shoulders, as the tapes show them.</summary>
    private const float EyeShoulderDistance = 0.3f;

    /// <summary>Metres from the eyes down to hands that are about to be measured.</summary>
    private const float LabelledBelowEyes = 0.2f;

    private static readonly HandType[] _hands = [HandType.Left, HandType.Right];

    /// <summary>
    /// Begins as true so that Update leaves tapes and texts alone until TimelineCR has created
    /// them.
    /// </summary>
    private bool _calibrationComplete = true;
    private BodyMeasures _measures;
    private MeasuringTape _shoulderMeasure = null!;
    private MeasuringTape _armLeftMeasure = null!;
    private MeasuringTape _armRightMeasure = null!;
    private Text _measureText = null!;
    private Group _ready = null!;

    /// <summary>
    /// Factor from the arm span, which is the hands' distance plus twice the reach, to the height
    /// of the eyes: with 0.4 and 0.6 metres the span is 1.6, and 1.1 makes it 1.76.
    /// CalibrationTemplate sets its own value instead.
    /// </summary>
    public float HeightScaleFudge { get; init; } = 1.1f;

    /// <summary>
    /// Factor from the hands' distance to the shoulders' width: hands 0.4 metres apart give 0.38.
    /// </summary>
    public float ShoulderScaleFudge { get; init; } = 0.95f;

    /// <summary>Logs why a pose does not count.</summary>
    public bool DebugEnabled { get; init; }

    /// <summary>Nobody could finish it without a headset, or without moving their hands.</summary>
    public override bool ShouldSkip() => !AppSettings.Features.VR || !Keys.HandMovement.Value;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        var instructions = AddInstructions();
        AddTapes();
        yield return instructions.ShowCR();
        _calibrationComplete = false;
        OfferToSkip();
        bool isReady = false;
        while (!_calibrationComplete)
        {
            // Measured before the trigger is read, so that Accept saves the pose of this very
            // frame.
            bool isValid = Measure();
            // Only a change starts a fade; otherwise each frame would begin a new one.
            if (isValid != isReady)
                Tween.Float(_ready.Opacity, isValid ? 1 : 0, FadeSeconds, value => _ready.Opacity = value).For(_ready);
            isReady = isValid;
            // A pull of either trigger counts just while the pose is valid; in a bad pose it is
            // ignored and the loop goes on.
            if (isReady && Array.Exists(_hands, static hand => MVInput.Current?.GetDown(ButtonType.Trigger, hand) == true))
                Accept();
            yield return null;
        }
        foreach (var tape in new[] { _shoulderMeasure, _armLeftMeasure, _armRightMeasure })
            tape.Object.ActiveSelf = false;
        yield return instructions.HideCR();
        yield return Wait.Seconds(2);
    }

    protected override void Update()
    {
        if (_calibrationComplete)
            return;
        // The shoulder tape runs from hand to hand, and the pose holds the hands as far apart as
        // the shoulders, so half its length is how far each shoulder lies from the middle.
        float half = _shoulderMeasure.Length / 2;
        ShowArm(_armLeftMeasure, Rig.LeftHandTarget, -half);
        ShowArm(_armRightMeasure, Rig.RightHandTarget, half);
        LabelTapes();
        float arms = (_armLeftMeasure.Length + _armRightMeasure.Length) / 2;
        // Metres become whole centimetres by cutting off the rest, so 0.387 shows as 38. The
        // shoulder value includes ShoulderScaleFudge and can thus be smaller than the tape's own
        // label; in a rejected pose it is the average from BodyMeasures.
        _measureText.Value = string.Format(
            CultureInfo.CurrentCulture, Localisation.GetText("MEASURE_TEXT"), (int)(_measures.ShoulderDistance * 100), (int)(arms * 100));
    }

    /// <summary>While the arms hang, the lengths would lie over the instructions.</summary>
    private void LabelTapes()
    {
        // The lower hand decides, so both have to be raised: with the eyes at 1.6 metres, labels
        // appear once both hands are above 1.4.
        float hands = Math.Min(Rig.LeftHandTarget.Transform.Position.Y, Rig.RightHandTarget.Transform.Position.Y);
        string format = hands > Rig.EyeTransform.Position.Y - LabelledBelowEyes ? Localisation.GetText("dialog/calibration/length") : "";
        (_shoulderMeasure.TextFormat, _armLeftMeasure.TextFormat, _armRightMeasure.TextFormat) = (format, format, format);
    }

    private static void ShowArm(MeasuringTape tape, SceneObject hand, float aside)
    {
        // Sideways follows the head's rotation, but the drop is along the room's vertical, so a
        // tilted head does not swing the shoulders forwards or back.
        var shoulder = Rig.EyeTransform.ToWorldPoint(new Vector3(aside, 0, 0)) - (Vector3.UnitY * EyeShoulderDistance);
        tape.SetPoints(hand.Transform.Position, shoulder);
    }

    private DialogUI AddInstructions()
    {
        var dialog = this.AddDialog<DialogUI>("Calibration");
        dialog.AddTexts();
        dialog.PopulateWithLocalisationIDs("dialog/calibration/header", "dialog/calibration/text", null);
        var row = dialog.AddRow(Space.Normal);
        _measureText = row.AddText("", TypeStyle.Label);
        _ready = row.AddText(Localisation.GetText("dialog/calibration/ready"), TypeStyle.Label, Palette.Accent).Object.Add<Group>();
        _ready.Opacity = 0; // It would ask for what does not count yet.
        return dialog;
    }

    private void AddTapes()
    {
        _shoulderMeasure = AddTape("Shoulders", (0.15f, 0.67f));
        // Given transforms, this tape follows the hands by itself; the arm tapes get fixed points,
        // which ShowArm renews every frame.
        _shoulderMeasure.SetPoints(Rig.LeftHandTarget.Transform, Rig.RightHandTarget.Transform);
        _armLeftMeasure = AddTape("Left arm", (0.2f, 1.2f));
        _armRightMeasure = AddTape("Right arm", (0.2f, 1.2f));
    }

    private MeasuringTape AddTape(string name, (float Min, float Max) seen) => AddToRoom(name).Add(
        new MeasuringTape { MinmaxDistance = seen, TextFormat = "" });

    private bool Measure()
    {
        // Kept to log a verdict only when it differs from the one before.
        var before = _measures.Problem;
        _measures = BodyMeasures.Of(
            Rig.EyeTransform.Position, Rig.LeftHandTarget.Transform.Position, Rig.RightHandTarget.Transform.Position,
            HeightScaleFudge, ShoulderScaleFudge);
        if (DebugEnabled && _measures.Problem != before)
            MVLogger.Info("Calibration", _measures.Problem ?? $"A good pose, to make height = {_measures.Height}");
        return _measures.Problem is null;
    }

    private void Accept()
    {
        // To be called only after Measure has returned true: a rejected pose leaves average values
        // in _measures, which would be saved as the learner's own.
        var profiles = UserProfileManager.Instance!;
        var profile = profiles.UserProfile;
        (profile.StandingEyeHeight, profile.ShoulderWidth) = (_measures.Height, _measures.ShoulderDistance);
        // The height of the eyes right now, unlike the standing height, which is worked out from
        // the arms.
        profile.SittingHeight = Rig.EyeTransform.Position.Y;
        MVLogger.Log($"User height calculated at {profile.StandingEyeHeight} and shoulderWidth at {profile.ShoulderWidth}");
        profiles.Save(syncToServer: true);
        _calibrationComplete = true;
    }
}
