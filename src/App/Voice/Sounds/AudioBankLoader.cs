namespace Mirevo.Voice.Sounds;

/// <summary>Brings the sounds of a scene. They stay until another scene brings its own.</summary>
public sealed class AudioBankLoader : Component
{
    public required AudioBank AudioBank { get; init; }

    protected override void OnCreate() => AudioController.Instance?.LoadBank(AudioBank);
}
