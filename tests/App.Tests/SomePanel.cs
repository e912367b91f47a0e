using Mirevo.Engine;

namespace Mirevo.App.Tests;

/// <summary>Something lies over the experience, which waits meanwhile.</summary>
internal static class SomePanel
{
    private const string Name = "Some panel";

    public static void Open() => new SceneObject(Name).Add<PauseHold>();

    public static void Close() => World.Current.Scenes.FindObject(Name)!.DestroyNow();
}
