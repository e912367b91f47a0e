using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Swap;

/// <summary>A change of seats with somebody in the room.</summary>
public sealed class MirevoTemplate : StepTemplate
{
    public override IEnumerable<string> Terms => [MirevoSequence.TitleTerm, MirevoSequence.TextTerm];

    public override void Build(SceneObject root)
    {
        root.Add(new MirevoVfxController { EffectTemplate = MirevoVfx.Template });
        root.Add<MirevoSequence>();
    }
}
