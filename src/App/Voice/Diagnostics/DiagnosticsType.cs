namespace Mirevo.Voice.Diagnostics;

/// <summary>The checks by what they look at. Their names are terms below "systemInformation".</summary>
public enum DiagnosticsType
{
    Internet = 1,
    Microphone = 2,
    MirevoService = 3,
    STTService = 4,
    CloudStorage = 5,
    EngineServices = 6,
}
