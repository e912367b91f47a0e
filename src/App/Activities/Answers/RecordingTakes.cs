using Mirevo.Analysis.Local;
using Mirevo.Analysis.Takes;
using Mirevo.Avatars.Motion;
using Mirevo.Engine.Audio;
using Mirevo.SceneStaging.Slides;
using Mirevo.Voice.Sounds;

namespace Mirevo.Activities.Answers;

/// <summary>What is done about takes of different loudness.</summary>
public enum NormalizeMode
{
    None,

    /// <summary>Each is as loud as can be.</summary>
    Single,

    /// <summary>The loudest of all is as loud as can be, and the others keep their distance.</summary>
    Group,
}

/// <summary>The learner's answers to a task, each with an id of its own.</summary>
public sealed class RecordingTakes
{
    private readonly List<RecordingTake> _recordings = [];

    public IReadOnlyList<RecordingTake> Recordings => _recordings;

    public RecordingTake? GetRecording(string id)
    {
        var found = _recordings.Find(take => take.ID == id);
        if (found is null)
            MVLogger.Log($"cannot find recording with id: {id}", LogClassification.Error);
        return found;
    }

    /// <summary>What the learner typed when they were asked for the same; empty if nothing.</summary>
    public string FindTyped(string id, string task) => _recordings.Find(take => take.ID == id && take.Task == task)?.TypedText ?? "";

    public AudioClip? GetAudio(string id) => GetRecording(id)?.AudioRecording;

    public CaptureSession? GetMotion(string id) => GetRecording(id)?.Motion;

    /// <summary>Takes the place of the one with the same id.</summary>
    public void AddRecording(RecordingTake take)
    {
        int index = _recordings.FindIndex(known => known.ID == take.ID);
        if (index < 0)
            _recordings.Add(take);
        else
            _recordings[index] = take;
    }

    /// <summary>The same, with its loudness in line. Long answers take a while, and the frames go on.</summary>
    public async Task AddRecordingAsync(RecordingTake take, NormalizeMode mode)
    {
        if (mode == NormalizeMode.Single)
            await Task.Run(() => Normalize([take]));
        AddRecording(take);
        RecordingTake[] all = [.. _recordings];
        if (mode == NormalizeMode.Group)
            await Task.Run(() => Normalize(all));
    }

    public void ClearRecordings() => _recordings.Clear();

    public void ClearRecording(string id)
    {
        if (_recordings.Find(take => take.ID == id) is { } found)
            _recordings.Remove(found);
    }

    /// <summary>The loudest becomes as loud as can be. Who was changed before counts as they were recorded.</summary>
    private static void Normalize(RecordingTake[] takes)
    {
        float peak = takes.Max(static take => AudioUtility.GetPeak(take.AudioRecording) / take.Gain);
        if (peak == 0)
            return;
        foreach (var take in takes)
        {
            AudioUtility.ApplyGain(take.AudioRecording, 1 / (peak * take.Gain));
            take.Gain = 1 / peak;
        }
    }
}

/// <summary>One answer. What was not recorded is null.</summary>
public sealed record RecordingTake
{
    public required string ID { get; init; }

    /// <summary>The step, what the learner was asked in it, and the slides that they showed.</summary>
    public string Task { get; init; } = "";

    /// <summary>What the learner typed; null for a spoken answer.</summary>
    public string? TypedText { get; init; }

    public bool IsTyped => TypedText is not null;

    public AudioClip? AudioRecording { get; init; }

    /// <summary>How much louder the sound is than it was recorded.</summary>
    internal float Gain { get; set; } = 1;

    public CaptureSession? Motion { get; init; }

    /// <summary>Only of answers that are looked at on this device.</summary>
    public AnalysisData? AnalysisData { get; init; }

    /// <summary>How high and loud the voice was, of the same answers.</summary>
    public VoiceMetadata? VoiceRecording { get; init; }

    /// <summary>When which page showed; null for an answer without slides.</summary>
    public SlideTimingsSession? SlideTimings { get; init; }

    public string? SlidesDocumentID { get; init; }

    /// <summary>Whose body the learner was in.</summary>
    public string? RecordedAvatarName { get; init; }
}
