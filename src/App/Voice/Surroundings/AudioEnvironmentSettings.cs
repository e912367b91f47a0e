using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Hosting;
using Mirevo.Voice.Recording;

namespace Mirevo.Voice.Surroundings;

/// <summary>What voices come back from.</summary>
public enum RoomType
{
    Small,
    Large,
}

/// <summary>Makes the room that it belongs to heard: its walls around voices, and its air.</summary>
public sealed class AudioEnvironmentSettings : ScriptTarget
{
    public const string TARGET_ID = "AudioEnvironmentSettings";

    private const float ChangeTime = 0.5f;
    private const string Outside = "Dry";

    /// <summary>The snapshots of the mixer, by <see cref="RoomType"/>.</summary>
    private static readonly string[] _mixerGroupNames = ["Small_Reverb", "Large_Reverb"];

    public RoomType RoomType { get; init; }

    /// <summary>Metres up to which voices keep their full volume; 0 leaves them as they are.</summary>
    public float VoiceMinDistanceOverride { get; init; }

    private AudioMixer Mixer => AudioSystem.Of(World).Mixer;

    /// <summary>For a voice that is about to speak.</summary>
    public static void ApplyVoiceDistanceOverride(AudioSource voiceSource)
    {
        if (Find(TARGET_ID, warnIfMissing: false) is AudioEnvironmentSettings { VoiceMinDistanceOverride: > 0 and var distance })
            voiceSource.MinDistance = distance;
    }

    public override string GetName() => TARGET_ID;

    protected override void OnCreate()
    {
        var air = new SceneObject(EnvironmentAudioTarget.NAME, Object);
        air.Add(new AudioSource
        {
            Clip = AudioFile.Load(ContentFolder.PathOf("sounds/room_tone.wav")),
            Group = MixerGroup.Ambience,
            Loop = true,
            Volume = 0.25f,
        });
        air.Add<SilenceDuringRecording>(); // Before the fade begins: it remembers the volume.
        air.Add<EnvironmentAudioTarget>();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Mixer.TransitionTo(_mixerGroupNames[(int)RoomType], ChangeTime);
    }

    protected override void OnDisable() => Mixer.TransitionTo(Outside, ChangeTime);
}
