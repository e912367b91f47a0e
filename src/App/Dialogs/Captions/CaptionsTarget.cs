using Mirevo.Engine;
using Mirevo.SceneStaging.Rig;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Dialogs.Captions;

/// <summary>
/// Shows what is being said: on the lower part of the screen, or with a headset beside whoever speaks. Callers ask
/// <see cref="AppSettings.CaptionsEnabled"/> first.
/// </summary>
public sealed partial class CaptionsTarget : ScriptTarget, IPausable
{
    public const string DEFAULT_CAPTIONS_ID = "CaptionsUI";

    /// <summary>Reference pixels that answers and controls need below it.</summary>
    public const float DistanceFromBottom = 139;

    private const int AboveSteps = 10;

    private CaptionBox _panel = null!;
    private Vector2? _place;
    private bool _beingUsed;
    private bool _suppressAutoShow;

    /// <summary>Where it stands on the screen, from the middle of the lower edge; null for the usual place.</summary>
    public Vector2? OwnPlace { get; init; }

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    /// <param name="positionBetween">Where the speaker is, or <see cref="GetGeneralCaptionTargetPosition"/>.</param>
    /// <param name="isGeneric">Nobody speaks, so it stays in front of the learner.</param>
    /// <param name="avatarName">Empty for none.</param>
    public void DisplayCaptions(string textToDisplay, Vector3 positionBetween, bool isGeneric, string avatarName)
    {
        if (string.IsNullOrEmpty(textToDisplay))
        {
            Log.Warning("Captions", "DisplayCaptions called with null or empty text. Ignoring.");
            return;
        }
        if (AppSettings.Features.VR)
            _panel.Show("", GetTextToDisplay(textToDisplay, avatarName));
        else
            _panel.Show(IsPrefixed(textToDisplay) ? avatarName : "", textToDisplay);
        ShowCaptions();
        Place(positionBetween, isGeneric);
    }

    /// <summary>Something that the learner said.</summary>
    /// <param name="positionBetween">Where they, or their body, were.</param>
    public void DisplayOwn(string textToDisplay, Vector3 positionBetween)
    {
        _panel.ShowOwn(textToDisplay);
        ShowCaptions();
        Place(positionBetween, isGeneric: false);
    }

    /// <summary>The text with the speaker's name in brackets before it, if the learner wants that.</summary>
    public static string GetTextToDisplay(string textToDisplay, string avatarName) =>
        avatarName.Length > 0 && IsPrefixed(textToDisplay) ? $"[{avatarName}] {textToDisplay}" : textToDisplay;

    public void HideCaptions()
    {
        _beingUsed = false;
        Show(false);
    }

    public void ShowCaptions()
    {
        _beingUsed = true;
        Show(true);
    }

    /// <summary>Until <see cref="ShowIfBeingUsed"/>, whatever panels close meanwhile.</summary>
    public void TemporarilyHide()
    {
        _suppressAutoShow = true;
        Show(false);
    }

    public void ShowIfBeingUsed()
    {
        _suppressAutoShow = false;
        Show(_beingUsed);
    }

    /// <summary>Makes room for something else on the screen.</summary>
    /// <param name="newAnchoredPosition">From the middle of the lower edge, in reference pixels.</param>
    public void Adjust2DPosition(Vector2 newAnchoredPosition)
    {
        _place = newAnchoredPosition;
        PlaceOnScreen();
    }

    /// <summary>Centres captions in what a panel at the side leaves free. With a headset nothing is in their way.</summary>
    /// <param name="end">Reference pixels from that side to the end of the panel.</param>
    public void MakeRoomBeside(float end)
    {
        if (AppSettings.Features.VR)
            return;
        float free = Metrics.ScreenWidth - Metrics.MarginX - end - Metrics.Gutter;
        _panel.Widest = free;
        Adjust2DPosition(new Vector2((Metrics.ScreenWidth - free) / 2 - Metrics.MarginX, Metrics.MarginY));
    }

    public void ResetPositionToOriginal()
    {
        _place = null;
        _panel.Widest = null;
        PlaceOnScreen();
    }

    /// <inheritdoc/>
    public void OnSoftPauseStateChange(bool state)
    {
        if (_beingUsed && (state || !_suppressAutoShow))
            Show(!state);
    }

    protected override void OnCreate()
    {
        var canvas = Object.GetOrAdd<Canvas>();
        canvas.Order = AboveSteps;
        var group = canvas.AddChild<Group>().Fill();
        group.LetsPressesThrough = true;
        _panel = group.AddChild<CaptionBox>();
        if (AppSettings.Features.VR)
            StandInRoom(canvas);
        Show(false);
    }

    protected override void OnStart() => StepSequencer.Instance?.OnGraphCountChange += HideCaptions;

    protected override void OnDestroy()
    {
        StepSequencer.Instance?.OnGraphCountChange -= HideCaptions;
        base.OnDestroy();
    }

    /// <summary>Sounds such as "[laughs]" say by themselves whose they are.</summary>
    private static bool IsPrefixed(string text) =>
        Keys.CaptionsPrefix.Value && !(text.Length >= 2 && text[0] == '[' && text[^1] == ']');

    private void Show(bool state) => _panel.Object.ActiveSelf = state;

    /// <summary>Somebody may speak while the learner shall read or press something.</summary>
    private float FindRoomBelowDialog()
    {
        if (PopupLayers.Of(World).Front is not DialogUI { Stage: not null, Box: { Canvas: { IsInRoom: false } canvas } box })
            return float.MaxValue;
        return box.FromCanvas(new Vector2(0, canvas.Box.Size.Y)).Y - box.Size.Y - Space.Small;
    }

    /// <summary>Large captions use the room below, so that faces stay free.</summary>
    private void PlaceOnScreen()
    {
        float highest = Math.Min(Metrics.ScreenHeight / 2, FindRoomBelowDialog()) - _panel.Box.Size.Y;
        var place = _place ?? OwnPlace ?? new Vector2(0, Math.Clamp(highest, Space.Normal, DistanceFromBottom));
        _panel.Pin(Anchor.Bottom, place.X, place.Y);
    }
}
