using Mirevo.Analysis.Trackers;
using Mirevo.Engine;
using Mirevo.Voice.Recognition;
using Newtonsoft.Json;
using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.Analysis.Takes;

/// <summary>How high and how loud a voice was during an answer.</summary>
public sealed class VoiceMetadata
{
    /// <summary>Decibels below the loudest moment; what is quieter is a pause.</summary>
    private const float Pause = 25;

    public List<PitchSample> PitchTimings { get; init; } = [];

    public List<VolumeSample> VolumeTimings { get; init; } = [];

    public List<WordTiming> WordTimings { get; init; } = [];

    /// <summary>For how long there was a voice. Whoever speaks has one for about half of the time.</summary>
    [JsonIgnore]
    public float VoicedSeconds => PitchTimings.Count * PitchTracker.StepSeconds;

    /// <param name="pitchList">Hz; 0 or less where there was no voice, which is left out.</param>
    /// <param name="time">Seconds since the answer began.</param>
    public void AddPitchSample(IEnumerable<float> pitchList, float time) =>
        PitchTimings.AddRange(pitchList.Where(static pitch => pitch > 0).Select(pitch => new PitchSample(pitch, time)));

    /// <param name="db">0 is as loud as samples can be.</param>
    public void AddVolumeSample(float db, float time) => VolumeTimings.Add(new VolumeSample(db, time));

    /// <summary>In Hz; both are 0 if there was no voice.</summary>
    public void GetPitchVariation(out float mean, out float deviation) =>
        GetMovingPitchVariation(PitchTimings.Count, out mean, out deviation);

    /// <summary>The same over the last samples.</summary>
    public void GetMovingPitchVariation(int samplesCount, out float mean, out float deviation)
    {
        if (PitchTimings.Count == 0)
            Log.Info("VoiceMetadata", "No pitch values to read.");
        else if (samplesCount <= 0)
            Log.Info("VoiceMetadata", $"No values to read. Pitch timings count {PitchTimings.Count}");
        Numbers.CalculateStandardDeviation([.. PitchTimings.TakeLast(samplesCount).Select(static sample => sample.Value)], out mean, out deviation);
    }

    public int GetPitchSamplesCount() => PitchTimings.Count;

    /// <summary>0 if nothing was measured.</summary>
    public float GetAverageVolume() => GetMovingAverageVolume(VolumeTimings.Count);

    /// <summary>The same over the last samples.</summary>
    public float GetMovingAverageVolume(int samplesCount)
    {
        if (VolumeTimings.Count == 0)
            Log.Info("VoiceMetadata", "No volume values to read.");
        return VolumeTimings.TakeLast(samplesCount).Select(static sample => sample.Value).DefaultIfEmpty().Average();
    }

    /// <summary>The mean of the moments in which somebody spoke; 0 if nothing was measured.</summary>
    public float GetVolumeOfSpeech()
    {
        float loudest = VolumeTimings.Select(static sample => sample.Value).DefaultIfEmpty().Max();
        return VolumeTimings.Select(static sample => sample.Value).Where(value => value > loudest - Pause).DefaultIfEmpty().Average();
    }

    public int GetVolumeSamplesCount() => VolumeTimings.Count;
}

/// <param name="Value">Hz.</param>
/// <param name="Time">Seconds since the answer began.</param>
public sealed record PitchSample(float Value, float Time);

/// <param name="Value">Decibels; 0 is as loud as samples can be.</param>
/// <param name="Time">Seconds since the answer began.</param>
public sealed record VolumeSample(float Value, float Time);
