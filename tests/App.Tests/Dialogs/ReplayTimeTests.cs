/*
 * Checks the arithmetic behind the replay's buttons, without a scene or a clock. One object turns
 * the lengths into start times, and another turns a button press into a request for a turn and a
 * moment within it, or into the end of the replay.
 */
using Mirevo.Dialogs.Replay;

namespace Mirevo.App.Tests.Dialogs;

/// <summary>Turns of 5, 8 and 6 seconds.</summary>
public sealed class ReplayTimeTests
{
    /// <summary>
    /// The turns begin at 0, 5 and 13, and the whole lasts 19 seconds.
    /// </summary>
    private static readonly DialogPlaybackTimeHandler _times = new([5, 8, 6]);

    [Fact]
    public void MarkersStandWhereTurnsBegin() => Assert.Equal([0, 5, 13], _times.TurnStartTimes);

    /// <param name="time">Seconds since the start of the first turn.</param>
    /// <param name="expected">Turn and seconds into it; "over", or nothing where the button does nothing.</param>
    [Theory]
    [InlineData("forward", 1, 8, "2 at 5")]
    [InlineData("forward", 2, 15, "2 at 6")]
    [InlineData("forward", 2, 18.95f, "")]
    [InlineData("back", 1, 8, "0 at 0")]
    [InlineData("back", 2, 18, "1 at 3")]
    [InlineData("back", 0, 0, "")]
    [InlineData("next", 1, 8, "2 at 0")]
    [InlineData("next", 2, 14, "over")]
    [InlineData("previous", 1, 8, "0 at 0")]
    [InlineData("previous", 0, 3, "0 at 0")]
    public void ButtonsLeadToAMoment(string button, int turn, float time, string expected)
    {
        // Forward and back move by 10 seconds across turns: 8 + 10 = 18, which is 5 seconds into
        // the turn that begins at 13. Going past the end stops at 19, or "2 at 6", and at 18.95
        // there is too little left to move at all.
        var navigation = new DialogPlaybackNavigationHandler(_times);
        switch (button)
        {
            case "forward":
                navigation.Forward(time);
                break;
            case "back":
                navigation.Rewind(time);
                break;
            case "next":
                navigation.Next(turn);
                break;
            default:
                navigation.Previous(turn);
                break;
        }
        // IsOver is asked first, since the end of the replay has no goal to show. An empty text
        // means that the button made no request.
        Assert.Equal(expected, navigation.IsOver ? "over" : navigation.TakeRequest() is { } goal ? $"{goal.Turn} at {goal.TimeInTurn}" : "");
    }
}
