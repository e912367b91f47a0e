using Mirevo.Engine;

namespace Mirevo.SceneStaging;

/// <summary>Decides whether buttons answer to presses.</summary>
public static class UIInput
{
    /// <summary>Buttons answer to nobody now, except to those who force them.</summary>
    public static bool LockUIPresses => Lock.IsHeld;

    private static PressLock Lock => PressLock.Of(World.Current);

    /// <summary>Keeps all buttons from being pressed until the result is disposed, whoever else does the same.</summary>
    public static IDisposable LockPresses() => Lock.Hold();
}
