/*
 * Runs the change of staging as one coroutine: it hides the picture, silences the room, loads the
 * environment, brings in people and props, and then lifts the cover again. TimelineCR starts
 * SetStaging, and the steps run strictly in sequence, because the later ones look up what the
 * earlier ones have loaded or placed. A room that fails to load, or one with too few places, ends
 * in a wait that does not finish. The steps for people are in the other half of the class and
 * share the same managers.
 */
using System.Collections;
using Mirevo.Core.Errors;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Components;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions;
using Mirevo.Sessions.Units;
using Mirevo.UI;
using Mirevo.UI.Placement;
using Mirevo.Voice.Sounds;

namespace Mirevo.SceneStaging.Steps;

/// <content>The change itself, in its order.</content>
public sealed partial class ChangeStagingSequence
{
    /// <summary>
    /// TimelineCR fills TransitionFX before it calls this and marks the sequence as done only after
    /// this has ended, so a stop in between makes OnDestroy bring back picture and sound.
    /// </summary>
    private IEnumerator SetStaging(Staging staging)
    {
        ScriptTarget.Rescan();
        yield return staging.FadeIn ? TransitionFX!.TransitionFXUp(1) : ScreenFade.Active?.FadeOutCR(1, affectAudio: false);
        // Runs alongside the steps below and shows the sign only if they take longer than
        // LoadingDelay, so a quick change passes without it.
        var sign = StartRoutine(SayThatItLoadsCR());
        FadeRoomSound(isOn: false);
        yield return Wait.Seconds(SoundFade);

        yield return EnterRoomCR(staging);
        CameraLocationsManager.Instance?.InstantiateCameraLocations();
        var seats = Rooms.PlanSeats(staging);
        // A null marks a character without a place: three characters planned as seat, seat, null
        // stop here, before any of the cast is loaded.
        if (seats.Contains(null))
            yield return OfferTheWayOutCR(ErrorConsts.ROOM_TOO_SMALL, $"{staging.Scene} has too few places for {staging.NumCharacters}");
        if (staging.ResetUserAvatar)
            ResetUserAvatar();
        yield return People.ReEmbodyUserAvatarFromProfile(); // Before the cast, in which they may have a twin.
        LoadCast(staging);
        yield return People.RemapAvatars(staging);
        InstallComponents();
        SeatLearner(staging);
        SetupCastAvatars(staging, seats);
        yield return DressCast(staging);
        yield return SetupAudience(staging);
        yield return Rooms.LoadAndPlaceProps(staging);
        InstallComponents();
        foreach (var panel in World.Scenes.FindAll<PositionForUser>())
            panel.SetPosition();
        yield return Wait.Seconds(Settling);

        SetupStartingDirection(staging);
        yield return Wait.Seconds(Settling);

        foreach (var screen in World.Scenes.FindAll<WorldSpaceDisplayScreen>())
            screen.ResetDisplay();
        SetupTriggers(staging);
        Leftovers.Clear(World);
        // Stopped before the sign is hidden; a routine still in its delay would otherwise show the
        // sign after the change.
        sign.Stop();
        SystemUIManager.HideLoading();
        FadeRoomSound(isOn: true);
        if (staging.PlayStagingSound)
            AudioController.Instance?.PlayUI(UISounds.Transition);
        if (staging.FadeIn)
            yield return TransitionFX!.TransitionFXDown(1.5f);
        if (staging.PlayStagingSound)
            yield return Wait.Seconds(1);
        // Set last, so until then Rooms keeps naming the staging from before.
        Rooms.CurrentStaging = staging;
    }

    /// <summary>Those of the unit, before anybody sits down: some wait for that.</summary>
    private static void InstallComponents() => HookManager.Instance?.Install(ScenarioManager.Instance?.CurrentScenario);

    private static IEnumerator SayThatItLoadsCR()
    {
        yield return Wait.Seconds(LoadingDelay);
        SystemUIManager.ShowLoading();
    }

    private IEnumerator EnterRoomCR(Staging staging)
    {
        // The same valid room is kept and not loaded again; only its people and props change.
        if (staging.Scene == Rooms.LoadedEnvironmentRef && staging.Scene.IsValid)
            yield break;
        yield return Rooms.LoadEnvironment(staging.Scene);
        // A staging without a valid scene passes here without an error; a valid one must by now be
        // the loaded room.
        if (!staging.Scene.IsValid || Rooms.LoadedEnvironmentRef == staging.Scene)
            yield break;
        yield return OfferTheWayOutCR(ErrorConsts.DYNAMIC_CONTENT_CONFIG_MISSING, $"{staging.Scene} could not be loaded");
    }

    /// <summary>It stays dark until the learner leaves.</summary>
    private static IEnumerator OfferTheWayOutCR(string errorCode, string detail)
    {
        ErrorHandlingManager.Instance?.HandleError(errorCode, detail, hardpause: false);
        // The condition never turns true, so nothing after the caller's yield runs; only the end
        // of the sequence ends this wait.
        yield return Wait.Until(static () => false);
    }

    /// <summary>The learner's volume is on a scale of its own.</summary>
    private void FadeRoomSound(bool isOn)
    {
        float decibels = Mixer.CalculateDBFromLinear(Mixer.GetConfigVolumeForGroup(Mixer.Group.Environmental));
        _mixer?.Fade(Mixer.Group.Environmental, isOn ? Mixer.LinearFromDB(decibels) : 0, SoundFade);
    }
}
