/*
 * Measures one uninterrupted part of an answer. The constructor notes the start and finds the
 * voice trackers, Open starts what the config asks for, and Close stops it and writes the figures
 * to data. In between, the pitch tracker's event feeds samples to voice. Time continues from the
 * parts before through data.ResponseTime, so a part has to be closed before the next one is
 * constructed. Open and Close test the same conditions, and a change to one needs its match in the
 * other.
 */
using Mirevo.Analysis.Takes;
using Mirevo.Analysis.Trackers;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Analysis.Local;

/// <summary>A part of an answer that is measured in one go: from a start until a pause or the end.</summary>
/// <param name="data">Gets the figures when the part is over.</param>
/// <param name="voice">Gets samples while it goes on.</param>
internal sealed class AnalysisSegment(World world, AnalysisUIConfig config, AnalysisData data, VoiceMetadata voice)
{
    /// <summary>
    /// Taken on construction, not in Open, so time that passes between the two counts as part of
    /// the answer.
    /// </summary>
    private readonly double _start = world.Clock.Time;
    /// <summary>
    /// What the earlier parts took: with 12 s stored and 5 s since the start, Time gives 17.
    /// </summary>
    private readonly float _timeBefore = data.ResponseTime;
    private readonly PitchDetection? _pitch = Find<PitchDetection>(world, config.UseProsody || config.UseSpeechRecognition);
    private readonly ParticipationDetection? _participation = Find<ParticipationDetection>(world, config.TrackParticipation);
    private readonly bool _tracksBody = config.UserBodyTracking && AppSettings.Features.VR;

    /// <summary>Seconds.</summary>
    private float Time => _timeBefore + (float)(world.Clock.Time - _start);

    /// <param name="goesOn">Figures of the parts before are kept.</param>
    public void Open(bool goesOn)
    {
        _pitch?.OnPitchDetected += AddVoice;
        if (_pitch is not null)
            VolumeDetector.Instance?.Enabled = true;
        if (_participation is not null)
            MVMicrophone.Instance?.StartMicrophone();
        // Not awaited, so Open goes on before listening has begun.
        if (config is { UseSpeechRecognition: true, AutoStartRecording: true })
            SpeechRecognitionManager.Instance?.StartListeningAsync().Forget("Listening to an answer");
        foreach (var tracker in Trackers)
        {
            if (goesOn)
                tracker.ResumeTracking();
            else
                tracker.StartTracking();
        }
        if (!_tracksBody)
            return;
        if (goesOn)
            PlayerRigManager.Instance?.PauseHandMovement(false);
        else
            PlayerRigManager.Instance?.TrackHandMovement(true);
    }

    public void Close()
    {
        // Pausing comes first, while AddVoice is still subscribed; unsubscribing earlier would
        // lose the samples that the pitch tracker gives on pausing.
        foreach (var tracker in Trackers)
            tracker.PauseTracking(); // The voice tells its last piece.
        data.ResponseTime = Time;
        _pitch?.OnPitchDetected -= AddVoice;
        if (_pitch is not null)
            VolumeDetector.Instance?.Enabled = false;
        if (_participation is not null)
            MVMicrophone.Instance?.End();
        if (config is { UseSpeechRecognition: true, AutoStartRecording: true })
            SpeechRecognitionManager.Instance?.StopListening();
        if (_tracksBody)
            ReadBody();
    }

    /// <summary>
    /// Built anew at each use: pitch and participation come from fields, the others are looked up
    /// again, and OfType drops the nulls of those that are not wanted or not found.
    /// </summary>
    private IEnumerable<ITracker> Trackers => new ITracker?[]
    {
        _pitch,
        _participation,
        Find<SpeechRateDetection>(world, config.UseSpeechRecognition),
        Find<PowerPoseDetection>(world, _tracksBody),
        Find<HeadMovementDetection>(world, _tracksBody),
        Find<GazeTracking>(world, _tracksBody),
        Find<BodyLanguageCalculation>(world, _tracksBody),
    }.OfType<ITracker>();

    private static T? Find<T>(World world, bool isWanted) where T : Component => isWanted ? world.Scenes.Find<T>() : null;

    private void AddVoice(IReadOnlyList<float> pitches, float decibels)
    {
        // Stamped with the time in the whole answer, so samples of a later part come after those
        // of the parts before.
        voice.AddPitchSample(pitches, Time);
        voice.AddVolumeSample(decibels, Time);
    }

    private void ReadBody()
    {
        PlayerRigManager.Instance?.PauseHandMovement(true);
        // This figure and the next three are assigned, not added: their sources go on counting
        // across parts, and a sum would count earlier parts twice.
        data.NormalisedHandAverage = PerformanceAnalysisHelper.AverageHandVelocity();
        data.PowerPoseDuration = world.Scenes.Find<PowerPoseDetection>()?.PowerPoseDuration ?? 0;
        data.HeadMovementScore = world.Scenes.Find<HeadMovementDetection>()?.GetHeadMovementAverage() ?? 0;
        data.ClosedBodyLanguageDuration = world.Scenes.Find<BodyLanguageCalculation>()?.ClosedBodyLanguageTimer ?? 0;
        // Gaze alone begins at 0 in each part.
        data.EyeContactDuration += PerformanceAnalysisHelper.GetEyeContactTime();
        // 2 people in one part and 3 in the next give 5, even if some are the same.
        data.EyeContactTargetCount += PerformanceAnalysisHelper.GetEyeContactedCount();
    }
}
