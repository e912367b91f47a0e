/*
 * Has a spoken sentence transcribed from a WAV file through the test backend, and checks the text,
 * the timing of the words and the answer for a missing file.
 */
using Mirevo.Engine.Audio.Files;
using Mirevo.Voice.Recognition;

namespace Mirevo.App.Tests.Voice.Recognition;

public sealed class TranscriptionTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ARecordingIsUnderstoodAtOnceWithItsWords()
    {
        using var backend = new TestBackend(_app);
        string file = Path.Combine(_app.Folder, "answer.wav");
        AudioFile.Save(file, SpokenWords.Say("That is a good answer.", pause: 0.2)); // It ends before a phrase would.
        var service = new SyncAzureSpeechToTextService("en-GB");

        var result = backend.Finish(service.GetTranscriptionForWAV(file))!;
        Assert.Equal("That is a good answer.", result.Text);
        // The words come in lower case without punctuation, unlike the text.
        Assert.Equal(["that", "is", "a", "good", "answer"], result.GetWordTimings().Select(static word => word.Text));
        // Times are in seconds from the start of the file, so they include the 0.2 seconds of
        // silence in front.
        Assert.InRange(result.GetWordTimings()[^1].EndTime, 1.2f, 2);

        // A missing file does not throw: the result is null and the log tells of it.
        Assert.Null(backend.Finish(service.GetTranscriptionForWAV(Path.Combine(_app.Folder, "missing.wav"))));
        Assert.Contains(_app.Lines, static line => line.Text.Contains("Error during transcription"));
    }
}
