/*
 * Reads changed text files from the content folder into the running TermBook at the press of a
 * button. Both buttons go through Refresh, which reports in the panel; RefreshUnit first makes
 * sure that there is a current unit whose folder can be named.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.Hosting;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.DevTools.Logs;

/// <summary>Lets authors see their texts as they have changed them since the start.</summary>
public sealed class DebugLocalisationPanel : ScrollableTextDisplayUI
{
    protected override void Build()
    {
        base.Build();
        AddButton("Refresh main texts", () => Refresh("main localisation", static texts => texts.Refresh(ContentFolder.PathOf("terms"))));
        AddButton("Refresh this unit's texts", RefreshUnit);
    }

    private void RefreshUnit()
    {
        if (StepSequencer.Instance is { InsideContent: true } && ScenarioManager.Instance?.CurrentScenario is { } unit)
            Refresh("current module localisation", texts => texts.RefreshUnit(ContentFolder.PathOf($"units/{unit.ID}/terms")));
        else
            Tell("You need to be inside a module to update a module localisation file");
    }

    /// <summary>
    /// Takes the reading as a delegate, so both buttons share the messages and the handling of
    /// errors. Failures of files, access or content are told and end here; other exceptions go on
    /// to the caller.
    /// </summary>
    private void Refresh(string what, Action<TermBook> read)
    {
        Tell($"Updating {what} file");
        try
        {
            read(World.Services.Get<TermBook>());
            Tell($"{TextUtils.Capitalise(what)} file updated");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ContentException)
        {
            Tell($"The texts stay as they were: {error.Message}");
        }
    }
}
