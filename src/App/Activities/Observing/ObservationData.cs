using Mirevo.Engine.Packs.Assets;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Activities.Observing;

/// <summary>
/// A scene in which the learner notices how people behave. All texts are terms below its id: "who-listens/late" names the
/// behaviour "late", and "who-listens/late/description" explains it.
/// </summary>
public sealed record ObservationData : DataRecord
{
    /// <summary>Learning events are about it, too.</summary>
    public string ID { get; init; } = "observation";

    /// <summary>Who can be seen, for whoever edits it.</summary>
    public List<string> Characters { get; init; } = [];

    /// <summary>Its first section is the scene.</summary>
    public Script? Script { get; init; }

    public List<ObservationRound> Rounds { get; init; } = [];

    /// <summary>Learners with a headset read first how flags are raised.</summary>
    public bool ShowInstructions { get; init; } = true;

    /// <summary>What would leave a learner stuck, or be unfair to them.</summary>
    public IEnumerable<string> FindProblems() => Script?.Sections.FirstOrDefault() is { } scene
        ? Rounds.SelectMany(round => round.FindProblems(scene))
        : ["it has no scene"];
}
