/*
 * Runs between the list of buttons and the speech recogniser. Follow attaches to the recogniser or
 * lets go of it as the settings change, and Update keeps it listening and tells it the phrases of
 * the listed buttons. What it hears comes back through OnPhraseProcessed, which looks for a
 * matching button and presses it. Numbers are told to the recogniser as words and compared as
 * digits too, so both forms of a phrase work.
 */
using Mirevo.Voice.Recognition;

namespace Mirevo.Controls;

/// <summary>
/// Lets learners who have chosen "speechControl" press buttons by saying what stands on them. "Click" presses the main button
/// of their controller.
/// </summary>
public sealed class SpeechButtonController : Component
{
    private const string MOUSE_CLICK_PHRASE = "click";

    /// <summary>Seconds. New buttons come one after the other, and are told to the recogniser together.</summary>
    private const float Settling = 0.3f;

    /// <summary>
    /// "0" to "10". The position links each to its word, so the localised number words must be in
    /// the same order, from zero.
    /// </summary>
    private static readonly string[] _digits = [.. Enumerable.Range(0, 11).Select(static number => $"{number}")];

    private SpeechRecognitionManager? _speech;
    private Task _starting = Task.CompletedTask;
    private float _sinceChange;
    private bool _hasNewButtons;

    /// <summary>What recognisers hear in place of a command, and the command.</summary>
    public IReadOnlyList<(string SaidPhrase, string AlternativePhrase)> AlternativePhrases { get; init; } = [];

    private static string[] NumberWords => TextUtils.SplitAndCleanCSV(Localisation.GetText("survey/numbers"), toLower: true, ',');

    /// <summary>Presses the first button with these words that can be pressed.</summary>
    public void OnPhraseProcessed(string recognizedSpeechText)
    {
        string text = CheckForAlternatives(recognizedSpeechText);
        string spoken = Normalise(text);
        if (!Keys.SpeechControl.Value || spoken.Length == 0)
            return;
        // Does not return: a button whose phrase has these words is still looked for and pressed.
        if (spoken.Contains(MOUSE_CLICK_PHRASE, StringComparison.Ordinal))
            MVInput.Current?.OverrideDownInput();
        // With "three" at position 3 of the number words, "question three" becomes "question 3"
        // and finds a button with that phrase.
        string withDigits = Replace(spoken, NumberWords, _digits); // Recognisers write "three".
        var button = Find(info => PhrasesOf(info).Any(phrase => HasWords(phrase, spoken) || HasWords(phrase, withDigits)))
            ?? Find(info => Normalise(info.Button.Find<Button>()?.Word ?? "") == spoken); // Its phrase may be a number.
        if (button is null)
            return;
        _speech?.TakeAsCommand();
        button.Press();
    }

    protected override void OnEnable()
    {
        ConfigManager.OnChange += Follow;
        UIInput.ButtonListChanged += NoteButtons;
        // The event reports only later changes, so the present settings are applied here.
        Follow();
    }

    protected override void Update()
    {
        if (_speech is null)
            return;
        // Waits for the last attempt to complete, so that two starts never overlap; a listener
        // that has stopped is started again in a later frame.
        if (_starting.IsCompleted && !_speech.GoesOnListening && AppSettings.VoiceRecognitionAllowed && AppSettings.Features.Internet)
            _starting = Listen(_speech);
        _sinceChange += World.Clock.UnscaledDelta;
        if (!_hasNewButtons || _sinceChange < Settling)
            return;
        _hasNewButtons = false;
        // The reverse of the step in OnPhraseProcessed: a phrase "3" is announced as the word at
        // position 3.
        _speech.PhrasesList = [MOUSE_CLICK_PHRASE, .. UIInput.ButtonInfos.SelectMany(PhrasesOf).Select(static phrase => Replace(phrase, _digits, NumberWords))];
    }

    protected override void OnDisable()
    {
        ConfigManager.OnChange -= Follow;
        UIInput.ButtonListChanged -= NoteButtons;
        Deactivate();
    }

    private static string[] PhrasesOf(ButtonInfo button) => TextUtils.SplitAndCleanCSV(button.PhraseKey, toLower: true, ',');

    /// <summary>
    /// Works on whole words, so "13" is not touched by "3". A word without a partner in the other
    /// list stays as it is.
    /// </summary>
    private static string Replace(string text, string[] words, string[] others) =>
        string.Join(' ', text.Split(' ').Select(word => Array.IndexOf(words, word) is >= 0 and var i && i < others.Length ? others[i] : word));

    private static ButtonInfo? Find(Func<ButtonInfo, bool> isMeant) =>
        UIInput.ButtonInfos.FirstOrDefault(info => isMeant(info) && info.Button.Get<MVButton>().Available());

    private static string Normalise(string text) => TextUtils.StripPunctuation(text).ToLowerInvariant().Trim();

    /// <summary>
    /// The spaces around both make whole words count: "go" fits "go on", but "art" does not fit
    /// "start". What was said may be part of the phrase, not the other way round.
    /// </summary>
    private static bool HasWords(string phrase, string words) => $" {phrase} ".Contains($" {words} ", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Each change restarts the wait, so the phrases go out once the list has been quiet for the
    /// settling time.
    /// </summary>
    private void NoteButtons() => (_hasNewButtons, _sinceChange) = (true, 0);

    private void Follow()
    {
        if (!AppSettings.HearsCommands)
        {
            Deactivate();
        }
        else if (_speech is null)
        {
            _speech = SpeechRecognitionManager.Instance;
            _speech?.CommandSaidEvent += OnPhraseProcessed;
            // Buttons listed before this moment raise no further event, so they are marked as new
            // here.
            _hasNewButtons = true;
        }
    }

    private static async Task Listen(SpeechRecognitionManager speech)
    {
        await speech.StartListeningAsync();
        speech.KeepFullRecording = false; // Nobody wants hours of commands.
    }

    private void Deactivate()
    {
        _speech?.CommandSaidEvent -= OnPhraseProcessed;
        if (_speech is { HasListener: false }) // An answer goes on after the pause in which this was switched off.
        {
            _speech.StopListening();
            _speech.PhrasesList = [];
        }
        _speech = null;
    }

    private string CheckForAlternatives(string text)
    {
        // Without a match this gives the default pair, whose parts are null, and the text is
        // returned unchanged.
        var (said, meant) = AlternativePhrases.FirstOrDefault(one => Normalise(text).Contains(Normalise(one.SaidPhrase), StringComparison.Ordinal));
        return said is null ? text : text.Replace(said, meant, StringComparison.OrdinalIgnoreCase);
    }
}
