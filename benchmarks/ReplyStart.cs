/*
 * Times how long somebody takes to answer after the learner ends a turn in a free talk. Talk
 * starts the application in a world without a window, with the recording as its microphone, and
 * Prepare goes straight to the conversation. One press opens the learner's turn and a second ends
 * it; a counter of speech parts then shows when the answer begins. RunUntil drives each wait by
 * running frames.
 */
using System.Diagnostics;
using Mirevo.Backend;
using Mirevo.Core;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Core.Settings;
using Mirevo.Dialogs;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Launch;
using Mirevo.Roleplay;
using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Steps;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Benchmarks;

/// <summary>From the end of the learner's turn in a free talk until somebody answers aloud, by the script of this computer.</summary>
public sealed class ReplyStart : Benchmark
{
    private const string Talked = "difficult-talk";
    private const string Customisation = "forgotten-colleague";

    public override string Name => "reply-start";

    public override double Measure() => SpokenLine.Measure("How was the morning for you?", Talk);

    private static double Talk(string folder, AudioClip recording)
    {
        using var world = new World();
        var folders = ApplicationFolders.Below(folder);
        ApplicationCore.AddTo(world, folders, new LaunchContext());
        world.Services.Add(new AudioRecorder(world, new FileMicrophone(world.Clock, recording)));
        world.Services.Add(new LocalBackend(folders));
        world.Services.Add<IErrorScreen>(new ErrorDialogs());
        world.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
        // Prepare needs the backend and a running StepSequencer, so both are waited for here.
        RunUntil(world, static () => AppSettings.Features.HasLocalBackend && StepSequencer.Instance?.CurrentStep is not null);
        Keys.VoiceRecognitionAllowed.Set(true);
        Prepare(world);

        int lines = 0;
        AnimationManager.Instance!.OnSpeechPartChange += _ => lines++;
        RunUntil(world, static () => RoleplayState.Current.CurrentExchangeId == 1); // Until people have said what brings them.
        Run(world, 0.5);
        Press();
        // Leaves 1.5 s after the recording before the turn is ended.
        Run(world, recording.Seconds + 1.5);
        // Lines spoken before the turn ends are counted too, so only a rise above this number is
        // the answer.
        int before = lines;
        Press();
        long start = Stopwatch.GetTimestamp();
        RunUntil(world, () => lines > before);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Begins the talk without the steps before it.</summary>
    private static void Prepare(World world)
    {
        Finish(world, LaunchedApplication.Choose(Talked));
        // Choose ends by giving the unit to ScenarioManager, so it must be finished before the
        // session is created.
        Finish(world, ScenarioManager.Instance!.CreateOrResumeSession());
        ContentTracker.Current.SelectedCustomisationID = Customisation;
        Finish(world, CustomisationsStorage.Current.FetchCustomisationData(Customisation, "en"));
        var graph = new MVNodeGraph("talk");
        var talk = graph.Add("talk", new LLMConversationNode());
        graph.Connect(graph.Add("start", new StartNode()), "exit", talk);
        graph.Connect(talk, "exit", graph.Add("end", new EndNode()));
        StepSequencer.Instance!.ClearStackAndPlay(graph, "");
    }

    private static void Press() => EventsManager.Broadcast(new Core.ActivityEvent(LearnerActivity.LLMConversationActionClicked));

    private static void Finish(World world, Task task) => RunUntil(world, () => task.IsCompleted);

    private static void Run(World world, double seconds)
    {
        // Seconds are those of the world's clock: called at 12.0 with 0.5, this returns after the
        // first frame that finds the clock at 12.5 or later.
        double end = world.Clock.UnscaledTime + seconds;
        RunUntil(world, () => world.Clock.UnscaledTime >= end);
    }

    private static void RunUntil(World world, Func<bool> condition)
    {
        while (!condition())
        {
            world.RunFrame();
            // The condition is checked once per frame, so an answer is noticed up to a frame and
            // this pause late, and the figure includes that.
            Thread.Sleep(15);
        }
    }
}
