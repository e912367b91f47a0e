namespace Mirevo.Sessions.Units;

/// <summary>How an audience fills the free seats.</summary>
public sealed record LODAvatarSystemSetupData
{
    public enum FillTypes
    {
        NearestFirst,
        Random,
    }

    /// <summary>-1 for as many as there are seats.</summary>
    public int MaxNumberOfAvatars { get; init; } = -1;

    public FillTypes FillType { get; init; }

    /// <summary>The character whom the first ones sit near.</summary>
    public string NearestObjectToBeSeatTo { get; init; } = "user";

    /// <summary>"user" or the id of a gaze target; empty for nothing in particular.</summary>
    public string LookAtTarget { get; init; } = "";

    /// <summary>Seats that stay free, for whoever comes later.</summary>
    public string[] FreeSeats { get; init; } = [];

    public bool UseCustomMemory { get; init; }

    /// <summary>Megabytes.</summary>
    public int CustomMemorySize { get; init; } = 7000;
}
