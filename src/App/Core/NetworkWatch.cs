using System.Net.NetworkInformation;

namespace Mirevo.Core;

/// <summary>Keeps <see cref="FeatureStatus.Internet"/> up to date.</summary>
public sealed class NetworkWatch : IDisposable
{
    private readonly FeatureStatus _features;

    public NetworkWatch(FeatureStatus features)
    {
        _features = features;
        NetworkChange.NetworkAddressChanged += Check;
        Check(this, EventArgs.Empty);
    }

    public void Dispose() => NetworkChange.NetworkAddressChanged -= Check;

    // Changes are told on a thread of their own.
    private void Check(object? sender, EventArgs change) =>
        _features.Internet = NetworkInterface.GetIsNetworkAvailable();
}
