using System.Collections;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.UI.Effects;

/// <summary>Rain on a panel: rings come up anywhere on it, for as long as it lives.</summary>
public sealed class RippleEffectSpawner : BoxComponent
{
    private const float SecondsBetween = 0.8f;

    /// <summary>Without one, the box that it stands on.</summary>
    public Box? CanvasRectTransform { get; init; }

    /// <summary>As in <see cref="RippleEffect"/>.</summary>
    public SKImage? RippleSprite { get; init; }

    public float MaxRippleSize { get; init; } = 200;

    protected override void OnStart() => StartRoutine(SpawnCR());

    private IEnumerator SpawnCR()
    {
        while (true)
        {
            SpawnRipples();
            yield return Wait.Seconds(SecondsBetween);
        }
    }

    private void SpawnRipples()
    {
        var area = CanvasRectTransform ?? Box;
        var drop = new SceneObject("Ripples", area.Object).Add(new RippleEffect { RippleSprite = RippleSprite, MaxRippleSize = MaxRippleSize }).Pin(Anchor.Centre);
        drop.Box.IsFree = true;
        drop.Box.Position = area.Size * new Vector2(Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f);
        Tween.Float(0, 1, drop.AnimationDuration * 2, static _ => { }).For(drop).Then(drop.Object.Destroy);
    }
}
