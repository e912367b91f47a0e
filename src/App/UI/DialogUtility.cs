using Mirevo.Engine.Timing;

namespace Mirevo.UI;

public static class DialogUtility
{
    private const float Seconds = 0.2f;

    /// <summary>Makes a panel of fixed height higher by what comes into it.</summary>
    public static Tween<float> ResizeVertically(Box parentRect, Box currentRect)
    {
        float height = parentRect.Size.Y;
        return Tween.Float(height, height + currentRect.Size.Y, Seconds, value => parentRect.Height = value)
            .Ease(Ease.SineOut).For(parentRect);
    }
}
