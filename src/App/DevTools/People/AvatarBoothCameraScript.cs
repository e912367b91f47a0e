using Mirevo.Core.Screenshots;

namespace Mirevo.DevTools.People;

/// <summary>Takes a picture of each of several people, alone.</summary>
public sealed class AvatarBoothCameraScript : Component
{
    public required SimpleCameraScreenshot ScreenshotCamera { get; init; }

    /// <summary>Has a child for each; null for this object itself.</summary>
    public SceneObject? AvatarsParent { get; init; }

    /// <summary>The folder for the pictures, which are named like the people.</summary>
    public required string Path { get; init; }

    public void PhotoAllAvatars()
    {
        var people = (AvatarsParent ?? Object).Children;
        foreach (var person in people)
        {
            foreach (var other in people)
                other.ActiveSelf = other == person;
            ScreenshotCamera.SnapshotTo(System.IO.Path.Combine(Path, $"{person.Name}.png"));
        }
    }
}
