using Mirevo.Engine.Packs;
using Mirevo.Voice.Sounds;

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

    public string Transcript { get; init; } = "";

    /// <summary>Seconds before the end of the recording at which the next line begins.</summary>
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
public sealed record Caption(string Part, float TimeCode, bool AlwaysShow = false);

/// <summary>A line as it was recorded in one language.</summary>
public sealed record ScriptAudio
{
    public string LanguageCode { get; init; } = "";

    public AssetReference Clip { get; init; }

    /// <summary>Plays through this group of the mixer instead of the speaker's.</summary>
    public Mixer.Group? AlternativeMixerGroup { get; init; }
}

/// <param name="Param">What the line's id must say once its placeholders are filled.</param>
public sealed record ParameteredScriptAudio(string Param, List<ScriptAudio> ReferencedAudio);
