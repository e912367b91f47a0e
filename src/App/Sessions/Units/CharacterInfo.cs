namespace Mirevo.Sessions.Units;

/// <summary>Who plays a character, where they sit and how they sound.</summary>
public sealed record CharacterInfo
{
    public string? AvatarName { get; init; }

    public string? AvatarID { get; init; }

    public string? VoiceID { get; init; }

    public string? Seat { get; init; }

    public string? OutfitID { get; init; }
}
