using Mirevo.Engine.Audio;
using Mirevo.Voice.Sounds;

namespace Mirevo.Voice.Surroundings;

/// <summary>Fades all sounds on its object and below it, as scripts want it: "fadeIn", "fadeOut". They begin with the room.</summary>
public sealed class EnvironmentAudioTarget : ScriptTarget
{
    public const string NAME = "EnvironmentAudio";

    // With the volumes that they were made with.
    private List<(AudioSource Source, float DesiredVolume)> _sources = [];

    /// <summary>Seconds.</summary>
    public float FadeTime { get; init; } = 0.5f;

    public override void SetCommand(string command)
    {
        if (command == "fadeIn")
            FadeIn();
        else if (command == "fadeOut")
            FadeOut();
    }

    public void FadeIn()
    {
        foreach (var (source, volume) in _sources)
            source.PlayWithFade(FadeTime, volume);
    }

    public void FadeOut()
    {
        foreach (var (source, _) in _sources)
            source.StopWithFade(FadeTime);
    }

    protected override void OnCreate() =>
        _sources = [.. Object.FindAllInChildren<AudioSource>().Select(static source => (source, source.Volume))];

    protected override void OnEnable()
    {
        base.OnEnable();
        FadeIn();
    }
}
