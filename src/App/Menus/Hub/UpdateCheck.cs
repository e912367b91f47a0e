/*
 * Asks first, then checks that the catalogue can be reached, and only then resets the download
 * state of the unlocked units, clears the cache and restarts. All of it is one coroutine, whose
 * steps wait for each other. A refusal or a missing connection ends it before anything is touched.
 */
using System.Collections;
using Mirevo.Selection;
using Mirevo.Sessions;
using Mirevo.Sessions.Packs;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Looks for newer content, deletes what is on the computer and begins anew. Each unit comes again when it is chosen.</summary>
internal static class UpdateCheck
{
    private const string Terms = "settings/update";
    private const float FadeTime = 0.5f;

    public static IEnumerator RunCR()
    {
        string text = AppSettings.GetUsageMode() == UsageMode.Shared2 ? $"{Terms}/signsOut" : "updateWarning";
        var answer = Confirmation.Ask(SystemUIManager.UIType.Standard, $"{Terms}/title", text, "CANCEL", $"{Terms}/start");
        yield return answer;
        if (!answer.GetAwaiter().GetResult())
            yield break;
        var catalogue = AddressablesManager.Current.LoadCatalogAsync();
        yield return catalogue;
        // With the Internet feature off, this counts as offline whatever became of the catalogue,
        // whose result is then not read.
        if (!AppSettings.Features.Internet || !catalogue.GetAwaiter().GetResult())
        {
            // What is deleted now would not come back.
            yield return SystemUIManager.ShowCR(SystemUIManager.UIType.Standard, new PopupOptions(
                Localisation.GetText($"{Terms}/offlineTitle"), Localisation.GetText($"{Terms}/offlineText"), Localisation.GetText("OK")));
            yield break;
        }
        foreach (var unit in ScenarioManager.Instance!.GetUnlockedUnits())
        {
            unit.ResetDownloadStatus();
            AddressablesManager.Current.CheckDownloadUnitAndDependencies(unit);
            // Hands control back after each unit, so the loop doesn't run through in one go.
            yield return null;
        }
        yield return RestartAppCR();
    }

    private static IEnumerator RestartAppCR()
    {
        // WayBack asks about leaving only while this is true, so Escape can't do so during the
        // fade.
        ApplicationUI.Instance!.AllowUIMenus = false;
        if (ScreenFade.Active is { } fade)
            yield return fade.FadeOutCR(FadeTime);
        yield return SystemUIManager.LoadCR(AddressablesManager.Current.ClearCacheAsync());
        ApplicationRestart.Run();
    }
}
