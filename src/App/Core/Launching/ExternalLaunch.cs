using Mirevo.Engine;

namespace Mirevo.Core.Launching;

/// <summary>Tells whether an outside platform started the application, and with what.</summary>
public sealed class ExternalLaunch(LaunchContext context)
{
    public static ExternalLaunch Current => World.Current.Services.Get<ExternalLaunch>();

    public AppLaunchParameters Parameters { get; } = AppLaunchParameters.From(context);

    public LaunchLink Link => field ??= new LaunchLink(Parameters.LaunchUri);

    public bool HasLaunchParameters => Parameters.Valid;

    /// <summary>Somebody followed a link, but the platform left out who they are.</summary>
    public bool IsIncomplete => Parameters is { Valid: false, LaunchUri.Length: > 0 };

    /// <summary>Whom the platform started the application for; null if it did not.</summary>
    public string? Learner => HasLaunchParameters ? $"{Parameters.OrganizationKey}/{Parameters.UserId}" : null;
}
