namespace Mirevo.Avatars.Seats;

/// <summary>Puts a wheelchair in the place of a seat's chair.</summary>
public sealed class SwapWheelchair(SceneObject defaultChair, SceneObject wheelchair) : Component
{
    public void SwapChairForWheelchair() => Show(wheelchair, defaultChair);

    public void SwapWheelchairForChair() => Show(defaultChair, wheelchair);

    private static void Show(SceneObject shown, SceneObject hidden) => (shown.ActiveSelf, hidden.ActiveSelf) = (true, false);
}
