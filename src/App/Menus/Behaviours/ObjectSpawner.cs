/*
 * Makes NumCopies of Template when it is created and keeps them in a list, so that they are
 * destroyed along with it.
 */
namespace Mirevo.Menus.Behaviours;

/// <summary>Makes copies of something as soon as it is there itself.</summary>
public sealed class ObjectSpawner : Component
{
    private readonly List<SceneObject> _copies = [];

    public Template? Template { get; init; }

    public SceneObject? SpawnAt { get; init; }

    public int NumCopies { get; init; }

    protected override void OnCreate()
    {
        // Without a template, or with a count below one, nothing is made.
        for (int i = 0; i < NumCopies && Template is not null; i++)
            _copies.Add(Template.Instantiate(SpawnAt));
    }

    protected override void OnDestroy() => _copies.ForEach(static copy => copy.Destroy());
}
