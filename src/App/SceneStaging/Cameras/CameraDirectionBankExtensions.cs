using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Cameras;

public static class CameraDirectionBankExtensions
{
    /// <summary>Adds a view from one of the places, unless it is there.</summary>
    /// <returns>Its id.</returns>
    public static string AddNew_FixedLocation(this CameraDirectionBank bank, string locationID, bool hideAvatar) => bank.Add(new FixedLocationCameraDirection
    {
        ID = $"fixed_{locationID}_hide_{hideAvatar}",
        HideEmbodiedAvatar = hideAvatar,
        LocationID = locationID,
    });

    /// <summary>Adds a view out of somebody's eyes, unless it is there.</summary>
    /// <returns>Its id.</returns>
    public static string AddNew_Pov(this CameraDirectionBank bank, bool hideAvatar, string pov, IReadOnlyList<string> targets) => bank.Add(new POVCameraDirection
    {
        ID = $"pov_{pov}_at_{string.Join(",", targets)}_hide_{hideAvatar}",
        HideEmbodiedAvatar = hideAvatar,
        Pov = pov,
        Targets = [.. targets],
    });
}
