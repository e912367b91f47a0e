/*
 * Drives the eyelids every frame and eases the other expression shapes towards a mood on request.
 * The two never write to the same shape, since Show passes over the blink and viseme shapes.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneBrowser.People;

/// <summary>Blinks and shows moods.</summary>
public sealed class LivelyFace(ShapeWeights face) : Component
{
    private const float BlinkTime = 0.2f;

    private readonly Random _random = new();
    private readonly int[] _lids = [face.IndexOf("eyeBlinkLeft"), face.IndexOf("eyeBlinkRight")];
    private float _sinceBlink;
    private float _nextBlink = 1;

    /// <summary>Eases to the named shapes, and all others back to nothing.</summary>
    public void Show(IReadOnlyDictionary<string, float> mood, float seconds = 0.7f)
    {
        // Tweens of an earlier mood would otherwise go on writing to the same shapes.
        World.Tweens.Kill(this);
        for (int i = 0; i < face.Count; i++)
        {
            int shape = i;
            if (IsOfMoods(face.NameOf(i)))
                Tween.Float(face[i], 100 * mood.GetValueOrDefault(face.NameOf(i)), seconds, weight => face[shape] = weight).For(this);
        }
    }

    protected override void LateUpdate()
    {
        _sinceBlink += World.Clock.Delta;
        if (_sinceBlink > _nextBlink)
            (_sinceBlink, _nextBlink) = (0, 1.5f + 4 * _random.NextSingle());
        // Runs from 0 to 1 and back within BlinkTime: 0.05 s gives 0.5, 0.1 s gives 1, and from
        // 0.2 s on it stays 0.
        float closed = 1 - MathF.Abs(2 * Math.Min(_sinceBlink / BlinkTime, 1) - 1);
        foreach (int lid in _lids)
            face[lid] = 100 * closed;
    }

    private static bool IsOfMoods(string shape) => !shape.StartsWith("viseme_") && !shape.StartsWith("eyeBlink");
}
