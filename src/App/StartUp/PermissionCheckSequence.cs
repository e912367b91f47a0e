/*
 * Finds out whether the microphone may be used and, if not, asks the learner once in a run. With
 * permission granted, the sequence ends at once. Otherwise a dialog offers to ask the system or to
 * decline: the first leads to Ask, the second to going on without a microphone and a short test
 * whose result is reported as user metadata.
 */
using System.Collections;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Recording;
using Mirevo.Voice.Recording;

namespace Mirevo.StartUp;

/// <summary>Sees to it that the learner can be heard, or knows that they cannot. It goes on either way.</summary>
public sealed class PermissionCheckSequence : Sequence
{
    /// <summary>What <see cref="RunMemory"/> calls it.</summary>
    public const string Asked = "microphone";

    /// <summary>Preference of a learner who has answered, also in vain: they are not asked at every start.</summary>
    private const string Answered = "microphoneAnswered";

    private const string MicrophoneID = "MICROPHONE_ID";
    private const string Permissions = "MICROPHONE_PERMISSIONS";
    /// <summary>
    /// Both the error message that TestCR compares with and the value it reports, so changing the
    /// text changes which failures are recognised.
    /// </summary>
    private const string NoMicrophone = "No microphone found";
    private const float TestTime = 2;

    private static MVMicrophone Microphone => MVMicrophone.Instance!;

    public override bool ShouldSkip() => RunMemory.Current.Knows(Asked);

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        RunMemory.Current.Note(Asked);
        // The query has to finish before PermissionState is read below.
        yield return Microphone.HasPermission();
        if (Microphone.PermissionState == MVMicrophone.PermissionStates.GRANTED)
            yield break;
        // On a shared device the stored answer is passed over, and the dialog comes in each run.
        if (Preferences.HasKey(Answered) && !AppSettings.SharedDevice)
        {
            VoiceCheck.GoOnWithoutMicrophone();
            yield break;
        }
        var dialog = this.AddDialog<DialogUI>("Permission");
        dialog.AddTexts();
        dialog.AddAnswers();
        const string Terms = "dialog/permission";
        dialog.PopulateWithLocalisationIDs(
            $"{Terms}/header", $"{Terms}/text", $"{Terms}/askButton", $"{Terms}/declineButton");
        yield return dialog.RunCR();
        // Stored whichever button was chosen, and before the system has been asked.
        Preferences.SetString(Answered, "true");
        Preferences.Save();
        yield return ScreenFade.Active?.FadeOutCR();
        // Option 0 is the first button, askButton.
        if (dialog.SelectedOption == 0)
        {
            Ask();
            yield break;
        }
        VoiceCheck.GoOnWithoutMicrophone();
        // The test still runs after a refusal; its result goes to the dashboard and changes
        // nothing in the way on.
        yield return TestCR();
    }

    private static void Ask()
    {
        Microphone.AskUserPermission(onComplete: null);
        bool isGranted = Microphone.HasMicrophonePermission();
        MVLogger.Log($"[PermissionCheckSequence] Permission request complete. Granted: {isGranted}");
        if (!isGranted)
            SystemUIManager.ShowNotification(Localisation.GetText("dialog/permission/stillNone"), Motion.Notification);
    }

    private static IEnumerator TestCR()
    {
        // Filled by the callback during the test. If it is still null afterwards, nothing is
        // reported.
        MicrophoneTestResult? result = null;
        yield return Microphone.TestMicrophoneAccess(answer => result = answer, TestTime);
        if (result is null)
            yield break;
        if (result.Success)
        {
            DashboardReporter.SetUserMetadata(Permissions, "true");
            if (!string.IsNullOrEmpty(result.DeviceName))
                DashboardReporter.SetUserMetadata(MicrophoneID, result.DeviceName);
        }
        else if (result.ErrorMessage == NoMicrophone)
        {
            // Takes the place of the device name under the same key, as "Timed Out" does below.
            DashboardReporter.SetUserMetadata(MicrophoneID, NoMicrophone);
        }
        else if (result.TimedOut)
        {
            DashboardReporter.SetUserMetadata(MicrophoneID, "Timed Out");
        }
        else
        {
            // A failure that is neither a missing microphone nor a timeout is reported as missing
            // permission.
            DashboardReporter.SetUserMetadata(Permissions, "false");
        }
    }
}
