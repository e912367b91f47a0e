/*
 * Renders people and their outfits offscreen and saves them as WebP files with a transparent
 * background. For each person, Portray puts a new Sitter into the world, then goes through the
 * pictures: it tells the sitter what to show and calls Take. Take runs a frame, draws the scene
 * through a camera of its own, shrinks the result and writes it. Figure pictures share one framing
 * and pose, so they can be stacked as layers.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.People;
using SkiaSharp;

namespace Mirevo.Portraits;

/// <summary>Takes the pictures of people and clothes that menus show, without any background.</summary>
internal sealed class Studio : IDisposable
{
    /// <summary>Pictures are drawn larger and made smaller, for smooth edges.</summary>
    private const int Oversize = 2;
    private const int Quality = 88;
    private const float Distance = 4;

    private readonly ManualTime _time = new();
    private readonly Host _host;

    /// <summary>
    /// The window can be tiny, as pictures are drawn into textures of their own size.
    /// </summary>
    public Studio() => _host = new Host(new WindowOptions { Offscreen = true, Width = 16, Height = 16 }, _time);

    public void Portray(AvatarInfo person, IReadOnlyList<OutfitEntry> outfits)
    {
        Sitter sitter = null!;
        // The sitter is made in the template's callback, so it must not be used before the scene
        // is there; the frame run next comes first for that reason.
        _host.World.Scenes.Replace(new SceneTemplate(person.ID, _ => sitter = new Sitter(person, outfits)));
        RunFrame();
        Directory.CreateDirectory(Path.GetDirectoryName(person.CloseupImage)!);
        sitter.ShowPerson();
        sitter.SetMood(Emotions.Neutral); // Without any, faces look stern.
        Take(Framing.Face(sitter), person.CloseupImage);
        sitter.SetMood(Emotions.Happy);
        Take(Framing.Face(sitter), person.CloseupImageSmile);
        TakeBody(sitter, person.UiBodyImage, person.UiHeadImage);
        // Bodies and heads are taken a second time if some outfit has a hat and the person has
        // paths for both pictures.
        if (outfits.Any(static outfit => outfit.HeadwearProfileID != "")
            && person is { UiBodyWearHatImage: { } body, UiHeadWearHatImage: { } head })
        {
            // Not taken back: the sitter keeps it for the outfit pictures below, and the next
            // person gets a new sitter.
            sitter.HasRoomForHat = true;
            TakeBody(sitter, body, head);
        }
        foreach (var outfit in outfits)
        {
            sitter.ShowClothes(outfit);
            Take(Framing.Clothes(sitter), person.OutfitImage(outfit.ID));
            sitter.ShowWorn(outfit);
            Take(Framing.Figure, person.WornImage(outfit.ID));
            if (outfit.HeadwearProfileID == "")
                continue;
            sitter.ShowHat(outfit);
            Take(Framing.Figure, person.HeadwearImage(outfit.ID));
        }
    }

    public void Dispose() => _host.Dispose();

    private void TakeBody(Sitter sitter, string body, string head)
    {
        sitter.ShowSkin();
        Take(Framing.Figure, body);
        sitter.ShowHead();
        Take(Framing.Figure, head);
    }

    private void RunFrame()
    {
        // The clock is set by hand, so frames do not depend on how long drawing takes.
        _time.Advance(1);
        _host.RunFrame();
    }

    private void Take(Framing framing, string path)
    {
        RunFrame(); // Faces and bones follow what was set.
        using var target = new RenderTexture(framing.Width * Oversize, framing.Height * Oversize);
        var eye = new SceneObject("Camera");
        // Stands 4 m in front of the person and is turned round to face them.
        eye.Transform.Place(new Vector3(0, framing.Middle, Distance), Angles.FromEuler(0, 180, 0));
        var camera = eye.Add<Camera>();
        // Drawn by the explicit call below, not as one of the scene's active cameras.
        camera.Enabled = false;
        (camera.Target, camera.Background) = (target, Vector4.Zero);
        // The angle at which the wanted height fills the picture at this distance: for 2.06 m it
        // is 2 * atan(1.03 / 4), about 29 degrees.
        camera.FieldOfView = 2 * MathF.Atan(framing.Metres / 2 / Distance) * Angles.ToDegrees;
        _host.Renderer.Draw(camera);
        // Otherwise each picture would leave a camera in the scene.
        eye.Destroy();
        using var drawn = target.Read();
        using var picture = drawn.Resize(new SKSizeI(framing.Width, framing.Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Webp, Quality);
    }
}
