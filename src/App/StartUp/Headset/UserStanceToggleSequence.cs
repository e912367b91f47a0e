/*
 * Asks for the learner's stance in one dialog, tells them in a second one to get ready, and then
 * moves the rig or the embodied avatar to the seat that belongs to the answer. The answer lies in
 * a Memory kept for the learner's stay, not in the sequence, so a later instance finds it in
 * ShouldSkip. Bound checks are off while DetectTransition runs, and default hands are shown while
 * the questions are asked.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.StartUp.Headset;

/// <summary>
/// Asks whether the learner sits or stands, and puts them into a seat with their body, or at a place to stand. Who has said
/// that they sit is not asked again as long as they are here.
/// </summary>
public sealed class UserStanceToggleSequence : Sequence
{
    /// <summary>Seconds in which learners move their chair before they can say that they are ready.</summary>
    private const float ReadyDelay = 3;

    /// <summary>
    /// The names are part of the localisation terms that DisplayTransitionPopup builds, so renaming
    /// one breaks the lookup. The first, none, is what a new Memory holds.
    /// </summary>
    public enum UserChoice
    {
        none,
        sitting,
        standing,
    }

    public string ID { get; set; } = "";

    public string TranslationID { get; set; } = "";

    public string StandingAvatarSeat { get; set; } = "";

    public string SittingAvatarSeat { get; set; } = "";

    public bool FirstTimeRunning { get; set; }

    private static UserChoice Choice
    {
        get => Stay.OfLearner.Get<Memory>().Choice;
        set => Stay.OfLearner.Get<Memory>().Choice = value;
    }

    /// <summary>
    /// Not a mere query: with FirstTimeRunning it also wipes the remembered answer. Who stands is
    /// asked again each time, as only sitting skips.
    /// </summary>
    public override bool ShouldSkip()
    {
        if (FirstTimeRunning)
            Choice = UserChoice.none;
        return Choice == UserChoice.sitting;
    }

    protected override IEnumerator TimelineCR()
    {
        (AppSettings.SoftPauseAllowed, AppSettings.HardPauseAllowed) = (false, false);
        yield return DetectTransition();
    }

    /// <summary>
    /// Turns the checks on again also when the sequence is destroyed before DetectTransition has
    /// come to its end.
    /// </summary>
    protected override void OnDestroy() => AppSettings.DisableBoundChecks = false;

    private IEnumerator DetectTransition()
    {
        AppSettings.DisableBoundChecks = true;
        var (rigs, people) = (PlayerRigManager.Instance!, AvatarManager.Instance!);
        if (!rigs.IsShowingDefaultHands())
        {
            people.GetCurrentlyEmbodiedAvatar()?.SetBodyForFirstPersonPoV(true, hideBody: true);
            rigs.ShowDefaultHands(true);
        }
        // Kept as the way back if the question yields no stance: the learner then returns to this
        // seat.
        string currentSeat = people.UserAvatar?.CurrentSeat?.Object.Name ?? "";
        yield return DisplayNotificationPopup();
        // Who sits is told to get ready each time, who stands only when FirstTimeRunning is set.
        if (FirstTimeRunning || Choice == UserChoice.sitting)
            yield return DisplayTransitionPopup(Choice);
        SetupUserAvatar(Choice switch
        {
            UserChoice.standing => StandingAvatarSeat,
            UserChoice.sitting => SittingAvatarSeat,
            _ => currentSeat,
        });
        rigs.ActiveRig.Recenter(affectAudio: true);
        AppSettings.DisableBoundChecks = false;
    }

    private IEnumerator DisplayNotificationPopup()
    {
        // Without a text there is no question, and an earlier answer stays as it is.
        if (Localisation.GetText($"{TranslationID}/text").Length == 0)
            yield break;
        var dialog = AddQuestion($"{TranslationID}/text", $"{TranslationID}/button1", $"{TranslationID}/button2");
        yield return dialog.RunCR();
        // The options count from 0 in the order of the buttons: button1 is sitting, button2
        // standing.
        Choice = dialog.SelectedOption switch { 0 => UserChoice.sitting, 1 => UserChoice.standing, _ => UserChoice.none };
        dialog.Object.Destroy();
    }

    private IEnumerator DisplayTransitionPopup(UserChoice stance)
    {
        // For ID "intro" and a seated learner this is "intro/sitting/text".
        string text = $"{ID}/{stance}/text";
        if (Localisation.GetText(text).Length == 0)
            yield break;
        var dialog = AddQuestion(text);
        // Started beside the dialog and not waited for: the dialog has to be open without a button
        // while the delay runs, and then gets the same text again with one.
        StartRoutine(OfferReadyCR(dialog, text, $"{ID}/{stance}/ready"));
        yield return dialog.RunCR();
        dialog.Object.Destroy();
    }

    private static IEnumerator OfferReadyCR(DialogUI dialog, string text, string button)
    {
        yield return Wait.Seconds(ReadyDelay);
        dialog.PopulateWithLocalisationIDs(null, text, button);
    }

    private DialogUI AddQuestion(string text, string? button1 = null, string? button2 = null)
    {
        var dialog = this.AddDialog<DialogUI>("Stance");
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.PopulateWithLocalisationIDs(null, text, button1, button2);
        return dialog;
    }

    /// <summary>In an unknown seat, learners stay where they are.</summary>
    private static void SetupUserAvatar(string seatName)
    {
        var rigs = PlayerRigManager.Instance!;
        var avatar = AvatarManager.Instance!.UserAvatar;
        // The named seat, else the one the avatar has now; with neither, nothing is moved.
        var seat = EnvironmentManager.Instance?.GetSeat(seatName) ?? avatar?.CurrentSeat;
        if (seat is null)
            return;
        // Without an avatar even a seat for sitting takes the way below, which moves only the rig.
        if (avatar is not null && !seat.StandingSeat)
        {
            avatar.SetEmbodied(true);
            avatar.PlaceInSeat(seat);
            rigs.ActiveRig.SwitchToAvatarsPoV(avatar, PlayerRig.PoVMode.Embodied);
            return;
        }
        // A standing avatar's eyes are measured from the seat's position: at height 0 with an eye
        // height of 1.7 they are at 1.7.
        var eyes = avatar is null
            ? PlayerRig.FindEyesIn(seat)
            : seat.Transform.Position + (Vector3.UnitY * avatar.EyeHeightWhenStanding);
        rigs.ActiveRig.Transport(eyes, seat.Transform.Rotation, instant: true, recenterOnTransport: true);
        rigs.ShowDefaultHands(true);
        avatar?.StopPuppeting();
    }

    private sealed class Memory
    {
        public UserChoice Choice { get; set; }
    }
}
