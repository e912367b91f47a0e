using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Screens;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Fills bars on the screens of the room. Each is a part with an id, and shows a number from 0 to 1.</summary>
/// <param name="owner">When it goes, the bars stand still.</param>
/// <param name="number">The name of that number.</param>
internal sealed class ScoreBars(Component owner, string number, float min, float max)
{
    private const float Seconds = 0.5f;

    private readonly Dictionary<string, float> _shown = [];

    /// <param name="sparks">Celebrates a bar that has moved.</param>
    public void Fill(string bar, float score, bool sparks)
    {
        float value = (score - min) / (max - min);
        float before = _shown.GetValueOrDefault(bar);
        if (value == before || TVAnimationMaster.FindOnScreens(bar) is not { } animator)
            return;
        _shown[bar] = value;
        Tween.Float(before, value, Seconds, share => animator.SetNumber(number, share)).Ease(Ease.QuinticOut).For(owner).Then(() =>
        {
            if (sparks)
                Sparks.FlyFrom(animator.Box);
        });
    }
}
