using Mirevo.Avatars;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Physics;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Replay;

/// <summary>Lets the learner watch a conversation with their own eyes, with those of the others, or from the side.</summary>
/// <param name="ownView">What the learner saw before the replay.</param>
internal sealed class DialogPlaybackCameraHandler(DialogPlaybackTurnHandler turns, CameraInstruction? ownView)
{
    /// <summary>Metres below a head, so that it is in the upper third of the picture.</summary>
    private const float BelowHead = 0.4f;

    private const float SideFOV = 60;
    private const float LeastDistance = 1.3f;

    /// <summary>Metres above the heads.</summary>
    private const float Elevation = 0.35f;

    /// <summary>Metres between the camera and a wall.</summary>
    private const float WallDistance = 0.3f;
    private const float LeastDistanceAtWall = 1.45f;

    private static readonly uint _walls =
        ~Layers.MaskOf(Layers.IgnoreRays, Layers.Interface, Layers.Avatar, Layers.AvatarFP, Layers.AvatarRig, Layers.AvatarRigHands);

    public enum CameraPOVMode
    {
        UserPOV,
        AvatarPOV,

        /// <summary>Only without a headset.</summary>
        ThirdPerson,
    }

    public CameraPOVMode CurrentMode { get; private set; }

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    private static Avatar? UserAvatar => AvatarManager.Instance?.UserAvatar;

    /// <summary>Where the camera stands to the right of the learner, so that all heads are in the picture.</summary>
    /// <param name="boundingRadius">Metres from the middle to the farthest head.</param>
    public static Vector3 CalculateConversationCameraPosition(Vector3 sceneCenter, float boundingRadius, Vector3 userForward)
    {
        var side = Vector3.Cross(Vector3.UnitY, userForward);
        var right = side.Length() > 1e-5f ? Vector3.Normalize(side) : Vector3.Zero;
        float distance = Math.Max(boundingRadius / MathF.Tan(SideFOV / 2 * Angles.ToRadians), LeastDistance);
        return sceneCenter + right * distance + Vector3.UnitY * Elevation;
    }

    /// <summary>The learner is in somebody's body by now.</summary>
    public void OnPlaybackStarted()
    {
        var viewer = Rig?.CurrentPoVAvatar ?? UserAvatar;
        Enter(viewer is null || viewer == UserAvatar ? CameraPOVMode.UserPOV : CameraPOVMode.AvatarPOV);
        LookAtPartner(viewer);
    }

    /// <summary>The learner first, then each of the others, then the side.</summary>
    public void SwitchToNextPOV()
    {
        if (Rig is not { } rig)
            return;
        var others = DialogPlaybackTurnHandler.FindOthers();
        int next = CurrentMode == CameraPOVMode.AvatarPOV ? others.IndexOf(rig.CurrentPoVAvatar!) + 1 : 0;
        if (CurrentMode != CameraPOVMode.ThirdPerson && next < others.Count)
            SwitchToAvatarPOV(rig, others[next]);
        else if (CurrentMode == CameraPOVMode.ThirdPerson || AppSettings.Features.VR)
            SwitchToUserPOV(rig);
        else
            SwitchToThirdPerson(rig);
    }

    /// <summary>Shows again what the learner saw before the replay.</summary>
    public void RestoreOwnView()
    {
        if (ownView is not null)
            CameraDirector.Instance?.PlayCameraInstruction(ownView with { Transition = CameraTransitionType.None });
    }

    private void SwitchToAvatarPOV(PlayerRig rig, Avatar avatar)
    {
        Enter(rig, avatar);
        Enter(CameraPOVMode.AvatarPOV);
        LookAtPartner(avatar);
    }

    private void SwitchToUserPOV(PlayerRig rig)
    {
        if (UserAvatar is not { } user)
            return;
        Enter(rig, user);
        Enter(CameraPOVMode.UserPOV);
        LookAtPartner(user);
        RestoreOwnView();
    }

    private void SwitchToThirdPerson(PlayerRig rig)
    {
        if (rig.CameraController is not { } camera)
            return;
        if (rig.CurrentPoVAvatar is { } viewer)
        {
            viewer.SetBodyForFirstPersonPoV(false, hideBody: false);
            viewer.StopPuppeting();
            rig.CurrentPoVAvatar = null;
        }
        var (centre, radius) = FindHeads(rig);
        var goal = centre - Vector3.UnitY * BelowHead;
        var forward = (UserAvatar?.Transform ?? rig.Transform).Forward;
        camera.ResetToDefault();
        camera.SetPosition(KeepInRoom(CalculateConversationCameraPosition(centre, radius, forward), goal));
        camera.LookAt(goal, SideFOV, verticalDisplacement: 0, animate: false);
        Enter(CameraPOVMode.ThirdPerson);
    }

    private void Enter(CameraPOVMode mode)
    {
        CurrentMode = mode;
        turns.IsInUserPOV = mode == CameraPOVMode.UserPOV;
        turns.UpdateAvatarLookAtTargets();
    }

    /// <summary>Takes the place of somebody without stopping what they, and the one before, do at the moment.</summary>
    private static void Enter(PlayerRig rig, Avatar avatar)
    {
        var before = rig.CurrentPoVAvatar;
        var moves = new[] { before, avatar }.Select(static one => one?.AnimationPlayer?.Current).ToArray();
        rig.SwitchToAvatarsPoV(avatar, PlayerRig.PoVMode.Embodied);
        GoOn(before, moves[0]);
        GoOn(avatar, moves[1]);

        static void GoOn(Avatar? one, PlayState? move)
        {
            if (move is null || one?.AnimationPlayer is not { } player || player.Current == move)
                return;
            var state = player.Play(move.Clip, fade: 0);
            (state.Time, state.Speed, state.Loops, state.WhenEnded) = (move.Time, move.Speed, move.Loops, move.WhenEnded);
        }
    }

    /// <summary>The learner's body is what there is to see, and from there whoever they talked to.</summary>
    private static void LookAtPartner(Avatar? viewer)
    {
        var partner = viewer != UserAvatar ? UserAvatar : DialogPlaybackTurnHandler.FindOthers().Find(one => one != viewer);
        if (!AppSettings.Features.VR && partner is not null)
            Rig?.CameraController?.LookAt(partner.AverageHeadPosition - Vector3.UnitY * BelowHead, animate: false);
    }

    private static (Vector3 Centre, float Radius) FindHeads(PlayerRig rig)
    {
        var heads = (AvatarManager.Instance?.GetActiveAvatars(includeUser: true) ?? []).Select(static one => one.AverageHeadPosition).ToList();
        if (heads.Count == 0)
            return (rig.Transform.Position + 1.5f * Vector3.UnitY, 1);
        var centre = heads.Aggregate(static (sum, head) => sum + head) / heads.Count;
        return (centre, Math.Max(0.5f, heads.Max(head => Vector3.Distance(centre, head))));
    }

    /// <summary>Comes nearer where a wall is in the way.</summary>
    private static Vector3 KeepInRoom(Vector3 place, Vector3 goal)
    {
        var way = place - goal;
        return PhysicsSpace.Of(Mirevo.Engine.World.Current).Cast(goal, way, way.Length(), _walls) is { } hit
            ? goal + Vector3.Normalize(way) * Math.Max(hit.Distance - WallDistance, LeastDistanceAtWall)
            : place;
    }
}
