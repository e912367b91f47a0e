using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Recording;

/// <summary>Where recorders get samples from: a clip that is written round and round.</summary>
public interface IMicrophone
{
    /// <summary>Adds a listener, who calls <see cref="End"/> later.</summary>
    /// <returns>Null if there is no microphone.</returns>
    AudioClip? StartMicrophone(bool forceStart = false);

    void End();

    bool IsRecording();

    /// <summary>Where the next sample goes in the clip.</summary>
    int GetCapturePosition();

    /// <summary>Samples a second.</summary>
    int GetCaptureSampleRate();

    int GetCaptureBufferSize();

    /// <summary>Fills the whole array from a place in the clip on, or nothing.</summary>
    bool TryGetCaptureSamples(float[]? output, int startPosition, int numSamples);
}
