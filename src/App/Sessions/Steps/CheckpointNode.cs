using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Marks how far the learner has come: from here a unit can be continued, and menus list it.</summary>
public sealed class CheckpointNode : StepNode
{
    /// <summary>Ends the checkpoint before it by itself.</summary>
    private const string CompleteID = "complete";

    /// <summary>May hold placeholders.</summary>
    public string ID { get; set; } = "";

    public PercentageType PercentageType { get; set; }

    /// <summary>0 to 100: the unit's progress here, or what is added to it.</summary>
    public float ModulePercentage { get; set; }

    public bool AppearsOnMenu { get; set; } = true;

    /// <summary>The menu shows it as its start button.</summary>
    public bool SpecialStartButton { get; set; }

    /// <summary>The menu shows it as its last entry.</summary>
    public bool SpecialFinishCheckpoint { get; set; }

    public bool AppearsOnProgressionEvenIfNotOnMenu { get; set; }

    /// <summary>Complete as soon as it is reached.</summary>
    public bool CompleteNow { get; set; }

    /// <summary>The learner has to speak from here on.</summary>
    public bool RequiresVoiceInput { get; set; }

    /// <summary>Its place on the menu.</summary>
    public string OrderID { get; set; } = "";

    public CheckpointCategory Category { get; set; }

    /// <summary>Sent with the event; may hold placeholders.</summary>
    public string Context { get; set; } = "";

    /// <summary>Who comes here has completed the checkpoint before.</summary>
    public bool CompleteLastCheckpoint { get; set; } = true;

    public float CalculatePercentageAfterCompletion(float currentPercentage) => Math.Clamp(
        ModulePercentage + (PercentageType == PercentageType.Relative ? currentPercentage : 0), 0, 100);

    public override void OnEnter()
    {
        base.OnEnter();
        if (ScenarioManager.Instance is not { CurrentSession: { } session, CurrentUnitInfo: { } unit } manager)
        {
            Halt("needs a session.");
            return;
        }
        if (manager.IsInExercise)
        {
            OnExit("exit"); // The learner goes on from a checkpoint of the unit around it.
            return;
        }
        if (unit.IsOnboardingUnit && MathF.Abs(ModulePercentage - 100) < 0.001f)
            CompleteOnboarding(session);
        if (UserProfileManager.Instance?.IsCheckpointAvailableToUser(unit.ID, ID) == false)
        {
            MVLogger.Log($"Checkpoint disabled, skipped {ID}", LogClassification.Step);
            OnSkip();
            return;
        }
        Pass(session);
        manager.SaveCurrentSessionToLocalStorage();
        Report(session);
        MVLogger.Log($"User passed checkpoint {ID}", LogClassification.Step);
        DashboardReporter.SetUnitMetadata("CHECKPOINT_ID", ID);
        OnExit("exit");
    }

    private static void CompleteOnboarding(Session session)
    {
        if (UserProfileManager.Instance is not { } profiles)
            return;
        profiles.UserProfile.CompletedOnboarding = true;
        CheckpointReport.Send(session, "onboarding", 0);
        profiles.Save(syncToServer: true);
    }

    private void Pass(Session session)
    {
        session.PassCheckpoint(StateManagement.GetStateString(ID), ModulePercentage, CompleteLastCheckpoint, PercentageType);
        if (CompleteNow || ID.Equals(CompleteID, StringComparison.OrdinalIgnoreCase))
            session.CompleteLastCheckpoint();
    }

    private void Report(Session session)
    {
        float progress = UserProfileManager.Instance?.UserProfile.ModuleProgression.Update(
            session.ScenarioID, session.UnitID, session.AssignmentID, ModulePercentage, PercentageType) ?? 0;
        string id = StateManagement.GetStateString(ID);
        CheckpointReport.Send(session, id, (int)MathF.Ceiling(ModulePercentage));
        var passed = new PassedEvent(
            session.SecondsPlayed, ModulePercentage, progress, StateManagement.GetStateString(Context));
        ReportingManager.Post(Verbs.Passed, id, passed);
    }
}
