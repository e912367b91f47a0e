/*
 * Builds the scene that the dialog tests share: managers with a session, a caption target, a
 * screen with a step sequencer, and a speaker whose voice is an audio source. Tests start speech
 * or steps through Play and advance time through App. What happens meanwhile is gathered from the
 * events of Speech into Begun and Ends, and Caption reads the text on screen.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.App.Tests.Voice;
using Mirevo.Core.Errors;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine.Audio;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.App.Tests.Dialogs;

/// <summary>A telephone called Anna that speaks scripts, captions, and a screen for steps. Nobody has a body.</summary>
internal sealed class DialogApp : IDisposable
{
    public const string Anna = "Anna";

    public DialogApp()
    {
        // Set before the caption target is made, so that it finds captions switched on from the
        // start.
        Keys.CaptionsEnabled.Set(true);
        var managers = new SceneObject("Managers");
        managers.Add<ErrorHandlingManager>();
        managers.Add<ScenarioManager>().CurrentSession = new Session();
        Speech = managers.Add<AnimationManager>();
        Captions = new SceneObject(CaptionsTarget.DEFAULT_CAPTIONS_ID).Add<CaptionsTarget>();
        var stage = new SceneObject("Screen").Add<Canvas>().AddChild<DialogStage>().Fill();
        var steps = new SceneObject("Steps", stage.Object);
        steps.Add<Box>().Fill();
        Sequencer = steps.Add<StepSequencer>();
        var phone = new SceneObject(Anna);
        phone.Add<ScriptTarget>();
        Voice = phone.Add<AudioSource>();
        Speech.OnSpeechPartChange += id => Begun.Add((id, App.World.Clock.Time));
        Speech.OnSectionFinishPlaying += () => Ends++;
        App.RunFrame();
    }

    /// <summary>
    /// Property initialisers run before the constructor's body, so the application is there when
    /// the first scene object is made.
    /// </summary>
    public TestApp App { get; } = new();

    public AnimationManager Speech { get; }

    public CaptionsTarget Captions { get; }

    public StepSequencer Sequencer { get; }

    public AudioSource Voice { get; }

    /// <summary>The lines so far, with the second in which each began.</summary>
    public List<(string ID, double Time)> Begun { get; } = [];

    /// <summary>How many sections have ended.</summary>
    public int Ends { get; private set; }

    /// <summary>What can be read now; null if nothing.</summary>
    public string? Caption => Captions.Object.FindInChildren<CaptionBox>()?.Object.FindAllInChildren<Text>()[^1].Value;

    /// <summary>
    /// The line's sound is a tone of the given length, so a test decides exactly how long Anna
    /// speaks. It exists for "en" alone.
    /// </summary>
    public static SpeechPart Line(string id, double seconds, params Caption[] captions) => new()
    {
        Id = id,
        Character = Anna,
        Captions = [.. captions],
        ScriptAudio = [new ScriptAudio { LanguageCode = "en", Sound = SoundApp.Tone(id, seconds) }],
    };

    public static ScriptSection Section(string id, params SpeechPart[] parts) => new() { ID = id, Parts = [.. parts] };

    /// <summary>
    /// Runs the speech directly as a routine of the sequencer, without a graph or a current step.
    /// </summary>
    public void Play(params SpeechPart[] parts) => Sequencer.StartRoutine(Speech.PlaySection(Section("test", parts)));

    /// <summary>The step that follows it waits.</summary>
    public void Play(StepNode node) => Sequencer.ClearStackAndPlay(Sample.Graph("test", node, new WaitingStep()), "");

    public void Dispose() => App.Dispose();
}
