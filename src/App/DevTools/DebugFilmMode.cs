using System.Collections;
using Mirevo.Core.Screenshots;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;

namespace Mirevo.DevTools;

/// <summary>Takes clean pictures with a camera of its own, which begins where the learner looks from.</summary>
public sealed class DebugFilmMode : Component
{
    private const float FieldOfView = 60;

    private Vector3 _originalPosition;
    private SecondScreen? _secondScreen;
    private RenderTexture? _picture;

    /// <summary>Hidden while a picture is taken.</summary>
    public required SceneObject OverlayCanvas { get; init; }

    /// <summary>Everything that steps show.</summary>
    public required SceneObject SequencerObj { get; init; }

    public required SimpleCameraScreenshot FilmCamera { get; init; }

    /// <summary>The user's own folder for pictures, or that of the application if they have none.</summary>
    public string Folder { get; init; } = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures) is { Length: > 0 } pictures
        ? pictures
        : World.Current.Services.Get<ApplicationFolders>().PersistentData;

    public bool MenusShowing { get; private set; } = true;

    private Camera Camera => FilmCamera.CaptureCamera!;

    /// <summary>Looks where the learner looks, but level.</summary>
    public void ResetPosition()
    {
        Camera.Transform.Position = _originalPosition;
        if (Camera.Main is not { } eyes)
            return;
        Camera.Transform.EulerAngles = eyes.Transform.EulerAngles with { Z = 0 };
        Camera.LayerMask = eyes.LayerMask; // It stands in the learner's head.
    }

    public void ResetZoom() => Camera.FieldOfView = FieldOfView;

    public void TakeScreenshot()
    {
        // What is switched off stops for good.
        var size = OverlayCanvas.Transform.LocalScale;
        OverlayCanvas.Transform.LocalScale = Vector3.Zero;
        FilmCamera.SnapshotTo(Path.Combine(Folder, $"Mirevo Screenshot {World.Clock.UtcNow.ToFileTimeUtc()}.png"));
        OverlayCanvas.Transform.LocalScale = size;
    }

    public void ToggleMenus()
    {
        MenusShowing = !MenusShowing;
        SequencerObj.Transform.LocalScale = MenusShowing ? Vector3.One : Vector3.Zero;
    }

    protected override void OnStart()
    {
        _originalPosition = Camera.Main?.Transform.Position ?? Transform.Position;
        ResetPosition();
        ResetZoom();
        _secondScreen = World.Services.Find<Renderer>()?.OpenSecondScreen();
        if (_secondScreen is null)
            return;
        _picture = new RenderTexture(_secondScreen.Size.Width, _secondScreen.Size.Height);
        StartRoutine(ShowCR(_secondScreen, _picture, World.Services.Get<Renderer>()));
    }

    protected override void OnDestroy()
    {
        _secondScreen?.Dispose();
        _picture?.Dispose();
    }

    /// <summary>The clean picture, for whoever films the screen.</summary>
    private IEnumerator ShowCR(SecondScreen screen, RenderTexture picture, Renderer renderer)
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            Camera.Target = picture;
            renderer.Draw(Camera);
            Camera.Target = null;
            screen.Show(picture, renderer.Device);
        }
    }
}
