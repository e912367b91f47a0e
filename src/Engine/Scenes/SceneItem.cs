using System.Diagnostics.CodeAnalysis;

namespace Mirevo.Engine.Scenes;

/// <summary>What lives in a scene and can be destroyed: objects and their components.</summary>
public abstract class SceneItem
{
    /// <summary>Destruction was asked for and takes effect at the end of this frame. Layout skips such items.</summary>
    public bool IsLeaving { get; private set; }

    internal bool IsDestroyed { get; set; }

    internal abstract World? Home { get; }

    /// <summary>Destroys this at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsLeaving || IsDestroyed)
            return;
        IsLeaving = true;
        OnLeaving();
        if (Home is { } world)
            world.DestroyAtEndOfFrame(this);
        else
            DestroyNow();
    }

    /// <summary>Destroys this before the call returns.</summary>
    public abstract void DestroyNow();

    protected virtual void OnLeaving()
    {
    }
}

public static class SceneItemExtensions
{
    /// <summary>The one test for a reference that may be missing: false for null and for what was destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this SceneItem? item) => item is { IsDestroyed: false };
}
