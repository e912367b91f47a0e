namespace Mirevo.Dialogs.Replay;

/// <summary>Finds where the buttons of the replay bar lead. Whoever replays goes there in the next frame.</summary>
public sealed class DialogPlaybackNavigationHandler(DialogPlaybackTimeHandler times)
{
    private const float Jump = 10;

    /// <summary>Seconds before the end from which on nothing lies ahead.</summary>
    private const float End = 0.1f;

    /// <summary>Where the learner wants to be, with the seconds into that turn. Until it is taken, other wishes do not count.</summary>
    public (int Turn, float TimeInTurn)? Request { get; private set; }

    /// <summary>The learner has seen enough.</summary>
    public bool IsOver { get; private set; }

    public (int Turn, float TimeInTurn)? TakeRequest()
    {
        var request = Request;
        Request = null;
        return request;
    }

    public void Close() => IsOver = true;

    /// <summary>After the last turn, the replay is over.</summary>
    public void Next(int turn)
    {
        if (Request is null && turn >= times.Count - 1)
            IsOver = true;
        else
            Request ??= (turn + 1, 0);
    }

    public void Previous(int turn) => Request ??= (Math.Max(0, turn - 1), 0);

    /// <param name="time">Seconds since the start of the first turn.</param>
    public void Rewind(float time)
    {
        if (time > 0)
            Request ??= times.FindTurnAtTime(Math.Max(0, time - Jump));
    }

    /// <inheritdoc cref="Rewind"/>
    public void Forward(float time)
    {
        if (time < times.TotalDuration - End)
            Request ??= times.FindTurnAtTime(time + Jump);
    }
}
