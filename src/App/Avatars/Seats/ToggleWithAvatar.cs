/*
 * Follows AvatarManager's visibility event from start to destruction and sets the renderers by it;
 * without a manager, only StartDisabled has an effect.
 */
using Mirevo.Engine.Drawing;

namespace Mirevo.Avatars.Seats;

/// <summary>Shows some things together with the learner's own body, or instead of it.</summary>
public sealed class ToggleWithAvatar : Component
{
    private AvatarManager? _people;

    public IReadOnlyList<MeshRenderer> Renderers { get; init; } = [];

    public bool StartDisabled { get; init; }

    public bool Invert { get; init; }

    protected override void OnStart()
    {
        _people = AvatarManager.Instance;
        _people?.OnAvatarVisibilityToggled += Show;
        // Goes through Show, so with Invert set the renderers start enabled.
        if (StartDisabled)
            Show(false);
    }

    protected override void OnDestroy() => _people?.OnAvatarVisibilityToggled -= Show;

    private void Show(bool isShown)
    {
        foreach (var renderer in Renderers)
            renderer.Enabled = isShown != Invert;
    }
}
