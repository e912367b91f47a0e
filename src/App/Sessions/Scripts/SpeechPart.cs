using Mirevo.Engine.Audio;
using Mirevo.Engine.Packs;
using Mirevo.Voice.Sounds;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Scripts;

/// <summary>One line of one character.</summary>
public sealed record SpeechPart
{
    public enum AudioTypes
    {
        /// <summary>A recording for each language: <see cref="ScriptAudio"/>.</summary>
        Reference,

        /// <summary>Whoever plays the line finds the sound.</summary>
        Resource,

        /// <summary>Recordings that the session's state chooses from: <see cref="ParameteredAudio"/>.</summary>
        Parameter,
    }

    public string Id { get; init; } = "";

    public string Character { get; init; } = "";

    /// <summary>What is said in each language, English first. <see cref="Script.GetLocalisedVersion"/> makes the rest of it.</summary>
    public Dictionary<string, string> Texts { get; init; } = [];

    public string Transcript { get; init; } = "";

    /// <summary>
    /// Seconds before the end of the recording at which the next line begins; below 0, there is a pause between them.
    /// </summary>
    public float OverlapTime { get; init; }

    public List<Caption> Captions { get; init; } = [];

    public List<AvatarDirection> Animations { get; init; } = [];

    public List<CameraInstruction> CameraInstructions { get; init; } = [];

    public List<Trigger> Triggers { get; init; } = [];

    public AudioTypes AudioType { get; init; }

    public List<ScriptAudio> ScriptAudio { get; init; } = [];

    public List<ParameteredScriptAudio> ParameteredAudio { get; init; } = [];
}

/// <param name="TimeCode">Seconds from the start of the line.</param>
/// <param name="AlwaysShow">Also where captions are switched off.</param>
public sealed record Caption(string Part, float TimeCode, bool AlwaysShow = false) : ITimed;

/// <summary>A line as it was recorded in one language.</summary>
public sealed record ScriptAudio
{
    public string LanguageCode { get; init; } = "";

    public AssetReference Clip { get; init; }

    /// <summary>In place of the file, for what is said while the application runs.</summary>
    [JsonIgnore]
    public AudioClip? Sound { get; init; }

    /// <summary>Plays through this group of the mixer instead of the speaker's.</summary>
    public Mixer.Group? AlternativeMixerGroup { get; init; }
}

/// <param name="Param">What the line's id must say once its placeholders are filled.</param>
public sealed record ParameteredScriptAudio(string Param, List<ScriptAudio> ReferencedAudio);
