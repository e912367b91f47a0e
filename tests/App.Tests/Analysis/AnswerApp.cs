/*
 * Sets up an application with a test backend, a microphone, speech recognition, pitch detection
 * and a ReportManager, for tests that need measured answers. Start and Stop enclose one take,
 * Speak and Type do both with time passing between them, and HandIn posts what was collected. The
 * tasks behind these calls need frames to finish, so Wait runs frames until they are done.
 */
using Mirevo.Analysis.Reports;
using Mirevo.Analysis.Takes;
using Mirevo.Analysis.Trackers;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Hosting;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Analysis;

/// <summary>An application that measures answers, hears recordings in place of a learner, and hands them in.</summary>
internal sealed class AnswerApp : IDisposable
{
    private readonly AudioClip? _recording;

    public AnswerApp(AudioClip? recording = null)
    {
        _recording = recording;
        Backend = new TestBackend(App, ContentFolder.Root);
        // Without a recording the recorder is left as it is, which is enough for typed answers.
        if (recording is not null)
            App.World.Services.Add(new AudioRecorder(App.World, new FileMicrophone(App.World.Clock, recording)));
        Keys.VoiceRecognitionAllowed.Set(true);
        var managers = new SceneObject("Managers");
        Microphone = managers.Add<MVMicrophone>();
        Recognition = managers.Add<SpeechRecognitionManager>();
        managers.Add<UserProfileManager>();
        managers.Add<PitchDetection>();
        Reports = managers.Add<ReportManager>();
        Reports.Initialise();
    }

    public TestApp App { get; } = new();

    public TestBackend Backend { get; }

    public MVMicrophone Microphone { get; }

    public SpeechRecognitionManager Recognition { get; }

    public ReportManager Reports { get; }

    public void Start(string? context = null, float expected = 0, bool isTyped = false) =>
        Wait(Reports.StartCollectingSample(contextId: context, expectedDuration: expected, isTyped: isTyped));

    public UserPerformanceTake Stop(string typed = "")
    {
        var stop = Reports.StopCollectingSample(typed);
        Wait(stop);
        // Wait has seen the task finish, so reading its result does not block.
        Assert.True(stop.GetAwaiter().GetResult());
        return Reports.GetLatestTake()!;
    }

    /// <summary>Says the whole recording.</summary>
    public UserPerformanceTake Speak()
    {
        Start();
        // Runs for as long as the recording lasts, so that all of it is heard before the take
        // ends.
        App.Run(_recording!.Seconds);
        return Stop();
    }

    public UserPerformanceTake Type(string text, float seconds = 5, string? context = null, float expected = 0)
    {
        // The setting stays on after this take.
        Keys.VoiceAlternativeInput.Set(true);
        Start(context, expected, isTyped: true);
        App.Run(seconds);
        return Stop(text);
    }

    /// <summary>Hands in what was answered to somebody who wanted a story, and gives the report of it.</summary>
    public Report HandIn(int section = 0)
    {
        Assert.True(Backend.Finish(Reports.PostSubmission(section, new() { ["isStory"] = "true" })));
        return Reports.CurrentReport!;
    }

    public void Dispose()
    {
        // The backend was built on the application, so it goes first.
        Backend.Dispose();
        App.Dispose();
    }

    /// <summary>The clock stands still meanwhile: nobody gives up on a service that is slower than the test.</summary>
    public void Wait(Task task)
    {
        // Gives up after 30,000 rounds of at least a millisecond, which is half a minute or more.
        // A task that failed or was cancelled ends the loop early and is caught by the assertion
        // below.
        for (int i = 0; i < 30_000 && !task.IsCompleted; i++)
        {
            App.RunFrame(0);
            Thread.Sleep(1);
        }
        Assert.True(task.IsCompletedSuccessfully);
    }
}
