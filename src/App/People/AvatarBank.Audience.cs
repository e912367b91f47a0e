namespace Mirevo.People;

/// <content>Machines with little memory get smaller audiences.</content>
public sealed partial record AvatarBank
{
    private const long BytesPerMegabyte = 1024 * 1024;

    /// <summary>Megabytes up to which an audience is as small as can be.</summary>
    private const float LittleMemory = 5000;

    /// <summary>Megabytes from which on it is complete.</summary>
    private const float MuchMemory = 12000;

    /// <summary>Upper and lower case count the same.</summary>
    public LODAvatarInfo? FindLODAvatarInfoByID(string id) =>
        Audience.FirstOrDefault(info => info.ID.Equals(id, StringComparison.OrdinalIgnoreCase));

    /// <summary>Nobody sees themselves sit there.</summary>
    /// <param name="learner">The learner's own avatar, if they have one.</param>
    public List<LODAvatarInfo> GetAudienceFor(string? learner) =>
        [.. Audience.Where(info => !info.ID.Equals(learner, StringComparison.OrdinalIgnoreCase))];

    /// <summary>How many people fit on this machine.</summary>
    public static int LODAvatarCountToLoad(Vector2 minMaxAvatarAmount) =>
        LODAvatarCountToLoad(minMaxAvatarAmount, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / BytesPerMegabyte);

    public static int LODAvatarCountToLoad(Vector2 minMaxAvatarAmount, long megabytes)
    {
        var (min, max) = ((int)minMaxAvatarAmount.X, (int)minMaxAvatarAmount.Y);
        float share = Math.Clamp((megabytes - LittleMemory) / (MuchMemory - LittleMemory), 0, 1);
        int count = (int)MathF.Round(min + ((max - min) * share)); // A half goes to the even neighbour.
        MVLogger.Log($"Memory Size: {megabytes} MB, Avatar Count to Load: {count}");
        return count;
    }
}
