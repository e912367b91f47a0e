using Mirevo.Engine;

namespace Mirevo.Core.Settings;

/// <summary>What the device and its surroundings can do right now.</summary>
public sealed class FeatureStatus
{
    private bool _network = true;
    private bool _voice = true;

    /// <summary>A headset is active, real or simulated.</summary>
    public bool VR { get; set; }

    /// <summary>The device can be turned to look around.</summary>
    public bool Gyro { get; set; }

    public bool EyeTracking { get; set; }

    /// <summary>The backend can be reached as far as this device can tell.</summary>
    public bool Internet { get => _network || HasLocalBackend; set => _network = value; }

    /// <summary>The backend runs on this machine and needs no network.</summary>
    public bool HasLocalBackend { get; set; }

    /// <summary>Speech can be recognised. False after the service failed.</summary>
    public bool VoiceAvailable
    {
        get => AppSettings.VoiceRecognitionAllowed && Internet && _voice;
        set
        {
            if (value != _voice)
                Log.Warning("Settings", $"Voice status changed to {value} because voice recognition allowed: "
                    + $"{AppSettings.VoiceRecognitionAllowed} internet: {Internet}");
            _voice = value;
        }
    }
}
