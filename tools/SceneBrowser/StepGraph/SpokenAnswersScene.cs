/*
 * Shows a popup whose buttons are answered by voice, with a simulated recogniser in place of a
 * microphone. BuildPopups allows voice and registers the listener, then lets the base class build
 * the stage and open the popup. The later steps make the listener raise its event with a fixed
 * sentence.
 */
using Mirevo.Core.Settings;
using Mirevo.Popups;
using Mirevo.Voice;

namespace Mirevo.SceneBrowser.StepGraph;

public sealed class SpokenAnswersScene : StepPopupScene
{
    private readonly Listener _listener = new();

    public override string Name => "spoken-answers";

    public override string About => "A popup whose buttons can be said, and how it takes that.";

    /// <summary>
    /// The sentences differ from the button texts on purpose: "How is your project?" stands against
    /// "How is your project coming along?", and "Hm" resembles neither button.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Ask", () => Show(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { AsCards = true, Voice = GenericPopupTemplate.VoiceAnswer.Conversation },
            Buttons = ["correct", "incorrect"],
        })),
        new("Good answer", () => _listener.Hear("How is your project?")),
        new("Bad answer", () => _listener.Hear("How much do you earn?")),
        new("Mumble", () => _listener.Hear("Hm")),
    ];

    protected override void BuildPopups(SceneObject managers)
    {
        // Set in the volatile layer only.
        Keys.VoiceRecognitionAllowed.Set(true, Layer.Volatile);
        if (managers.World.Services.Find<ISpeechRecognition>() is null)
            managers.World.Services.Add<ISpeechRecognition>(_listener);
        // Comes last, because the base method runs the first step at once, and that popup needs
        // the permission and the recogniser.
        base.BuildPopups(managers);
    }

    /// <summary>Hears what the steps say.</summary>
    private sealed class Listener : ISpeechRecognition
    {
        public event Action<string>? PhraseProcessedEvent;

        public bool IsPhraseClear => true;

        public IReadOnlyList<string> PhrasesList { get; set; } = [];

        /// <summary>
        /// Reaches whoever has subscribed at that moment; a phrase said earlier is not kept.
        /// </summary>
        public void Hear(string text) => PhraseProcessedEvent?.Invoke(text);

        public Task StartListeningAsync(string? languageCodeOverride = null) => Task.CompletedTask;

        public void StopListening()
        {
            // Nobody listens to real voices here.
        }
    }
}
