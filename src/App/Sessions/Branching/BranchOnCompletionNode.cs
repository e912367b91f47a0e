using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.Sessions.Branching;

/// <summary>Asks how far the learner has come.</summary>
public sealed class BranchOnCompletionNode : TwoWayNode
{
    public enum CompletionTypes
    {
        /// <summary>At least the <see cref="BranchOnCompletionNode.Percentage"/> of the unit is done.</summary>
        Percentage,
        Checkpoint,

        /// <summary>The course from which the unit was started is done.</summary>
        Pathway,
    }

    public CompletionTypes CompletionType { get; set; }

    /// <summary>0 to 100.</summary>
    public float Percentage { get; set; } = 100;

    public string CheckpointID { get; set; } = "";

    private static ContentTracker Selection => ContentTracker.Current;

    private static Session? Session => ScenarioManager.Instance?.CurrentSession;

    protected override bool Decide()
    {
        var progress = UserProfileManager.Instance!.UserProfile.ModuleProgression;
        return CompletionType switch
        {
            CompletionTypes.Percentage => Percentage
                <= progress.Get(Session?.ScenarioID, Selection.SelectedUniquePathwayUnitID, Selection.SelectedAssignmentID),
            CompletionTypes.Checkpoint =>
                Session?.GetCheckpointProgressState(CheckpointID) == Session.CheckpointProgressState.Complete,
            _ => UserSessionConfig.Current?.GetCourseByID(Selection.SelectedCourseID ?? "") is { } course
                && PathwayProgress.IsPathwayCompleted(course, progress),
        };
    }
}
