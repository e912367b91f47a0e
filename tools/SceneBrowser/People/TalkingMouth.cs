/*
 * Turns the sound of a voice into lip shapes, frame by frame. LateUpdate reads the output, lets
 * the analyser weigh the visemes, scales them by loudness into _goals, and has one spring per
 * shape ease the face towards its goal. In silence the goals are zero, so the mouth closes softly.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.LipSync;

namespace Mirevo.SceneBrowser.People;

/// <summary>Moves the lips with what a source plays.</summary>
public sealed class TalkingMouth(ShapeWeights face, AudioSource voice, VoiceType type) : Component
{
    /// <summary>Loudness, as the root of the mean square, from which on the mouth opens fully.</summary>
    private const float Loud = 0.06f;

    private const float LipTime = 0.05f;

    /// <summary>
    /// Two visemes may share a shape: Schwa opens viseme_aa half as far as AA does, and their parts
    /// are added up.
    /// </summary>
    private static readonly (Viseme Viseme, string Shape, float Share)[] _mouths =
    [
        (Viseme.PP, "viseme_PP", 1), (Viseme.FF, "viseme_FF", 1), (Viseme.TH, "viseme_TH", 1),
        (Viseme.DD, "viseme_DD", 1), (Viseme.KK, "viseme_kk", 1), (Viseme.CH, "viseme_CH", 1),
        (Viseme.SS, "viseme_SS", 1), (Viseme.NN, "viseme_nn", 1), (Viseme.RR, "viseme_RR", 1),
        (Viseme.AA, "viseme_aa", 1), (Viseme.E, "viseme_E", 1), (Viseme.I, "viseme_I", 1),
        (Viseme.O, "viseme_O", 1), (Viseme.U, "viseme_U", 1), (Viseme.Schwa, "viseme_aa", 0.5f),
    ];

    private readonly VisemeAnalyser _analyser = new(type);
    private readonly float[] _samples = new float[1600];
    private readonly float[] _goals = new float[face.Count];
    private readonly Spring[] _lips = new Spring[face.Count];
    private readonly int[] _shapes = [.. _mouths.Select(mouth => face.IndexOf(mouth.Shape))];
    /// <summary>
    /// Each shape once, so that the spring of the shared viseme_aa does not advance twice in a
    /// frame.
    /// </summary>
    private readonly int[] _moving = [.. _mouths.Select(mouth => face.IndexOf(mouth.Shape)).Distinct()];

    protected override void LateUpdate()
    {
        float seconds = World.Clock.Delta;
        voice.ReadOutput(_samples);
        _analyser.Hear(_samples, AudioSystem.Rate, seconds);
        // More than 100, because no sound is ever heard as one viseme alone.
        float open = 130 * MathF.Sqrt(Math.Min(Loudness() / Loud, 1));
        // The loop below adds to the goals, so those of the last frame have to go first.
        Array.Clear(_goals);
        for (int i = 0; i < _mouths.Length; i++)
            _goals[_shapes[i]] += open * _mouths[i].Share * _analyser.Influences[(int)_mouths[i].Viseme];
        foreach (int shape in _moving)
        {
            _lips[shape].Follow(_goals[shape], LipTime, seconds);
            face[shape] = _lips[shape].Value;
        }
    }

    /// <summary>
    /// Root of the mean square of the samples. A result of 0.015 is a quarter of Loud, whose root
    /// is 0.5, so open becomes 65.
    /// </summary>
    private float Loudness()
    {
        float sum = 0;
        foreach (float sample in _samples)
            sum += sample * sample;
        return MathF.Sqrt(sum / _samples.Length);
    }
}
