namespace Mirevo.People;

/// <summary>What people wear on their heads for a faith or a culture. In ids, case and blanks around them don't count.</summary>
public static class CulturalHeadwear
{
    private static readonly Dictionary<string, AvatarRigType> _wearers = new(StringComparer.OrdinalIgnoreCase)
    {
        ["M_HeadScarf"] = AvatarRigType.Male,
        ["M_KufiHat"] = AvatarRigType.Male,
        ["M_Turban"] = AvatarRigType.Male,
        ["F_Hijab"] = AvatarRigType.Female,
        ["F_HeadScarf"] = AvatarRigType.Female,
    };

    /// <returns>Empty for none.</returns>
    public static string Normalize(string? id) => id?.Trim() ?? "";

    /// <summary>True also for none.</summary>
    public static bool IsConfigured(string? id) => Normalize(id) == "" || _wearers.ContainsKey(Normalize(id));

    /// <summary>True also for none.</summary>
    public static bool IsCompatibleWithRig(AvatarRigType rig, string? id) =>
        Normalize(id) == "" || (_wearers.TryGetValue(Normalize(id), out var wearer) && wearer == rig);
}
