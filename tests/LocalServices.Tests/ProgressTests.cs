/*
 * Checks which of several sessions of one unit counts as the learner's progress, whatever the
 * order in which they arrive. Read turns each case into UnitProgress values and Orders lists their
 * permutations. Every order goes through UnitProgress.Choose directly and, by SendAndAsk, through
 * the running server and back out of the profile. Both ways must lead to the same session.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Mirevo.LocalServices.Profiles;

namespace Mirevo.LocalServices.Tests;

/// <summary>A learner plays one unit on several computers, and their sessions arrive in any order.</summary>
public sealed class ProgressTests(RunningServer server) : IClassFixture<RunningServer>
{
    /// <summary>
    /// All starts are counted from this one instant, so a session read twice has the same start.
    /// Minute 99 lies 39 minutes in the future.
    /// </summary>
    private static readonly DateTime _now = DateTime.UtcNow;

    /// <param name="sessions">
    /// Each with the minute in which it began, "again" if the learner chose to start the unit again, percent and seconds played.
    /// It is minute 60 now.
    /// </param>
    [Theory]
    [InlineData("1: 100% 60s, 2: 0% 0s", 0)]
    [InlineData("1: 50% 60s, 2: 50% 10s", 1)]
    [InlineData("1: 50% 90s, 1: 75% 60s", 1)]
    [InlineData("1: 50% 90s, 1: 50% 60s", 0)]
    [InlineData("1: 50% 60s, 1: 50% 60s", 1)]
    [InlineData("1: 100% 60s, 2 again: 0% 0s", 1)]
    [InlineData("1: 100% 60s, 2 again: 25% 9s, 3 again: 0% 0s", 2)]
    [InlineData("1: 50% 60s, 2 again: 0% 0s, 3: 25% 9s", 2)] // The third began on a computer that knew of none.
    [InlineData("1: 100% 60s, 2 again: 50% 9s, 3: 25% 9s", 1)]
    [InlineData("5: 10% 9s, 99: 10% 9s", 0)] // A clock was wrong.
    [InlineData("5: 10% 9s, 99: 50% 9s", 1)]
    [InlineData("5: 50% 9s, 99 again: 10% 9s", 0)]
    [InlineData("98: 100% 9s, 99 again: 0% 0s", 1)]
    public async Task TheSameSessionCountsInWhateverOrderTheyArrive(string sessions, int expected)
    {
        var all = sessions.Split(", ").Select(Read).ToList();
        foreach (var order in Orders(all))
        {
            // The first session is appended once more at the end: a duplicate that comes late must
            // not change the choice.
            Assert.Equal(all[expected], UnitProgress.Choose([.. order, order[0]], static one => one, _now));
            var answer = await SendAndAsk(order);
            // The restart time is left out of the comparison, so the server may answer with
            // another one than the chosen session had.
            Assert.Equal(all[expected] with { Restart = null }, answer with { Restart = null });
            // Whichever of them a computer has, it takes over the answer.
            Assert.All(all, one => Assert.True(answer.CountsOver(one, _now), $"{answer} does not replace {one}"));
        }
    }

    private static UnitProgress Read(string text)
    {
        // "2 again: 25% 9s" leaves the numbers 2, 25 and 9 once pieces without a leading digit are
        // dropped. The start is then 58 minutes ago.
        string[] parts = text.Split(' ', ':', '%', 's');
        var numbers = parts.Where(static part => part.Length > 0 && char.IsDigit(part[0])).Select(static part => int.Parse(part, CultureInfo.InvariantCulture)).ToList();
        var start = _now.AddMinutes(numbers[0] - 60);
        return new UnitProgress(start, text.Contains("again") ? start : null, numbers[1], IsCompleted: false, numbers[2]);
    }

    /// <summary>
    /// Puts each session first in turn and appends every order of the rest, so three sessions give
    /// six lists. A list of one or none ends the recursion.
    /// </summary>
    private static IEnumerable<List<UnitProgress>> Orders(List<UnitProgress> all) => all.Count <= 1 ? [all] : Enumerable.Range(0, all.Count)
        .SelectMany(i => Orders([.. all[..i], .. all[(i + 1)..]]).Select(rest => (List<UnitProgress>)[all[i], .. rest]));

    /// <summary>States of one session go to the same place.</summary>
    private async Task<UnitProgress> SendAndAsk(List<UnitProgress> states)
    {
        // A new name for each call keeps the sessions of earlier orders out of this answer, since
        // the user and the server stay the same.
        string module = $"unit-{Guid.NewGuid():N}";
        var ids = new Dictionary<DateTime, string>();
        foreach (var state in states)
        {
            // Sessions are told apart by their start alone: "1: 50% 90s, 1: 75% 60s" opens one
            // session and sends it two states.
            if (!ids.TryGetValue(state.Start, out string? id))
            {
                var started = await server.Post("sessions", new { user = "sam", module, deviceType = "WINDOWS", skipped = false });
                ids[state.Start] = id = (string)started["sessionID"]!;
            }
            await server.Post($"sessions/{id}/state", new { snapshot = Write(module, state), skipped = false });
        }
        var profile = await server.Get("users/sam/profile");
        // Each item is a string that itself holds JSON, in the shape that Write gave it. Single
        // fails if the profile has several sessions for this unit, or none.
        var session = profile["sessions"]!.AsArray().Select(static one => JsonNode.Parse((string)one!)!).Single(one => (string)one["scenarioID"]! == module);
        return new UnitProgress(
            (DateTime)session["startDateTime"]!,
            (DateTime?)session["restartDateTime"],
            (float)session["passedCheckpoints"]![0]!["modulePercentage"]!,
            IsCompleted: false,
            (float)session["secondsPlayed"]!);
    }

    /// <summary>
    /// These names must match the ones that SendAndAsk reads back.
    /// </summary>
    private static string Write(string module, UnitProgress state) => JsonSerializer.Serialize(new
    {
        scenarioID = module,
        startDateTime = state.Start,
        restartDateTime = state.Restart,
        secondsPlayed = state.SecondsPlayed,
        passedCheckpoints = new[] { new { modulePercentage = state.Percentage, complete = true, percentageType = 0 } },
    });
}
