using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;

namespace Mirevo.Avatars.Faces;

/// <summary>Blinks, shows moods, and lifts the brows when the voice is loud.</summary>
public sealed partial class Face(SkinnedMeshRenderer renderer) : Component
{
    /// <summary>Seconds for each half of a blink.</summary>
    private const float BlinkSpeed = 0.1f;

    private int[] _lids = [];
    private double _nextBlink;

    public SkinnedMeshRenderer FaceRenderer { get; } = renderer;

    public bool BlinkingEnabled { get; set; } = true;

    /// <summary>Blinks a minute.</summary>
    public float BlinkRate { get; set; } = 25;

    /// <summary>How much the time between two blinks varies, as a share of it.</summary>
    public float BlinkRandomness { get; set; } = 0.5f;

    /// <summary>How the names of the shapes end that close the eyes.</summary>
    public string LeftBlinkBlendshape { get; init; } = "";

    public string RightBlinkBlendshape { get; init; } = "";

    /// <summary>Weight of these shapes while the eyes are open.</summary>
    public float MaxEyeOpen { get; init; }

    /// <summary>They stay closed until <see cref="OpenEyes"/>.</summary>
    public bool EyesClosed { get; private set; }

    private ShapeWeights Shapes => FaceRenderer.Shapes;

    public void CloseEyes()
    {
        EyesClosed = true;
        MoveLids(100);
    }

    public void OpenEyes()
    {
        EyesClosed = false;
        MoveLids(MaxEyeOpen);
    }

    protected override void OnCreate()
    {
        FindLids();
        FindExpressions();
        _brows = [.. EyeBrowBlendshapes.Select(FindBrow).Where(static brow => brow >= 0)];
        _rest = new float[_brows.Length];
    }

    protected override void LateUpdate()
    {
        if (EyesClosed || !BlinkingEnabled || World.Clock.Time < _nextBlink)
            return;
        Blink();
        _nextBlink = World.Clock.Time + (60 / BlinkRate * Random.Shared.Between(1 - BlinkRandomness, 1 + BlinkRandomness));
    }

    private void FindLids()
    {
        if (!Shapes.TryFind(LeftBlinkBlendshape, out int left) || !Shapes.TryFind(RightBlinkBlendshape, out int right))
        {
            Log.Warning("Avatars", "Blinking blendshapes for avatar not found - disabling blinks");
            BlinkingEnabled = false;
            return;
        }
        _lids = [left, right];
        foreach (int lid in _lids)
            Shapes[lid] = MaxEyeOpen;
        _nextBlink = World.Clock.Time + (60 / BlinkRate * Random.Shared.NextSingle()); // People who come together do not blink together.
    }

    private void Blink()
    {
        foreach (int lid in _lids)
            MoveLid(lid, 100).Then(() => MoveLid(lid, MaxEyeOpen));
    }

    private void MoveLids(float weight)
    {
        foreach (int lid in _lids)
            MoveLid(lid, weight);
    }

    /// <summary>Ends a blink that is under way.</summary>
    private Tween<float> MoveLid(int lid, float weight) => Shapes.Move(lid, weight, BlinkSpeed).Ease(Ease.Linear);
}
