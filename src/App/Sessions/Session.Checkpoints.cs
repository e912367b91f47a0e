using Mirevo.Sessions.Units;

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

    /// <summary>Passing a checkpoint again only makes it the current one.</summary>
    public void PassCheckpoint(string id, float percentage, bool completeLastCheckpoint, PercentageType percentageType)
    {
        LastPassedCheckpoint = CurrentCheckpointID = id;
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
    public float PercentageComplete()
    {
        float result = 0;
        foreach (var passed in PassedCheckpoints.Where(static passed => passed.Complete))
        {
            result = passed.PercentageType == PercentageType.Relative
                ? result + passed.ModulePercentage
                : Math.Max(result, passed.ModulePercentage);
        }
        return result;
    }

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
