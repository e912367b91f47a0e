using Mirevo.People;

namespace Mirevo.Avatars.Faces;

/// <summary>Moods for faces that have no <see cref="BlendShapesSetGroup"/>: a weight for each shape of one mesh.</summary>
/// <param name="BlendShapes">How the names of the shapes end.</param>
public sealed record ExpressionSet(IReadOnlyList<string> BlendShapes, IReadOnlyList<Expression> Expressions)
{
    public Expression? GetExpression(Emotions emotion) => Expressions.FirstOrDefault(one => one.Emotion == emotion);
}

/// <param name="BlendWeights">From 0 to 100, in the order of the set's shapes.</param>
/// <param name="FaceMotion">How lively the brows are with it; 1 is usual.</param>
public sealed record Expression(Emotions Emotion, IReadOnlyList<float> BlendWeights, float FaceMotion = 1);
