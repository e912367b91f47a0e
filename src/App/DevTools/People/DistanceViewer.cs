namespace Mirevo.DevTools.People;

/// <summary>Measures from each of several things to the next.</summary>
public sealed class DistanceViewer : Component
{
    public IReadOnlyList<Transform> Transforms { get; set; } = [];

    /// <summary>Metres; 0 behind the last. Empty if there are not two things at least.</summary>
    public IReadOnlyList<float> Distances { get; private set; } = [];

    protected override void Update() => Distances = Transforms.Count < 2
        ? []
        : [.. Transforms.Zip(Transforms.Skip(1), static (one, next) => Vector3.Distance(one.Position, next.Position)), 0];
}
