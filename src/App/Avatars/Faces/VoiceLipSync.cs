using Mirevo.Engine.Drawing;
using Mirevo.Engine.LipSync;

namespace Mirevo.Avatars.Faces;

/// <summary>Moves the mouth with a voice: somebody's own, or the learner's in this body.</summary>
public sealed partial class VoiceLipSync(SkinnedMeshRenderer headMesh, VoiceType voiceType) : Component
{
    /// <summary>How far the loudest voice opens the mouth. More than 1, because no sound is ever heard as one viseme alone.</summary>
    private const float WidestOpening = 1.4f;

    private readonly VisemeAnalyser _analyser = new(voiceType);
    private BlendShapeController? _mouth;
    private int[] _mouthOfViseme = [];
    private float[] _mouthShapeWeights = [];
    private int _steps;
    private double _lastHeard;

    public enum ControlMode
    {
        /// <summary>A jaw bone goes with the loudness, and that is all.</summary>
        V1,

        /// <summary>Each sound has a mouth of its own.</summary>
        V2,
    }

    /// <summary>Set while somebody speaks. Otherwise the mouth is shut.</summary>
    public bool LipsyncActive { get; set; }

    public ControlMode Mode { get; init; }

    /// <summary>What mouths do for each <see cref="Viseme"/>, by its name. Sounds without one leave the mouth shut.</summary>
    public BlendShapesSetGroup? MouthShapes { get; init; }

    /// <summary>Whose brows go up when it gets loud.</summary>
    public Face? Face { get; init; }

    /// <summary>Physics steps from one look at the voice to the next.</summary>
    public int FramesPerUpdate { get; init; } = 1;

    /// <summary>How far a unit of volume opens the mouth; at 1, fully.</summary>
    public float VolumeSensitivity { get; init; } = 1;

    public float EyebrowTriggerVolume { get; init; } = 6;

    /// <summary>Units of weight a second that a shape moves at.</summary>
    public float MouthShapeChangeSpeed { get; init; } = 300;

    /// <summary>Shows only the strongest shape.</summary>
    public bool DominantOnly { get; init; }

    /// <summary>Where each mouth shape goes; above 100 it is as good as 100.</summary>
    public IReadOnlyList<float> MouthShapeWeights => _mouthShapeWeights;

    protected override void OnCreate()
    {
        if (Mode == ControlMode.V1 || MouthShapes is null)
            return;
        _mouth = new BlendShapeController(headMesh, MouthShapes);
        _mouthShapeWeights = new float[MouthShapes.Sets.Count];
        _mouthOfViseme = [.. Enum.GetNames<Viseme>().Select(MouthShapes.GetBlendShapeSetIndex)];
    }

    /// <summary>Whoever stops listening to a voice does not leave the mouth open.</summary>
    protected override void OnDisable()
    {
        Rest();
        for (int i = 0; i < _mouthShapeWeights.Length; i++)
            _mouth?.SetWeight(i, 0);
        _mouth?.Evaluate();
    }

    protected override void PhysicsStep()
    {
        if (!IsHeard)
            Rest();
        else if (++_steps >= FramesPerUpdate && World.Clock.Time > _lastHeard) // Steps of one frame hear the same.
            Hear();
    }

    protected override void LateUpdate()
    {
        MoveJaw();
        if (_mouth is null)
            return;
        float most = MouthShapeChangeSpeed * World.Clock.Delta;
        for (int i = 0; i < _mouthShapeWeights.Length; i++)
        {
            float weight = _mouth.GetWeight(i);
            _mouth.SetWeight(i, weight + Math.Clamp(Math.Min(_mouthShapeWeights[i], 100) - weight, -most, most));
        }
        _mouth.Evaluate();
    }

    private void Rest()
    {
        Array.Clear(_mouthShapeWeights);
        CurrentVolume = 0;
    }

    private void Hear()
    {
        _steps = 0;
        int rate = ReadVoice();
        MeasureVolume();
        if (CurrentVolume > EyebrowTriggerVolume)
            Face?.AttemptRaiseEyebrows(force: false);
        _analyser.Hear(_samples, rate, (float)Math.Min(World.Clock.Time - _lastHeard, 0.1));
        _lastHeard = World.Clock.Time;
        ShapeMouth();
    }

    private void ShapeMouth()
    {
        Array.Clear(_mouthShapeWeights);
        float opening = 100 * Math.Min(CurrentVolume * VolumeSensitivity, WidestOpening);
        for (int viseme = 0; viseme < _mouthOfViseme.Length; viseme++)
        {
            if (_mouthOfViseme[viseme] is not (>= 0 and var mouth))
                continue;
            _mouthShapeWeights[mouth] = Math.Max(_mouthShapeWeights[mouth], _analyser.Influences[viseme] * opening);
        }
        if (!DominantOnly || _mouthShapeWeights.Length == 0)
            return;
        int strongest = Array.IndexOf(_mouthShapeWeights, _mouthShapeWeights.Max());
        float kept = _mouthShapeWeights[strongest];
        Array.Clear(_mouthShapeWeights);
        _mouthShapeWeights[strongest] = kept;
    }
}
