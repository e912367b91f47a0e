/*
 * Puts the rig's eye at the named place, with that place's rotation and field of view. Without
 * such a place or an active rig, it returns before it touches the rig.
 */
using Mirevo.Engine;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>From a place in the room that has a name.</summary>
public sealed record FixedLocationCameraDirection : BaseCameraDirection
{
    public string LocationID { get; init; } = "";

    public bool StartFromCurrentCameraPosition { get; init; }

    public override void PlayDirection(bool animate)
    {
        base.PlayDirection(animate);
        var locations = CameraLocationsManager.GetCameraLocationsForCurrentScene();
        if (locations.Count == 0)
            Log.Error("Camera", "No camera locations found for the current scene.");
        // The list holds the room's places before the unit's, so taking the last match lets the
        // unit's place win where both have the same path.
        if (locations.FindLast(location => location.GetPath() == LocationID) is not { } place
            || PlayerRigManager.Instance?.ActiveRig is not { } rig)
            return;
        // Read before the reset and the move below, because the glide starts from this old pose.
        var (position, rotation) = (rig.CameraTransform.Position, rig.CameraTransform.Rotation);
        if (!StartFromCurrentCameraPosition)
            rig.CameraController?.ResetToDefault();
        rig.CameraController?.SetEyeAngle(0, 0, animate);
        rig.SetPositionRotation(place.Transform.Position, place.Transform.Rotation, PlayerRig.ReferencePoint.Eye);
        if (animate)
            rig.CameraController?.GlideFrom(position, rotation);
        rig.CameraController?.SetFOV(place.FieldOfView, animate);
    }
}
