using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;
using Mirevo.Sessions.Scripts;
using Newtonsoft.Json;

namespace Mirevo.Activities.Answers;

/// <summary>
/// An answer that the learner gives in their own words, and can watch later: steps that refer to the same file share its
/// takes. Its texts are terms below its id, such as "yourself/recordingTitle".
/// </summary>
public sealed record RecordingData : DataRecord
{
    public string ID { get; init; } = "";

    /// <summary>Whom the learner talks to. May hold placeholders; "user" is the learner.</summary>
    public string IntendedWatcherAvatar { get; init; } = "";

    /// <summary>Shows the term "reminderPanel/text" meanwhile: a heading, and one thing to mention in each further line.</summary>
    public bool ShowReminders { get; init; }

    /// <summary>Without a headset, whoever can turn their device looks for the listener with it.</summary>
    public bool GyroWindow { get; init; }

    /// <summary>A target in the room that shows the reminders; otherwise they stand beside the listener.</summary>
    public string RemindersAnchor { get; init; } = "";

    /// <summary>Seconds.</summary>
    public float MaxResponseTime { get; init; } = 180;

    /// <summary>What listeners say in between.</summary>
    public List<Interjections> InterjectionAudioData { get; init; } = [];

    public CameraInstruction? RecordCameraInstruction { get; init; }

    public CameraInstruction? PostRecordCameraInstruction { get; init; }

    public CameraInstruction? PostPlaybackCameraInstruction { get; init; }

    /// <summary>Degrees, when the view turns to the listener; 0 leaves it where it is.</summary>
    public float RecordingFOV { get; init; } = 60;

    /// <summary>After a replay the view is as usual, and whoever stays in the listener's body moves it.</summary>
    public bool PostPlaybackCameraRest { get; init; } = true;

    /// <summary>The way back after a replay opens with the effect of a change of bodies.</summary>
    public bool FadeIn { get; init; } = true;

    /// <summary>The way back after a replay closes with it.</summary>
    public bool FadeOut { get; init; } = true;

    /// <summary>The view stays where it is.</summary>
    public bool SkipFraming { get; init; }

    /// <summary>Everybody looks at whoever speaks.</summary>
    public bool LookAtUser { get; init; } = true;

    public bool ClearRecordingTakesBeforeRecording { get; init; } = true;

    /// <summary>In memory only, for as long as the unit is open.</summary>
    [JsonIgnore]
    public RecordingTakes RecordingTakeData { get; } = new();

    /// <summary>Short sounds such as "mhm"; those with somebody's name in that of the file are theirs.</summary>
    public sealed record Interjections
    {
        public string LanguageCode { get; init; } = "";

        public List<AssetReference> AudioClips { get; init; } = [];

        /// <summary>Gives them to whoever listens or thinks, in the learner's language.</summary>
        public static async Task Load(IEnumerable<Interjections> data, IReadOnlyCollection<Avatar> people)
        {
            var packs = World.Current.Services.Find<ContentPacks>();
            foreach (var language in data.Where(static one => one.LanguageCode == AppSettings.CurrentLanguageCode))
            {
                var loads = language.AudioClips.ConvertAll(clip => packs!.Load<AudioClip>(clip));
                await Task.WhenAll(loads.Select(static load => load.Completion));
                var clips = loads.Select(static load => load.Asset).OfType<AudioClip>().ToList();
                foreach (var person in people)
                    person.LoadInterjectionClips([new InterjectionAudioData(language.LanguageCode, clips)]);
            }
        }
    }
}
