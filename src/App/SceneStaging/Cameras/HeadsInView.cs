using Mirevo.Avatars;
using Mirevo.SceneStaging.Rig;
using Mirevo.UI.Placement;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>
/// Whoever sits where the view is put is out of sight: nobody is seen from within. The learner's own head, which they do not see
/// while they look out of it, shows in views of others.
/// </summary>
internal sealed class HeadsInView : Component
{
    /// <summary>Metres around the eyes.</summary>
    private const float HeadSize = 0.3f;

    private readonly List<Avatar> _hidden = [];

    /// <summary>To be called where a view changes without a word to others.</summary>
    public void Arrange()
    {
        if (AppSettings.Features.VR || PlayerRigManager.Instance?.ActiveRig is not { } rig)
            return;
        var viewer = rig.CurrentPoVAvatar;
        foreach (var avatar in _hidden.Where(avatar => avatar.Exists() && avatar != viewer))
            avatar.SetHidden(false);
        _hidden.Clear();
        foreach (var avatar in AvatarManager.Instance?.GetActiveAvatars(includeUser: true) ?? [])
        {
            bool isWithin = Vector3.Distance(avatar.AverageHeadPosition, rig.Transform.Position) < HeadSize;
            if (avatar == viewer)
            {
                avatar.ShowsHead = !isWithin;
                avatar.SetIK(isWithin); // From elsewhere, the head would turn as the view does.
            }
            else if (isWithin && !avatar.IsHidden && !avatar.EmbodiedByUser) // The learner's own body sits down before they look out of it.
            {
                avatar.SetHidden(true);
                _hidden.Add(avatar);
            }
        }
    }

    protected override void OnEnable()
    {
        EventsManager.Subscribe<LearnerPlacedEvent>(Arrange);
        EventsManager.Subscribe<AvatarMovedSeatEvent>(Arrange);
    }

    protected override void OnDisable()
    {
        EventsManager.Unsubscribe<LearnerPlacedEvent>(Arrange);
        EventsManager.Unsubscribe<AvatarMovedSeatEvent>(Arrange);
    }

    private void Arrange(LearnerPlacedEvent placed) => Arrange();

    private void Arrange(AvatarMovedSeatEvent moved) => Arrange();
}
