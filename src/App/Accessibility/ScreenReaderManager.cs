using Mirevo.Core.Commands;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Units;
using Mirevo.Voice.Synthesis;
using static Mirevo.Accessibility.UIElement;

namespace Mirevo.Accessibility;

/// <summary>
/// Reads aloud what the keyboard is on, and what opens. It plays what was recorded and has the computer speak the rest, one
/// clip after the other.
/// </summary>
public sealed class ScreenReaderManager : Singleton<ScreenReaderManager>, ICommand
{
    private static readonly Dictionary<string, string> _spokenLanguages = new()
    {
        ["en"] = "en-GB",
        ["en-US"] = "en-US",
        ["fr"] = "fr-FR",
        ["de"] = "de-DE",
    };

    private readonly Queue<AudioClip> _queue = new();
    private AudioSource _source = null!;
    private PanelAnnouncer _announcer = null!;
    private Task _reading = Task.CompletedTask;
    private int _loading;
    private SceneObject? _described;
    private float _setting;

    /// <summary>The turn in which that is read.</summary>
    private int _describedTurn;

    /// <summary>The turn whose texts are not worth talking over people.</summary>
    private int? _politeTurn;

    /// <summary>Recordings of the application's own texts.</summary>
    public ScreenReaderBank? AppBank { get; init; }

    /// <summary>It speaks, or is about to.</summary>
    public bool IsReading => _source.IsPlaying || _queue.Count > 0 || _loading > 0;

    /// <summary>Whoever speaks next waits for its end, as it is not read again.</summary>
    public bool IsReadingNotice => _announcer.IsReadingNotice;

    /// <summary>Another number each time that it was silenced.</summary>
    internal int Turn { get; private set; }

    private Engine.UI.Events.Selection Selection => UserInterface.Of(World).Selection;

    public void Invoke(Command command)
    {
        if (!Keys.ScreenReader.Value)
            return;
        if (command == Command.Cancel)
            BeSilent();
        else if (command == Command.ReadText)
            ReadText();
    }

    /// <summary>Reads what the keyboard is on in place of all that was to be read.</summary>
    public void ReadText()
    {
        BeSilent();
        if (Selection.Selected is { } selected)
            Read(UIElement.Of(selected).Words, clearQueue: false);
        else
            _announcer.ReadFront();
    }

    /// <summary>Texts that are heard in their order. It returns at once.</summary>
    /// <param name="clearQueue">Stops what is being read.</param>
    public void Read(IReadOnlyList<string> texts, bool clearQueue = true)
    {
        if (clearQueue)
            BeSilent();
        _reading = ReadInOrder(texts, Turn, _reading);
        _reading.Forget("Reading aloud");
    }

    /// <summary>What appears on a panel that was read before. It is heard after all that.</summary>
    public void ReadMore(params IReadOnlyList<string> texts)
    {
        if (Keys.ScreenReader.Value)
            Read(texts, clearQueue: false);
    }

    /// <summary>The same for its buttons.</summary>
    public void ReadChoices(SceneObject part) => ReadMore(
        [Localisation.GetText("screen_reader/choices"), .. part.FindAllInChildren<Button>().SelectMany(static button => UIElement.Of(button.Object).Name)]);

    /// <summary>Says why the selection is where it is, and what that is.</summary>
    public void Explain(string reason)
    {
        if (!Keys.ScreenReader.Value)
            return;
        var selected = Selection.Selected;
        Read(selected is null ? [reason] : [reason, .. UIElement.Of(selected).Words, UIElement.Of(selected).Kind]);
        (_described, _setting) = (selected, SettingOf(selected));
    }

    /// <summary>Tells of a panel that has opened: what stands on it, and what can be chosen.</summary>
    public void Announce(SceneObject panel) => _announcer.Announce(panel);

    /// <summary>Somebody in the room says something, which needs no repetition.</summary>
    public void Hear(string who, string text) => _announcer.Hear(who, text);

    /// <summary>Stops at once. What is being loaded still follows.</summary>
    public void ClearQueue()
    {
        _source.Stop();
        _queue.Clear();
    }

    /// <summary>What is asked for now is not heard once somebody in the room speaks.</summary>
    internal void GiveWay() => _politeTurn = Turn;

    /// <summary>Nothing that was asked for before is heard any more, nor the rest of it.</summary>
    public void BeSilent()
    {
        Finish();
        ClearQueue();
    }

    /// <summary>Only what is being said now is still heard.</summary>
    internal void Finish()
    {
        Turn++;
        _reading = Task.CompletedTask;
        _queue.Clear();
    }

    protected override void OnCreate()
    {
        _source = Object.Add<AudioSource>();
        (_source.Group, _source.GoesOnInPauses) = (MixerGroup.UI, true);
        _announcer = Object.Add(new PanelAnnouncer(this));
    }

    protected override void OnEnable() => CommandsCentre.RegisterCommandReceiver(this);

    protected override void OnDisable() => CommandsCentre.UnregisterCommandReceiver(this);

    protected override void Update()
    {
        if (IsReading && _politeTurn == Turn && AudioSystem.Of(World).IsHeard(MixerGroup.Voices))
            BeSilent();
        if (!_source.IsPlaying && _queue.TryDequeue(out var next))
        {
            _source.Clip = next;
            _source.Play();
        }
        if (Keys.ScreenReader.Value)
            FollowSelection();
    }

    /// <summary>Whatever moved the selection, and whatever changed what is selected.</summary>
    private void FollowSelection()
    {
        var selected = Selection.IsShown ? Selection.Selected : null;
        float setting = SettingOf(selected);
        if (selected == _described && setting == _setting)
            return;
        bool isNew = selected != _described;
        (_described, _setting) = (selected, setting);
        if (selected is null && _describedTurn == Turn)
            GiveWay(); // Whoever has answered hears the next question.
        if (selected is null || _announcer.IsAboutToRead(selected))
            return;
        var element = UIElement.Of(selected);
        if (!isNew)
            Read([element.Words[^1]]);
        else
            Read([.. element.Words, element.Kind]);
        _describedTurn = Turn;
    }

    /// <param name="before">What is still being loaded, and heard first.</param>
    private async Task ReadInOrder(IReadOnlyList<string> texts, int turn, Task before)
    {
        _loading++;
        try
        {
            await Task.WhenAny(before);
            foreach (string text in texts)
            {
                if (text.Length == 0)
                    continue;
                var clip = await Load(text);
                if (turn != Turn || !this.Exists())
                    return;
                if (clip is null)
                    continue;
                clip.Name = text;
                _queue.Enqueue(clip);
            }
        }
        finally
        {
            _loading--;
        }
    }

    /// <summary>The recording of a text, or else the computer's voice; null if neither is to be had.</summary>
    private static async Task<AudioClip?> Load(string text)
    {
        try
        {
            if (ScreenReaderHelpers.FindAudioClipIDByText(text) is var (bank, id)
                && ScreenReaderAssetsHandler.FindClip(bank, Localisation.Language, id) is { } path)
                return await Task.Run(() => AudioFile.Load(path));
            return _spokenLanguages.TryGetValue(Localisation.Language, out string? language)
                && await AzureTextToSpeech.SynthesizeWav(text, AzureTextToSpeech.GetDefaultVoice(language)) is { } wav
                    ? AudioFile.Decode(wav, "read aloud")
                    : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            MVLogger.Error("ScreenReader", $"A text could not be spoken: {error.Message}");
            return null;
        }
    }
}
