using Mirevo.Avatars;
using Mirevo.Avatars.Motion;

namespace Mirevo.Analysis.Takes;

/// <summary>Records how the body moves that the learner has during an answer.</summary>
internal sealed class ReportMotionTracker
{
    private PlayerIKRecorder? _recorder;

    public void StartRecording()
    {
        var avatar = AvatarManager.Instance?.GetCurrentlyEmbodiedAvatar();
        _recorder = avatar?.AvatarRecorder;
        if (_recorder is null)
            MVLogger.Log("The learner has no body whose motion could be recorded");
        _recorder?.StartRecording(RecordingMode.Complex, new ComplexRecordingConfig());
    }

    /// <returns>Null if nothing was recorded.</returns>
    public CaptureSession? StopRecording()
    {
        if (!_recorder.Exists())
            return null;
        var recorder = _recorder!;
        _recorder = null;
        recorder.StopRecording();
        return recorder.Recording;
    }
}
