namespace Mirevo.Core.Launching;

/// <summary>Tells whether an outside platform started the application, and with what.</summary>
public sealed class ExternalLaunchManager : Singleton<ExternalLaunchManager>
{
    private AppLaunchParameters _parameters = AppLaunchParameters.From(new LaunchContext());
    private LaunchLink _link = new("");

    public bool HasLaunchParameters => _parameters.Valid;

    public string IntegratorKey => _parameters.IntegratorKey;

    public string UserId => _parameters.UserId;

    public string OrganizationKey => _parameters.OrganizationKey;

    public string? LaunchModuleId => _link.ModuleId;

    public string? LaunchCustomisationId => _link.CustomisationId;

    public bool LaunchHasCustomisation => !string.IsNullOrEmpty(LaunchCustomisationId);

    /// <summary>A value behind the "?" of the launch link, such as "region"; empty if it has none, null if it is missing.</summary>
    public string? GetLaunchUriQueryParameter(string parameterName) => _link.GetQueryParameter(parameterName);

    protected override void OnCreate()
    {
        _parameters = AppLaunchParameters.From(World.Services.Get<LaunchContext>());
        _link = new LaunchLink(_parameters.LaunchUri);
    }
}
