/*
 * Branches the graph by the current score of a round. On entry, ExitVia finds the first range that
 * holds the score, and the step leaves at once through the port with that range's position.
 */
using System.Globalization;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Observing;

/// <summary>Leads on by how many behaviours the learner noticed in a round.</summary>
public sealed class ObservationOutputNode : StepNode
{
    public ObservationRound? ObservationRound { get; set; }

    /// <summary>The lowest and the highest score of each way out, such as "3:5". Other scores take the first.</summary>
    public List<string> Outcomes { get; set; } = [];

    /// <summary>
    /// Ports are numbered from 0 by position, so reordering the ranges changes which port each one
    /// leads to.
    /// </summary>
    public override IEnumerable<string> Outputs => Outcomes.Select(static (_, number) => PortOf(number));

    public override IEnumerable<string> Problems
    {
        get
        {
            if (ObservationRound is null)
                yield return "it has no round";
            foreach (string range in Outcomes.Where(static range => Read(range) is null))
                yield return $"\"{range}\" is no range such as \"3:5\"";
        }
    }

    public override void OnEnter()
    {
        base.OnEnter();
        OnExit(PortOf(ExitVia()));
    }

    public int ExitVia()
    {
        int score = ObservationRound!.CurrentScore;
        // Both ends count. With "0:2" and "3:5", a score of 4 gives 1; a score of 9 finds nothing,
        // and Max turns the -1 into 0. Where ranges overlap, the earlier one wins.
        return Math.Max(0, Outcomes.FindIndex(range => Read(range) is var (lowest, highest) && lowest <= score && score <= highest));
    }

    private static string PortOf(int number) => $"outputs {number}";

    /// <summary>
    /// Null if there is no colon or a number cannot be read; such a range matches no score.
    /// Anything after a second colon is ignored.
    /// </summary>
    private static (int Lowest, int Highest)? Read(string range) =>
        range.Split(':') is [var lowest, var highest, ..]
        && int.TryParse(lowest, CultureInfo.InvariantCulture, out int min)
        && int.TryParse(highest, CultureInfo.InvariantCulture, out int max)
            ? (min, max)
            : null;
}
