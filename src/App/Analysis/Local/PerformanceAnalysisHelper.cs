using Mirevo.Analysis.Takes;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.Analysis.Local;

/// <summary>The figures by which an answer is judged. Annotations say where a figure comes from, for the log.</summary>
public static partial class PerformanceAnalysisHelper
{
    /// <summary>Seconds; a shorter look is none.</summary>
    private const float MinEyeContactDuration = 0.3f;

    /// <summary>Seconds that the learner looked at people.</summary>
    public static float GetEyeContactTime() => GazeTracking.SumGazeTimeForTargets(GazeTracking.EyesID, matchExactID: false);

    /// <summary>How many people are there beside the learner.</summary>
    public static int GetEyeContactCount() =>
        GazeTracking.CountActiveGazeTargetsOfID(GazeTracking.EyesID, matchExactID: false) - 1;

    /// <summary>How many people the learner looked at.</summary>
    public static int GetEyeContactedCount() =>
        GazeTracking.CountGazeTargetsWithMinGazeTime(GazeTracking.EyesID, MinEyeContactDuration, matchExactID: false);

    public static float EyeContactTimeNormalised(float gazeTime, float responseTime, out string annotation)
    {
        annotation = $"Gaze time {gazeTime} over response time {responseTime}";
        return Divide(gazeTime, responseTime);
    }

    public static float GetGroupEyeContact(int numGazeTargets, int numGazeTargetsLookedAt, out string annotation)
    {
        annotation = $"Total gaze targets excl. user  {numGazeTargets}, eye contact made with {numGazeTargetsLookedAt}";
        return Divide(numGazeTargetsLookedAt, numGazeTargets);
    }

    public static float OpenBodyLanguageTimeNormalised(float closedBodyLanguageTime, float responseTime, out string annotation)
    {
        float result = Divide(responseTime - closedBodyLanguageTime, responseTime);
        annotation = $"BODYLANGUAGE ({result}): closedBodyLanguageTime = {closedBodyLanguageTime} responseTime = {responseTime}";
        return result;
    }

    /// <summary>Metres per second; 0 without a headset.</summary>
    public static float AverageHandVelocity() => AppSettings.Features.VR && PlayerRigManager.Instance?.ActiveRig is { } rig
        ? (VelocityOf(rig.LeftHandTarget) + VelocityOf(rig.RightHandTarget)) / 2
        : 0;

    /// <summary>Pauses aside: whoever breathes is no quieter.</summary>
    public static float GetAverageMicrophoneVolume(VoiceMetadata voiceRecording, out string annotation)
    {
        float volume = voiceRecording.GetVolumeOfSpeech();
        annotation = $"Average mic volume: {volume}";
        return volume;
    }

    public static float GetPitchVariation(VoiceMetadata voiceRecording, out string annotation)
    {
        voiceRecording.GetPitchVariation(out _, out float deviation);
        annotation = $"Pitch standard deviation: {deviation}";
        return deviation;
    }

    /// <summary>What lies between two moments, in Hz; the moments themselves are left out.</summary>
    public static List<float> GetPitchValuesBetween(VoiceMetadata voiceRecording, float startTime, float endTime) =>
        [.. voiceRecording.PitchTimings.Where(sample => sample.Time > startTime && sample.Time < endTime).Select(static sample => sample.Value)];

    /// <summary>The same for decibels.</summary>
    public static List<float> GetVolumeValuesBetween(VoiceMetadata voiceRecording, float startTime, float endTime) =>
        [.. voiceRecording.VolumeTimings.Where(sample => sample.Time > startTime && sample.Time < endTime).Select(static sample => sample.Value)];

    private static float VelocityOf(SceneObject hand) => hand.Get<MovementCalculation>().AverageVelocity();

    /// <summary>Without time or people there is no figure, and not-a-number would get the best grade.</summary>
    private static float Divide(float part, float whole) => whole > 0 ? part / whole : 0;
}
