using System.Globalization;
using Mirevo.Core.Commands;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Units;
using Mirevo.UI;
using Mirevo.UI.Lists;
using Mirevo.Voice.Synthesis;
using static Mirevo.Accessibility.Announcements;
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
    private int _turn;
    private int _loading;
    private SceneObject? _described;
    private float _setting;
    private SceneObject? _opened;
    private SceneObject? _read;

    /// <summary>Recordings of the application's own texts.</summary>
    public ScreenReaderBank? AppBank { get; init; }

    /// <summary>It speaks, or is about to.</summary>
    public bool IsReading => _source.IsPlaying || _queue.Count > 0 || _loading > 0;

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
        else if (PopupLayers.Of(World).Front is { } front)
            ReadPanel(front.Object);
    }

    /// <summary>Texts that are heard in their order. It returns at once.</summary>
    /// <param name="clearQueue">Stops what is being read.</param>
    public void Read(IReadOnlyList<string> texts, bool clearQueue = true)
    {
        if (clearQueue)
            BeSilent();
        ReadInOrder(texts, _turn).Forget("Reading aloud");
    }

    /// <summary>Tells of a panel that has opened: what stands on it before there is something to press.</summary>
    public void Announce(SceneObject panel)
    {
        if (Keys.ScreenReader.Value)
            _opened = panel;
    }

    /// <summary>Stops at once. What is being loaded still follows.</summary>
    public void ClearQueue()
    {
        _source.Stop();
        _queue.Clear();
    }

    protected override void OnCreate()
    {
        _source = Object.Add<AudioSource>();
        _source.Group = MixerGroup.UI;
    }

    protected override void OnEnable()
    {
        CommandsCentre.RegisterCommandReceiver(this);
        PopupLayers.Of(World).Opened += AnnouncePopup;
        PopupLayers.Of(World).Closed += AnnounceEnd;
        EventsManager.Subscribe<PageTurnedEvent>(ReadPage);
    }

    protected override void OnDisable()
    {
        CommandsCentre.UnregisterCommandReceiver(this);
        PopupLayers.Of(World).Opened -= AnnouncePopup;
        PopupLayers.Of(World).Closed -= AnnounceEnd;
        EventsManager.Unsubscribe<PageTurnedEvent>(ReadPage);
    }

    protected override void Update()
    {
        if (!_source.IsPlaying && _queue.TryDequeue(out var next))
        {
            _source.Clip = next;
            _source.Play();
        }
        if (!Keys.ScreenReader.Value)
            return;
        if (_opened is { ActiveInTree: true } && _opened.Exists())
            ReadPanel(_opened);
        _opened = null;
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
        if (selected is null)
            return;
        var element = UIElement.Of(selected);
        if (!isNew)
            Read([element.Words[^1]]);
        else
            Read([.. element.Words, KindOf(element.Type)]);
    }

    private static string KindOf(UIElementType type) => type switch
    {
        UIElementType.Text or UIElementType.NotSpecified => "", // Heard as such.
        UIElementType.Toggle => Localisation.GetText(TermOf(AnnouncementType.SelectionToggle)),
        UIElementType.Button => Localisation.GetText(TermOf(AnnouncementType.SelectionButton)),
        _ => Localisation.GetText($"screen_reader/{type}"),
    };

    private void ReadPanel(SceneObject panel)
    {
        _read = panel;
        var words = new List<string> { Localisation.GetText(TermOf(AnnouncementType.PopupAppear)) };
        words.AddRange(UIElement.OpeningOf(panel));
        if (panel.Find<DialogUI>() is { ClickToContinue: true, Running: true })
            words.Add(Localisation.GetText(TermOf(AnnouncementType.SelectionClickToContinue)));
        Read(words);
    }

    /// <summary>What stands on it, and which it is.</summary>
    private void ReadPage(PageTurnedEvent turned)
    {
        if (Keys.ScreenReader.Value)
            Read([.. UIElement.OpeningOf(turned.Page), SayPlace(turned)]);
    }

    private static string SayPlace(PageTurnedEvent turned) =>
        string.Format(CultureInfo.InvariantCulture, Localisation.GetText("screen_reader/page"), turned.Number, turned.Count);

    private void AnnouncePopup(PopupUI popup) => Announce(popup.Object);

    /// <summary>What opened since then is worth more.</summary>
    private void AnnounceEnd(PopupUI popup)
    {
        if (_read == popup.Object || !IsReading)
            PlayAnnouncement(AnnouncementType.PopupClose);
    }

    /// <summary>Nothing that was asked for before is heard any more, nor the rest of it.</summary>
    private void BeSilent()
    {
        _turn++;
        ClearQueue();
    }

    private async Task ReadInOrder(IReadOnlyList<string> texts, int turn)
    {
        _loading++;
        try
        {
            foreach (string text in texts)
            {
                if (text.Length == 0)
                    continue;
                var clip = await Load(text);
                if (turn != _turn || !this.Exists())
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
