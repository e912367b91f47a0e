namespace Mirevo.Core.Following;

/// <summary>Moves against one of its children, so that this stays where it was in the world.</summary>
public sealed class KeepChildInPlace : Component
{
    private Vector3 _globalPosition;

    public Transform? ChildTransform { get; init; }

    protected override void OnStart()
    {
        if (ChildTransform is null)
            Destroy();
        else
            _globalPosition = ChildTransform.Position;
    }

    protected override void Update()
    {
        if (ChildTransform is { } child)
            Transform.Position += _globalPosition - child.Position;
    }
}
