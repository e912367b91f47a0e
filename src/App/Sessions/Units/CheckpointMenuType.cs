namespace Mirevo.Sessions.Units;

/// <summary>How the menu of a unit's checkpoints is laid out.</summary>
public enum CheckpointMenuType
{
    Column,
    Grid,
    Modular,
    HorizontalGrid,
}

/// <summary>A checkpoint that opens when others were passed.</summary>
public sealed record LockedSettings(string LockedCheckpoint, List<string> UnlockCheckpointWhenPassed);
