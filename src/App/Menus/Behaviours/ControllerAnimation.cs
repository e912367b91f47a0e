/*
 * Starts one routine with the component, which puts each picture into Image for SecondsEach and
 * begins again after the last.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.Menus.Behaviours;

/// <summary>Shows pictures in turn, for as long as it lives.</summary>
public sealed class ControllerAnimation : Component
{
    private const float SecondsEach = 0.75f;

    public required Picture Image { get; init; }

    public required IReadOnlyList<SKImage> Pictures { get; init; }

    protected override void OnStart() => StartRoutine(ShowCR());

    private IEnumerator ShowCR()
    {
        // An empty list ends the routine before the remainder could divide by zero.
        for (int i = 0; Pictures.Count > 0; i = (i + 1) % Pictures.Count)
        {
            Image.Image = Pictures[i];
            yield return Wait.Seconds(SecondsEach);
        }
    }
}
