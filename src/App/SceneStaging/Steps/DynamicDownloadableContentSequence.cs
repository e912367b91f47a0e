/*
 * Downloads rooms and people one after another, or takes down what is loaded, depending on the
 * mode in Settings. The node that creates the sequence sets Settings, and TimelineCR picks the
 * coroutine from it. Failures go through ShowErrorPopup, which writes to the log and shows the
 * learner a text, after which the loop moves on to the next id.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Core.Errors;
using Mirevo.SceneStaging.Environments;
using Mirevo.Sessions.Packs;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Fetches rooms and people that the unit's own pack does not name. Each failure is told, and the step goes on.</summary>
public sealed class DynamicDownloadableContentSequence : Sequence
{
    /// <summary>
    /// Prefix of the localisation keys: with "avatar/error" it makes
    /// "dynamicContent/download/avatar/error".
    /// </summary>
    private const string Terms = "dynamicContent/download";
    private const float UnloadFadeSeconds = 1;

    public enum Mode
    {
        Load,
        Unload,
    }

    /// <summary>Null if nobody has said what to fetch.</summary>
    public Config? Settings { get; set; }

    private static AddressablesManager Packs => AddressablesManager.Current;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        // This method has no yield of its own, so the check and the error happen as soon as it is
        // called, not at the first step of the coroutine.
        if (Settings is null)
        {
            ErrorHandlingManager.Instance?.HandleError(
                ErrorConsts.DYNAMIC_CONTENT_CONFIG_MISSING, "No DynamicDownloadableContentData found");
            // An enumerator without elements, so the timeline ends at once and has nothing to wait
            // for.
            return Array.Empty<object>().GetEnumerator();
        }
        return Settings.Mode == Mode.Load ? DownloadData(Settings) : UnloadAndReleaseAll();
    }

    private static IEnumerator DownloadData(Config config)
    {
        // An empty list is reported but does not end the step: its loop below does nothing, and
        // the other list is still fetched.
        if (config.Environments.Count == 0)
            yield return ShowErrorPopup("environment/null", "Customisation Object Returned Null: Check EnvironmentKey or Backend");
        if (config.Avatars.Count == 0)
            yield return ShowErrorPopup("avatar/null", "Customisation Object Returned Null: Check AvatarKey or Backend");
        foreach (string id in config.Environments)
        {
            var download = Packs.DownloadSceneBasicAsync(EnvironmentBank.Current.GetSceneReference(id));
            yield return SystemUIManager.LoadCR(download);
            // The result is read only after the yield on LoadCR has ended, so that GetResult need
            // not block the main thread on a running download.
            if (!download.GetAwaiter().GetResult().Passed)
                yield return ShowErrorPopup("environment/error", $"Failed to download environment: {id}");
        }
        foreach (string id in config.Avatars)
        {
            var download = Packs.DownloadAvatarsBasicAsync(id);
            yield return SystemUIManager.LoadCR(download);
            if (!download.GetAwaiter().GetResult().Passed)
                yield return ShowErrorPopup("avatar/error", $"Failed to download avatar: {id}");
            // Runs after a failed download too, so a copy that is already present can still be
            // used.
            yield return SystemUIManager.LoadCR(Packs.LoadAvatarAsync(id)); // Perhaps an older one is here.
        }
    }

    /// <summary>It stays dark until the next staging.</summary>
    private static IEnumerator UnloadAndReleaseAll()
    {
        // The picture goes dark first, so that nobody sees people and room vanish. Without an
        // active fade this yields null, and the unloading follows anyway.
        yield return ScreenFade.Active?.FadeOutCR(UnloadFadeSeconds, affectAudio: false);
        // The learner's own avatar is kept; only the others go.
        AvatarManager.Instance?.UnloadAll(keepUser: true);
        EnvironmentManager.Instance?.UnloadEnvironment();
    }

    private static IEnumerator ShowErrorPopup(string term, string problem)
    {
        // The log gets the detail with the id, while the popup shows only the localised text for
        // the term.
        MVLogger.Error("Steps", problem);
        var options = new PopupOptions(
            Localisation.GetText($"{Terms}/title"), Localisation.GetText($"{Terms}/{term}"), Localisation.GetText("CONTINUE"));
        return SystemUIManager.ShowCR(SystemUIManager.UIType.Error, options);
    }

    /// <param name="Environments">Ids of the rooms.</param>
    /// <param name="Avatars">Ids of the people.</param>
    public sealed record Config(Mode Mode, IReadOnlyList<string> Environments, IReadOnlyList<string> Avatars);
}
