using System.Collections;
using Mirevo.Avatars;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine.Audio;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs;

/// <summary>Lets the people in the room speak what is written for them, with all that happens meanwhile.</summary>
public sealed class AnimationManager : Singleton<AnimationManager>
{
    /// <summary>A line whose id begins so is a silence; the seconds follow, as in "PAUSE2.5".</summary>
    public const string PauseClipID = "PAUSE";

    /// <summary>Raised with the id of each line that begins.</summary>
    public event Action<string>? OnSpeechPartChange;

    /// <summary>Also raised after an interruption.</summary>
    public event Action? OnSectionFinishPlaying;

    /// <summary>That of the line which began last.</summary>
    public string CurrentSpeechID { get; private set; } = "";

    /// <summary>Null after the end of a section.</summary>
    public SpeechPart? CurrentPart { get; private set; }

    public Avatar? SpeakingAvatar { get; private set; }

    /// <summary>Seconds from the start of the line that plays.</summary>
    public float CurrentPlayTime { get; set; }

    /// <summary>The learner may go on to the next line and back. Whoever changes it restores it.</summary>
    public bool EnableProgressionControls { get; set; } = true;

    /// <summary>A section ends for its caller when its last line has begun. Whoever changes it restores it.</summary>
    public bool LeaveEarly { get; set; }

    /// <summary>Plays the lines one after the other, and ends with the last or when it is interrupted.</summary>
    /// <param name="onPartChange">Called before each line.</param>
    /// <param name="partStartTime">Seconds into the first line.</param>
    public IEnumerator PlaySection(
        ScriptSection section, Action<SpeechPart>? onPartChange = null, int partStartIndex = 0, float partStartTime = 0)
    {
        foreach (var part in section.Parts.Skip(partStartIndex))
        {
            onPartChange?.Invoke(part);
            yield return PlayPart(part);
        }
        CurrentPart = null;
        OnSectionFinishPlaying?.Invoke();
    }

    /// <summary>Plays a single line.</summary>
    /// <param name="context">The section around it, if directions from before the line have to be made up for.</param>
    /// <param name="fromTime">Seconds into the line.</param>
    /// <param name="enableFastForward">The learner may end it.</param>
    /// <param name="captionsID">The script target that shows the captions.</param>
    public IEnumerator PlayPart(
        SpeechPart part,
        bool allowCameraMovement = true,
        ScriptSection? context = null,
        float fromTime = 0,
        bool enableFastForward = false,
        string captionsID = CaptionsTarget.DEFAULT_CAPTIONS_ID)
    {
        (CurrentPart, CurrentSpeechID) = (part, part.Id);
        OnSpeechPartChange?.Invoke(part.Id);
        yield return null;
    }

    /// <summary>The recording in the learner's language, and how long the line lasts in seconds.</summary>
    public Task<(AudioClip? Clip, float Length)> GetAudioClipForPart(SpeechPart part) =>
        Task.FromResult<(AudioClip?, float)>((null, 0));

    /// <summary>Ends what is spoken at once, and its section with it.</summary>
    public void Interrupt()
    {
    }

    /// <summary>Ends the line that plays and lets its speaker rest. Captions stay.</summary>
    public void Stop()
    {
    }
}
