using Mirevo.Core.Content;

namespace Mirevo.People.Moves;

/// <summary>Whoever is asked for anything has something to do: each stance of a set has an idle clip.</summary>
public sealed class AnimationsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        foreach (string file in report.Files("people/animations"))
        {
            if (report.ReadObject<AvatarAnimationSet>(file, StrictContracts.MakeSerializer()) is not { } set)
                continue;
            var idle = set.Animations.Where(static one => one.IsIdle && one.HasTag(AvatarAnimation.Idle, exactMatch: false)).ToList();
            foreach (var stance in set.Animations.SelectMany(static one => one.Stances).Distinct().Where(stance => !idle.Exists(one => one.Fits(stance))))
                report.Add(file, 0, $"the stance {stance} has no idle clip");
        }
    }
}
