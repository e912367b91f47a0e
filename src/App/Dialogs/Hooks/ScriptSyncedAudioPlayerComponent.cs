using Mirevo.Engine.Audio;

namespace Mirevo.Dialogs.Hooks;

/// <summary>
/// Keeps one recording in step with the script: each line has its place in it, and lines without one silence it. Scripts can
/// also send "play" and "stop".
/// </summary>
public sealed class ScriptSyncedAudioPlayerComponent : ScriptTarget
{
    private AudioSource Source => Object.Get<AudioSource>();

    public IReadOnlyList<ScriptAudioTiming> ScriptAudioTimings { get; init; } = [];

    public override void SetCommand(string command)
    {
        if (command == "play")
            Source.Play();
        else if (command == "stop")
            Source.Stop();
    }

    protected override void OnEnable() => AnimationManager.Instance?.OnSpeechPartChange += OnSpeechPartChange;

    protected override void OnDisable()
    {
        if (AnimationManager.IsInstantiated)
            AnimationManager.Instance!.OnSpeechPartChange -= OnSpeechPartChange;
    }

    private void OnSpeechPartChange(string partID)
    {
        if (ScriptAudioTimings.FirstOrDefault(timing => timing.PartID == partID) is not { } timing)
        {
            Source.Stop();
            return;
        }
        Source.Time = timing.AudioOffsetTime;
        if (!Source.IsPlaying)
            Source.Play();
    }
}

/// <param name="AudioOffsetTime">Seconds into the recording.</param>
public sealed record ScriptAudioTiming(string PartID, float AudioOffsetTime);
