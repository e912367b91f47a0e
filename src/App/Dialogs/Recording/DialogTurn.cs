/*
 * Lets whoever runs a conversation add transcript, sound, slides or speech to the turn being
 * spoken. DialogRecordingManager creates the turns and writes their data in StopTurn, so what is
 * set after that does not reach the files.
 */
using Mirevo.Engine.Audio;
using Mirevo.SceneStaging.Slides;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Recording;

/// <summary>Something that somebody says at the moment.</summary>
public abstract class DialogTurn
{
    public abstract DialogTurnData Data { get; }
}

public sealed class UserDialogTurn : DialogTurn
{
    internal UserDialogTurn(UserDialogTurnData data) => Answer = data;

    public override DialogTurnData Data => Answer;

    internal UserDialogTurnData Answer { get; }

    /// <summary>
    /// StopTurn replaces this text if a new take brings a transcript of its own. Without sound, the
    /// text also limits the turn's duration to its reading time.
    /// </summary>
    public void SetUserTranscript(string transcript) => Answer.Transcript = transcript;

    /// <param name="documentId">What was presented: <see cref="Document.RetrieveID"/>.</param>
    public void SetSlideTimings(SlideTimingsSession session, string documentId) =>
        (Answer.SlideTimings, Answer.SlidesDocumentId) = (session, documentId);

    /// <summary>Only needed where no <see cref="Analysis.Takes.UserPerformanceTake"/> comes of the answer.</summary>
    public void SetAudioClip(AudioClip? clip) => Answer.UserAudio = clip;
}

public sealed class CharacterDialogTurn : DialogTurn
{
    internal CharacterDialogTurn(CharacterDialogTurnData data) => Reply = data;

    public override DialogTurnData Data => Reply;

    internal CharacterDialogTurnData Reply { get; }

    /// <summary>
    /// The clip's length becomes the turn's duration; without one, the time since the turn began
    /// counts.
    /// </summary>
    public void SetAudioClip(AudioClip? clip) => Reply.CharacterAudio = clip;

    public void SetSpeechPartData(SpeechPart part) => Reply.SpeechPartData = SerializableSpeechPart.Of(part);
}
