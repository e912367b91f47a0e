using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Environments;

namespace Mirevo.Dialogs.Hooks;

/// <summary>Lets people change seats when certain lines begin.</summary>
public sealed class CharacterHooks : SpeechPartHook
{
    public IReadOnlyList<CharacterHookInfo> CharacterHookInfo { get; init; } = [];

    protected override void OnSpeechChange(string id)
    {
        foreach (var hook in CharacterHookInfo.Where(hook => hook.ID == id))
        {
            if (hook.Fade)
                StartRoutine(PlaceInDarkCR(hook));
            else
                Place(hook);
        }
    }

    private static void Place(CharacterHookInfo hook) =>
        AvatarManager.Instance?.GetAvatar(hook.CharacterName)?.PlaceInSeat(EnvironmentManager.Instance?.GetSeat(hook.Seat));

    private static IEnumerator PlaceInDarkCR(CharacterHookInfo hook)
    {
        yield return ScreenFade.Active?.FadeOutCR();
        Place(hook);
        yield return Wait.Seconds(hook.DelayTime);
        yield return ScreenFade.Active?.FadeInCR();
    }
}

/// <param name="ID">That of a line.</param>
/// <param name="Fade">They change seats in the dark.</param>
/// <param name="DelayTime">Seconds that it stays dark.</param>
public sealed record CharacterHookInfo(string ID, string CharacterName, string Seat, bool Fade = false, float DelayTime = 0);
