using Mirevo.Engine.Animation;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using SharpGLTF.Schema2;

namespace Mirevo.Engine.Tests.Animation;

/// <summary>Anna's bones and clips, without a face to draw.</summary>
public sealed class TestPerson
{
    private static readonly Lazy<(SkeletonData Skeleton, Clip[] Clips)> _file = new(static () =>
    {
        var model = ModelRoot.Load(ContentFolder.PathOf("people/anna.glb"));
        var skeleton = SkeletonReader.ReadSkeleton(model.LogicalSkins[0]);
        return (skeleton, ClipReader.Read(model, skeleton));
    });

    public TestPerson()
    {
        var item = new SceneObject("Anna");
        Skeleton = item.Add(new Skeleton(_file.Value.Skeleton));
        Player = item.Add(new AnimationPlayer(_file.Value.Clips));
    }

    public Skeleton Skeleton { get; }

    public AnimationPlayer Player { get; }
}
