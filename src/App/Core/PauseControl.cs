namespace Mirevo.Core;

/// <summary>The learner lets everything stand still with no panel open, until they go on or leave the unit.</summary>
public sealed class PauseControl : IDisposable
{
    private SceneObject? _pause;

    public static bool IsHard => Current._pause.Exists();

    private static PauseControl Current => Stay.InUnit.Get<PauseControl>();

    public static void SetHard(bool state)
    {
        Current.Dispose();
        if (state)
            (Current._pause = new SceneObject("Pause")).Add(new PauseHold { Kind = PauseHold.Kinds.Hard });
    }

    public void Dispose() => _pause?.DestroyNow();
}
