using Mirevo.Controls;
using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Hands;

/// <summary>
/// Bends the fingers of one hand: layers cover each other as far as their weights say, above a grip that closes by "Flex".
/// While it is off, the fingers do what the clips do.
/// </summary>
public sealed class HandAnimator(HandType hand) : Component
{
    public const string Flex = "Flex";
    public const string Pose = "Pose";
    public const string ThumbMove = "ThumbMoveParameter";

    /// <summary>The value of "Flex" at which a grip is closed.</summary>
    public const float ClosedFlex = 0.3f;

    /// <summary>Degrees that the thumb goes to each side.</summary>
    private const float ThumbReach = 18;

    private readonly Dictionary<string, float> _values = [];
    private HandShape[] _layers = [];
    private string[] _names = [];
    private float[] _weights = [];
    private Skeleton _skeleton = null!;
    private FingerBones _fingers = null!;

    public HandType Hand => hand;

    /// <returns>-1 if there is none.</returns>
    public int GetLayerIndex(string name) => Array.IndexOf(_names, name);

    public float GetLayerWeight(int layer) => _weights[layer];

    public void SetLayerWeight(int layer, float weight) => _weights[layer] = weight;

    public float GetFloat(string name) => _values.GetValueOrDefault(name);

    public void SetFloat(string name, float value) => _values[name] = value;

    protected override void OnCreate()
    {
        var shapes = HandShapes.Current;
        (_names, _layers) = ([.. shapes.Layers.Keys], [.. shapes.Layers.Values]);
        _weights = new float[_names.Length];
        _skeleton = Object.FindInParents<Skeleton>() ?? throw new InvalidOperationException($"{this} has no bones to move.");
        _fingers = new FingerBones(_skeleton, hand == HandType.Left ? HandGrip.Left : HandGrip.Right);
    }

    protected override void OnEnable() => _skeleton.Solved += Bend;

    protected override void OnDisable() => _skeleton.Solved -= Bend;

    private void Bend()
    {
        var shapes = HandShapes.Current;
        var rest = shapes.Rest;
        var bent = new Vector4(rest.Thumb ?? 0, rest.Index ?? 0, rest.Middle ?? 0, rest.Little ?? 0);
        var grip = shapes.Grips[Math.Clamp((int)GetFloat(Pose), 0, shapes.Grips.Count - 1)];
        bent = Cover(bent, grip, Math.Clamp(GetFloat(Flex) / ClosedFlex, 0, 1));
        for (int i = 0; i < _layers.Length; i++)
            bent = Cover(bent, _layers[i], _weights[i]);
        _fingers.Bend(bent, GetFloat(ThumbMove) * ThumbReach);
    }

    private static Vector4 Cover(Vector4 below, HandShape shape, float weight)
    {
        var wanted = new Vector4(shape.Thumb ?? below.X, shape.Index ?? below.Y, shape.Middle ?? below.Z, shape.Little ?? below.W);
        return Vector4.Lerp(below, wanted, weight);
    }
}
