using Mirevo.Controls;
using Mirevo.Engine.Timing;

namespace Mirevo.Selection.Cards;

/// <summary>One of several people on a panel, who comes and goes. Only who is there can be pressed.</summary>
public sealed class AvatarMenuItem : BoxComponent
{
    private const float FadeTime = 0.1f;

    /// <summary>The picture.</summary>
    public required SceneObject Image { get; init; }

    /// <summary>At once, while the picture still fades.</summary>
    public bool Visible { get; set; } = true;

    public void ChangeAvatarItemState(bool state)
    {
        Image.ActiveSelf = state;
        Visible = state;
        var group = Object.GetOrAdd<Group>();
        Tween.Float(group.Opacity, state ? 1 : 0, FadeTime, share => group.Opacity = share).For(this)
            .Then(() => Object.Find<MVButton>()?.Enabled = state);
    }
}
