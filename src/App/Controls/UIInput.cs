using Mirevo.Engine;

namespace Mirevo.Controls;

/// <summary>Which buttons answer to presses now, and by which words.</summary>
public static class UIInput
{
    /// <summary>Buttons appeared, went, or have other phrases.</summary>
    public static event Action ButtonListChanged
    {
        add => Buttons.Changed += value;
        remove => Buttons.Changed -= value;
    }

    /// <summary>What the learner can press by voice, oldest first.</summary>
    public static IReadOnlyList<ButtonInfo> ButtonInfos => Buttons.Infos;

    /// <summary>Buttons answer to nobody now, except to those who force them.</summary>
    public static bool LockUIPresses => Lock.IsHeld;

    /// <summary>Something was pressed a moment ago, so another press may not be meant.</summary>
    public static bool IsCoolingDown => Lock.IsCoolingDown;

    internal static VoiceButtons Buttons => Of(static () => new VoiceButtons());

    internal static PressLock Lock => Of(static () => new PressLock(World.Current));

    /// <summary>Keeps all buttons from being pressed until the result is disposed, whoever else does the same.</summary>
    public static IDisposable LockPresses() => Lock.Hold();

    /// <summary>Lets buttons be pressed although somebody holds them now, until the result is disposed. Later locks count.</summary>
    public static IDisposable LiftLocks() => Lock.Lift();

    public static void StartCoolDown() => Lock.StartCoolDown();

    /// <summary>The learner's hands should point.</summary>
    public static bool ShouldAnimateVRHandToPoint() => ButtonInfos.Count > 0;

    private static T Of<T>(Func<T> make) where T : class =>
        World.Current.Services.Find<T>() ?? World.Current.Services.Add(make());
}
