namespace Mirevo.Dialogs.Recording;

/// <summary>A recorded conversation as a whole.</summary>
public sealed record DialogSessionData
{
    public string SessionId { get; init; } = "";

    /// <summary>What the conversation was.</summary>
    public string DialogId { get; init; } = "";

    public string UserId { get; init; } = "";

    public DateTime RecordedAt { get; init; }

    public List<DialogTurnMetadata> Turns { get; init; } = [];
}

/// <summary>An entry in the list of a conversation's turns.</summary>
public sealed record DialogTurnMetadata(string TurnId, DialogTurnType TurnType, float StartTime, float Duration, DateTime RecordedAt)
{
    public static DialogTurnMetadata Of(DialogTurnData turn) =>
        new(turn.TurnId, turn.TurnType, turn.StartTime, turn.Duration, turn.RecordedAt);
}
