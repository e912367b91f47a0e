using System.Collections;
using Mirevo.Core.Errors;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions.Units;
using Mirevo.UI;
using Mirevo.UI.Placement;
using Mirevo.Voice.Sounds;

namespace Mirevo.SceneStaging.Steps;

/// <content>The change itself, in its order.</content>
public sealed partial class ChangeStagingSequence
{
    private IEnumerator SetStaging(Staging staging)
    {
        ScriptTarget.Rescan();
        yield return staging.FadeIn ? TransitionFX!.TransitionFXUp(1) : ScreenFade.Active?.FadeOutCR(1, affectAudio: false);
        var sign = StartRoutine(SayThatItLoadsCR());
        FadeRoomSound(isOn: false);
        yield return Wait.Seconds(SoundFade);

        yield return EnterRoomCR(staging);
        CameraLocationsManager.Instance?.InstantiateCameraLocations();
        LoadCast(staging);
        yield return SetupUserAvatar(staging);
        SetupCastAvatars(staging);
        yield return DressCast(staging);
        yield return SetupAudience(staging);
        yield return Rooms.LoadAndPlaceProps(staging);
        foreach (var panel in World.Scenes.FindAll<PositionForUser>())
            panel.SetPosition();
        yield return Wait.Seconds(Settling);

        SetupStartingDirection(staging);
        yield return Wait.Seconds(Settling);

        foreach (var screen in World.Scenes.FindAll<WorldSpaceDisplayScreen>())
            screen.ResetDisplay();
        SetupTriggers(staging);
        sign.Stop();
        SystemUIManager.HideLoading();
        FadeRoomSound(isOn: true);
        if (staging.PlayStagingSound)
            AudioController.Instance?.PlayUI(UISounds.Transition);
        if (staging.FadeIn)
            yield return TransitionFX!.TransitionFXDown(1.5f);
        if (staging.PlayStagingSound)
            yield return Wait.Seconds(1);
        Rooms.CurrentStaging = staging;
    }

    private static IEnumerator SayThatItLoadsCR()
    {
        yield return Wait.Seconds(LoadingDelay);
        SystemUIManager.ShowLoading();
    }

    /// <summary>A room that cannot be loaded leaves the learner only the way out.</summary>
    private IEnumerator EnterRoomCR(Staging staging)
    {
        if (staging.Scene == Rooms.LoadedEnvironmentRef && staging.Scene.IsValid)
            yield break;
        yield return Rooms.LoadEnvironment(staging.Scene);
        if (!staging.Scene.IsValid || Rooms.LoadedEnvironmentRef == staging.Scene)
            yield break;
        ErrorHandlingManager.Instance?.HandleError(
            ErrorConsts.DYNAMIC_CONTENT_CONFIG_MISSING, $"{staging.Scene} could not be loaded", hardpause: false);
        yield return Wait.Until(static () => false);
    }

    /// <summary>The learner's volume is on a scale of its own.</summary>
    private void FadeRoomSound(bool isOn)
    {
        float decibels = Mixer.CalculateDBFromLinear(Mixer.GetConfigVolumeForGroup(Mixer.Group.Environmental));
        _mixer?.Fade(Mixer.Group.Environmental, isOn ? Mixer.LinearFromDB(decibels) : 0, SoundFade);
    }
}
