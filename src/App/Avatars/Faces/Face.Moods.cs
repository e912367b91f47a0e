using Mirevo.Engine;
using Mirevo.People;

namespace Mirevo.Avatars.Faces;

/// <content>A mood stays until the next one. Raised brows come on top of it and go back by themselves.</content>
public sealed partial class Face
{
    /// <summary>Seconds to move the brows up or down.</summary>
    private const float RaiseSpeed = 0.1f;

    private BlendShapeController? _moods;
    private int[] _expressionShapes = [];
    private Expression? _expression;
    private int[] _brows = [];
    private float[] _rest = [];
    private bool _browsAreUp;
    private double _nextRaise = 2;

    /// <summary>Moods by the names of <see cref="Emotions"/>. They go before an <see cref="ExpressionSet"/>.</summary>
    public BlendShapesSetGroup? EmotionBlendshapes { get; init; }

    public ExpressionSet? ExpressionSet { get; init; }

    /// <summary>Shapes that no expression changes.</summary>
    public IReadOnlyList<int> ReservedBlendshapes { get; init; } = [];

    /// <summary>Seconds to go over to another mood.</summary>
    public float ExpressionTransitionTime { get; set; } = 0.7f;

    /// <summary>How the names of the shapes end that lift the brows.</summary>
    public IReadOnlyList<string> EyeBrowBlendshapes { get; init; } = [];

    /// <summary>How far they go up, as a share of all they can.</summary>
    public float EyebrowRaiseFactor { get; set; } = 0.2f;

    public void SetEmotion(Emotions emotion)
    {
        if (emotion == Emotions.NoChange)
            return;
        LowerBrows(); // Those that the mood moves itself go there instead.
        if (EmotionBlendshapes is not null)
            _moods!.TweenTo(EmotionBlendshapes.GetBlendShapeSetIndex($"{emotion}"), ExpressionTransitionTime);
        else if (ExpressionSet is null)
            Log.Warning("Avatars", $"No expression set for avatar {Object.Name} so you won't get any face emotions");
        else if (ExpressionSet.GetExpression(emotion) is { } expression)
            Show(expression);
        else
            Log.Warning("Avatars", $"Missing expression for {emotion}");
    }

    /// <param name="force">Also when they were up a moment ago.</param>
    public void AttemptRaiseEyebrows(bool force)
    {
        if (_browsAreUp || _brows.Length == 0 || (World.Clock.Time < _nextRaise && !force))
            return;
        _browsAreUp = true;
        _nextRaise = World.Clock.Time + Random.Shared.Between(0.5f, 3);
        float upTime = Random.Shared.Between(0.1f, 0.8f);
        float amount = 100 * Math.Clamp((_expression?.FaceMotion ?? 1) * EyebrowRaiseFactor * Random.Shared.Between(0.8f, 1.2f), 0, 1);
        for (int i = 0; i < _brows.Length; i++)
        {
            var (brow, rest) = (_brows[i], _rest[i] = Shapes.GoalOf(_brows[i])); // The mood may still change.
            Shapes.Move(brow, rest + amount, RaiseSpeed)
                .Then(() => Shapes.Move(brow, rest, RaiseSpeed).Delay(upTime).Then(() => _browsAreUp = false));
        }
    }

    private void LowerBrows()
    {
        for (int i = 0; i < _brows.Length && _browsAreUp; i++)
            Shapes.Move(_brows[i], _rest[i], RaiseSpeed);
        _browsAreUp = false;
    }

    private void FindExpressions()
    {
        if (EmotionBlendshapes is not null)
            _moods = new BlendShapeController(FaceRenderer, EmotionBlendshapes);
        else if (ExpressionSet is not null)
            _expressionShapes = [.. ExpressionSet.BlendShapes.Select(FindShape)];
    }

    private int FindShape(string name, int place)
    {
        if (!Shapes.TryFind(name, out int shape))
            Log.Warning("Avatars", $"{FaceRenderer.Object.Name} doesn't have a blendshape name ending with {name} ({place})");
        return shape;
    }

    private int FindBrow(string name)
    {
        if (!Shapes.TryFind(name, out int shape))
            Log.Warning("Avatars", $"{Object.Name} can't find blendshape {name}");
        return shape;
    }

    private void Show(Expression expression)
    {
        _expression = expression;
        for (int i = 0; i < _expressionShapes.Length; i++)
        {
            int shape = _expressionShapes[i];
            if (shape >= 0 && !ReservedBlendshapes.Contains(shape))
                Shapes.Move(shape, expression.BlendWeights[i], ExpressionTransitionTime);
        }
    }
}
