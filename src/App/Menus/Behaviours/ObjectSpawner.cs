namespace Mirevo.Menus.Behaviours;

/// <summary>Makes copies of something as soon as it is there itself.</summary>
public sealed class ObjectSpawner : Component
{
    public Template? Template { get; init; }

    public SceneObject? SpawnAt { get; init; }

    public int NumCopies { get; init; }

    protected override void OnCreate()
    {
        for (int i = 0; i < NumCopies; i++)
            Template?.Instantiate(SpawnAt);
    }
}
