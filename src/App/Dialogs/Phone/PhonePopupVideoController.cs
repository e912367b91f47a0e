using System.Collections;
using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Directions;
using Mirevo.SceneStaging.Gaze;
using Mirevo.Sessions.Scripts;
using Mirevo.UI;
using SkiaSharp;

namespace Mirevo.Dialogs.Phone;

/// <summary>
/// A video call. Whoever calls is somewhere in the room where the learner does not see them, and a camera of their own films
/// them for as long as the call lasts.
/// </summary>
public sealed class PhonePopupVideoController : BoxComponent
{
    private const float Face = 32;
    private const float LargeFace = 96;

    /// <summary>Seconds for the picture to come, and to go.</summary>
    private const float Change = 1;

    /// <summary>Metres that the camera sees: behind whoever calls there is only light.</summary>
    private const float Depth = 1.6f;
    private const float FieldOfView = 36;

    /// <summary>What scripts call the camera, for people to look at.</summary>
    private const string GazeTarget = "VideoCamera";

    private static readonly Vector4 _light = new(0.8f, 0.82f, 0.78f, 1);

    private readonly Dictionary<AudioSource, float> _voices = [];
    private Row _head = null!;
    private Background _screen = null!;
    private Portrait _portrait = null!;
    private TextureView _view = null!;
    private Camera? _camera;
    private IDisposable? _stillness;
    private bool? _hadControls;

    public bool ShowProgressionControls { get; set; }

    /// <summary>Where the call is filmed from: a place for cameras, or a script target.</summary>
    public string CameraPlace { get; set; } = "";

    private static CaptionsTarget? Captions => ScriptTarget.Find(CaptionsTarget.DEFAULT_CAPTIONS_ID, warnIfMissing: false) as CaptionsTarget;

    public IEnumerator StartVideo(Script script, ScriptSection section)
    {
        var speech = AnimationManager.Instance!;
        ShowCaller(section.Parts[0].Character);
        _hadControls = speech.EnableProgressionControls;
        speech.EnableProgressionControls = ShowProgressionControls;
        _stillness = LookLock.Of(World).Hold(); // Whoever calls is not to be found in the room.
        _camera = AddCamera();
        Direct(script);
        foreach (string character in section.Parts.Select(static part => part.Character).Distinct())
            HearFromPhone(AvatarManager.Instance?.GetAvatar(character, errorOnNotFound: false));
        Captions?.MakeRoomBeside(Metrics.MarginX + PhoneUI.Width);
        yield return Wait.Seconds(Change);
        yield return Fade(0, 1);
        yield return speech.PlaySection(section);
        yield return Fade(1, 0);
        GiveBack();
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Small;
        this.Fill();
        _head = this.AddRow(Space.Tiny);
        _screen = this.AddChild<Background>("Screen").Grow();
        _screen.Surface = Surface.Inset;
        _portrait = _screen.AddPortrait(LargeFace).Pin(Anchor.Centre);
        _view = _screen.AddChild<TextureView>().Fill();
        _screen.AddChild<RoundFrame>().Fill();
        _view.Object.Get<Group>().Opacity = 0;
    }

    /// <summary>Also after a call that the learner has skipped.</summary>
    protected override void OnDestroy() => GiveBack();

    private void ShowCaller(string name)
    {
        string? face = MessageFlow.FindImage(name);
        _portrait.Show(face);
        _head.AddPortrait(Face, face);
        _head.AddText(name, TypeStyle.Heading);
    }

    private Camera AddCamera()
    {
        var place = CameraLocationsManager.GetCameraLocationsForCurrentScene().FindLast(place => place.Object.Name == CameraPlace)?.Transform
            ?? ScriptTarget.Find(CameraPlace)?.Transform;
        var item = new SceneObject("Video camera", World.Scenes.Active);
        item.Add(new MVGazeTarget { ID = GazeTarget });
        if (place is not null)
            item.Transform.Place(place.Position, place.Rotation);
        var size = _screen.Box.Size * (Box.Canvas?.Density ?? 1);
        _view.Texture = new RenderTexture((int)size.X, (int)size.Y);
        return item.Add(new Camera
        {
            Target = (RenderTexture)_view.Texture,
            Order = -1, // Before the camera whose picture shows it.
            Far = Depth,
            Background = _light,
            FieldOfView = FieldOfView,
        });
    }

    private void Direct(Script script)
    {
        foreach (var direction in script.StartAvatarDirection)
        {
            if (AvatarManager.Instance?.GetAvatar(direction.Subject) is not { } person)
                continue;
            AvatarDirection.Play(person, direction, audioLength: 0, skipAnimations: false);
            if (direction.Animation.Length == 0)
            {
                person.Animate(AvatarAnimation.Wait);
                person.LookAt(_camera!.Transform);
            }
            HearFromPhone(person);
        }
    }

    /// <summary>Not from where the person is.</summary>
    private void HearFromPhone(Avatar? person)
    {
        if (person?.VoiceSource is not { } voice || !_voices.TryAdd(voice, voice.SpatialBlend))
            return;
        voice.SpatialBlend = 0;
    }

    private Tween<float> Fade(float from, float to) =>
        Tween.Float(from, to, Change, opacity => _view.Object.Get<Group>().Opacity = opacity).For(this);

    /// <summary>Everything is as it was before the call.</summary>
    private void GiveBack()
    {
        if (_camera is null)
            return;
        if (_camera.Exists())
            _camera.Object.Destroy();
        _view.Texture = null;
        _camera = null;
        _stillness?.Dispose();
        foreach (var (voice, blend) in _voices)
            voice.SpatialBlend = blend;
        _voices.Clear();
        if (_hadControls is { } had && AnimationManager.IsInstantiated)
            AnimationManager.Instance!.EnableProgressionControls = had;
        Captions?.ResetPositionToOriginal();
    }

    /// <summary>No mask cuts a texture, so the phone itself rounds the corners of the call.</summary>
    private sealed class RoundFrame : Graphic
    {
        public override void Paint(SKCanvas canvas, SKRect bounds)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = Palette.PanelSolid };
            using var corners = new SKRoundRect(bounds, Radius.Card);
            using var edge = new SKRoundRect(bounds);
            canvas.DrawRoundRectDifference(edge, corners, paint);
        }
    }
}
