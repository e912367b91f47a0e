using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Popups;
using Mirevo.Voice;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Popups;

public sealed class VoiceAnswerTests : IDisposable
{
    private readonly PopupStep _step = new();
    private readonly Listener _listener = new();

    public VoiceAnswerTests()
    {
        var world = _step.App.World;
        world.Services.Add<ISpeechRecognition>(_listener);
        world.Services.Add(new AudioRecorder(
            world, new FileMicrophone(world.Clock, AudioClip.Silent("desk", length: 16000, channels: 1, rate: 16000))));
        new SceneObject("Microphone").Add<MVMicrophone>();
        Keys.VoiceRecognitionAllowed.Set(true, Layer.Volatile);
    }

    public void Dispose() => _step.Dispose();

    [Fact]
    public void AWordOfAButtonsPhraseSaysIt()
    {
        _step.Say("yes/phrase", "okay  sure");
        _step.Say("no/phrase", "never");
        Enter(GenericPopupTemplate.VoiceAnswer.Phrase, "yes", "no");
        _listener.Hear("Hm, what?");
        _step.App.Run(2);
        Assert.Equal("popup", _step.CurrentStep);

        _listener.Hear("NEVER!");
        _step.App.Run(2);
        Assert.Equal(("buttons 1", false), (_step.CurrentStep, _listener.IsListening));
    }

    [Fact]
    public void WithoutAnAnswerThePopupClosesInTime()
    {
        _step.Enter(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { Voice = GenericPopupTemplate.VoiceAnswer.Phrase },
            Buttons = ["yes"],
            TimeoutDuration = 4,
        });
        _step.App.Run(2);
        Assert.Equal("popup", _step.CurrentStep);
        _step.App.Run(2);
        Assert.Equal("exit", _step.CurrentStep);
    }

    [Theory]
    [InlineData("I would ask about her work", "buttons 0", 3)]
    [InlineData("Talk about the weather", "buttons 1", 1)]
    public void AConversationTakesTimeToPraise(string said, string port, float seconds)
    {
        _step.Say("correct", "Ask about her work|work");
        _step.Say("incorrect", "Talk about the weather");
        Enter(GenericPopupTemplate.VoiceAnswer.Conversation, "correct", "incorrect");
        Assert.Contains("Ask about her work", _step.Texts);

        _listener.Hear(said);
        _step.App.Run(seconds - 0.2);
        Assert.False(_step.Popup.SelectionMade);
        _step.App.Run(0.4);
        Assert.True(_step.Popup.SelectionMade);
        _step.App.Run(1);
        Assert.Equal(port, _step.CurrentStep);
    }

    private void Enter(GenericPopupTemplate.VoiceAnswer voice, params string[] buttons) => _step.Enter(new GenericPopup
    {
        Prefab = new GenericPopupTemplate { Voice = voice },
        Buttons = [.. buttons],
    });

    private sealed class Listener : ISpeechRecognition
    {
        public event Action<string>? PhraseProcessedEvent;

        public IReadOnlyList<string> PhrasesList { get; set; } = [];

        public bool IsListening { get; private set; }

        public void Hear(string text) => PhraseProcessedEvent?.Invoke(text);

        public Task StartListeningAsync(string? languageCodeOverride = null)
        {
            IsListening = true;
            return Task.CompletedTask;
        }

        public void StopListening() => IsListening = false;
    }
}
