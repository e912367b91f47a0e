using Mirevo.Engine;
using Mirevo.LocalServices.Profiles;
using Mirevo.Sessions.Units;
using Newtonsoft.Json;

namespace Mirevo.Sessions;

/// <content>How far the learner has come.</content>
public sealed partial class Session
{
    public enum CheckpointProgressState
    {
        NotPassed,
        Passed,
        Complete,
        Disabled,
        Current,
    }

    /// <summary>What decides which of several sessions of a unit counts.</summary>
    [JsonIgnore]
    public UnitProgress Progress => new(
        StartDateTime.ToUniversalTime(), RestartDateTime?.ToUniversalTime(), PercentageComplete(), Completed, SecondsPlayed);

    /// <inheritdoc cref="UnitProgress.IsFurtherThan"/>
    public bool IsFurtherThan(Session other) => Progress.IsFurtherThan(other.Progress, World.Current.Clock.UtcNow);

    /// <inheritdoc cref="UnitProgress.CountsOver"/>
    public bool CountsOver(Session other) => Progress.CountsOver(other.Progress, World.Current.Clock.UtcNow);

    /// <summary>The learner chose to start the unit again, and has given up what they had reached.</summary>
    /// <param name="before">What was saved of it, if anything.</param>
    public void ReplaceAllBefore(Session? before)
    {
        // That may have begun on a computer whose clock is ahead.
        if (before is not null && before.StartDateTime.ToUniversalTime() >= StartDateTime.ToUniversalTime())
            StartDateTime = before.StartDateTime.AddMilliseconds(1);
        RestartDateTime = StartDateTime;
    }

    /// <summary>Passing a checkpoint again only makes it the current one.</summary>
    public void PassCheckpoint(string id, float percentage, bool completeLastCheckpoint, PercentageType percentageType)
    {
        LastPassedCheckpoint = CurrentCheckpointID = id;
        (StateBefore ??= [])[id] = new(State);
        if (PassedCheckpoints.Exists(passed => passed.ID == id))
            return;
        if (completeLastCheckpoint)
            CompleteLastCheckpoint();
        PassedCheckpoints.Add(new CheckpointStatus
        {
            ID = id,
            ModulePercentage = percentage,
            TimePassed = SecondsPlayed,
            PercentageType = percentageType,
        });
    }

    public void CompleteLastCheckpoint()
    {
        if (PassedCheckpoints.Count > 0)
            PassedCheckpoints[^1].Complete = true;
    }

    public void Complete()
    {
        CompleteLastCheckpoint();
        Completed = true;
        CompleteDateTime = StoredTime.Now;
    }

    public void SetCurrentCheckpoint(string? checkpointID) => CurrentCheckpointID = checkpointID;

    public CheckpointProgressState GetCheckpointProgressState(string id)
    {
        if (Keys.DebugMode.Value)
            return CheckpointProgressState.Complete;
        return PassedCheckpoints.Find(passed => passed.ID == id) switch
        {
            null => CheckpointProgressState.NotPassed,
            { Complete: true } => CheckpointProgressState.Complete,
            _ => CheckpointProgressState.Passed,
        };
    }

    /// <summary>Progress by the completed checkpoints, in the order in which they were passed.</summary>
    public float PercentageComplete() => UnitProgress.Add(PassedCheckpoints.Where(static passed => passed.Complete)
        .Select(static passed => (passed.ModulePercentage, passed.PercentageType == PercentageType.Relative)));

    /// <summary>Brings sessions of the first version up to date, which lack how their percentages count.</summary>
    public void UpdatePassedCheckpoints(Scenario scenario)
    {
        var nodes = scenario.GetOrderedCheckpointNodes(includeNotOnMenu: false);
        foreach (var passed in PassedCheckpoints)
        {
            if (nodes.Find(node => node.ID == passed.ID) is not { } node)
                continue;
            passed.PercentageType = node.PercentageType;
            passed.ModulePercentage = node.ModulePercentage;
        }
    }
}
