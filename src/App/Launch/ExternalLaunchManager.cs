using System.Collections;
using Mirevo.Accounts;
using Mirevo.Backend.Client;
using Mirevo.Core.Launching;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Launch;

/// <summary>Signs in whom an outside platform started the application for, and offers their unit.</summary>
public sealed class ExternalLaunchManager : Singleton<ExternalLaunchManager>
{
    public bool HasLaunchParameters => Launch.HasLaunchParameters;

    public string? LaunchModuleId => Launch.Link.ModuleId;

    public string? LaunchCustomisationId => Launch.Link.CustomisationId;

    public bool LaunchHasCustomisation => !string.IsNullOrEmpty(LaunchCustomisationId);

    /// <summary>A value behind the "?" of the launch link, such as "region"; empty if it has none, null if it is missing.</summary>
    public string? GetLaunchUriQueryParameter(string parameterName) => Launch.Link.GetQueryParameter(parameterName);

    /// <summary>
    /// Signs the platform's learner in, unless they are already, and offers the unit that the link names. Anybody can write
    /// arguments, and they open all units: whoever cannot be signed in is sent back to the platform.
    /// </summary>
    public IEnumerator BeginCR()
    {
        if (UserProfileManager.Instance is { UserSignedIn: false } profiles)
        {
            var parameters = Launch.Parameters;
            var signIn = LicenseManager.Instance!.AppLoginIntegratorStore(
                parameters.IntegratorKey, parameters.LaunchUri, parameters.OrganizationKey, parameters.UserId);
            yield return signIn;
            var result = signIn.IsCompletedSuccessfully ? signIn.GetAwaiter().GetResult() : ErrorCodes.Unknown;
            if (result != ErrorCodes.OK)
            {
                yield return SendBackCR(result);
                yield break;
            }
            Remember(profiles);
        }
        if (LaunchModuleId is { } module && ScenarioManager.Instance!.GetUnitInfoByID(module) is not null)
        {
            Offer(module);
            yield break;
        }
        MVLogger.Warning("Launch", $"The link names no unit that this version has: \"{LaunchModuleId}\"");
        ScreenFade.Active?.FadeIn();
        yield return CodeEntrySequence.ExplainCR("errors/unknownUnit", "OK"); // The menu has other units for them.
    }

    /// <summary>Tells the learner why nobody knows them, and ends the application: the platform has to start it again.</summary>
    public static IEnumerator SendBackCR(ErrorCodes problem)
    {
        yield return ExplainCR(problem);
        ApplicationExtensions.Quit();
    }

    private static ExternalLaunch Launch => ExternalLaunch.Current;

    private static IEnumerator ExplainCR(ErrorCodes problem)
    {
        ScreenFade.Active?.FadeIn();
        // The learner knows nothing of keys: for them the platform has not said who they are.
        return CodeEntrySequence.ExplainCR(
            problem == ErrorCodes.Connection ? problem : ErrorCodes.MissingIntentParameters, "OK");
    }

    private void Remember(UserProfileManager profiles)
    {
        profiles.UserProfile.LaunchedFor = Launch.Learner;
        profiles.SaveToDevice();
    }

    private void Offer(string module)
    {
        AppSettings.OperationMode = OperationModes.Kiosk;
        Keys.SessionContent.Set(module);
        var selection = ContentTracker.Current;
        (selection.SelectedUnitID, selection.SelectedCustomisationID) = (module, LaunchCustomisationId);
        selection.CustomisationPreselectedFromLaunchParam = LaunchHasCustomisation;
    }
}
