/*
 * Waits until the learner looks at a target, and gives up after ExitTime. TimelineCR starts the
 * gaze tracking and asks HasLooked once a frame. When ReminderTime has passed it plays the
 * reminder section, if there is one, and starts the timer anew. The properties have to be set
 * before the timeline needs them.
 */
using System.Collections;
using Mirevo.Dialogs;
using Mirevo.SceneStaging.Gaze;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Waiting;

/// <summary>Waits for a look, reminds the learner once, and goes on without it after a while.</summary>
public sealed class WaitForGazeSequence : Sequence
{
    public string GazeTargetID { get; set; } = "";

    public Script? ReminderScript { get; set; }

    public string ReminderPart { get; set; } = "";

    public float ReminderTime { get; set; } = 3;

    public float ExitTime { get; set; } = 10;

    /// <summary>They have looked there.</summary>
    public bool LookingAtTarget { get; set; }

    protected override IEnumerator TimelineCR()
    {
        var script = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, ReminderScript);
        GazeTracking.Instance?.StartTracking();
        float timer = 0;
        bool reminderPlayed = false;
        while (!LookingAtTarget && timer <= ExitTime)
        {
            timer += World.Clock.Delta;
            LookingAtTarget = HasLooked();
            if (LookingAtTarget)
                yield break; // Others may go on measuring.
            yield return null;
            if (reminderPlayed || timer <= ReminderTime || script?.Sections.Find(one => one.ID == ReminderPart) is not { } section)
                continue;
            // The timer stands still during the reminder and then restarts. With 3 and 10 seconds,
            // the learner has about 13 seconds plus the length of the reminder.
            yield return AnimationManager.Instance?.PlaySection(section);
            (timer, reminderPlayed) = (0, true);
        }
        if (LookingAtTarget)
            GazeTracking.Instance?.StopTracking();
    }

    /// <summary>
    /// Either some gaze time on targets whose ID matches in part, or a path that begins with the ID
    /// and an underscore: "anna" fits "anna_head" but not "annabel_head".
    /// </summary>
    private bool HasLooked() => GazeTracking.SumGazeTimeForTargets(GazeTargetID, matchExactID: false) > 0
        || MVGazeTarget.GazeTargets.Any(target =>
            target.GazeTimer > 0 && target.FullPath.StartsWith($"{GazeTargetID}_", StringComparison.Ordinal));
}
