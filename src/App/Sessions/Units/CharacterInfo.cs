namespace Mirevo.Sessions.Units;

/// <summary>Who plays a character, where they sit and how they sound.</summary>
public sealed record CharacterInfo
{
    // People type these at the backend, blanks included.
    public string? AvatarName { get; init => field = value?.Trim(); }

    public string? AvatarID { get; init => field = value?.Trim(); }

    public string? VoiceID { get; init => field = value?.Trim(); }

    /// <summary>Whoever has none, or one that the room lacks, gets the next free place.</summary>
    public string? Seat { get; init => field = value?.Trim(); }

    public string? OutfitID { get; init => field = value?.Trim(); }
}
