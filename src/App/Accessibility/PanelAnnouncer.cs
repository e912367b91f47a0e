using System.Globalization;
using Mirevo.Engine.Audio;
using Mirevo.UI;
using Mirevo.UI.Lists;
using Mirevo.UI.Recording;
using static Mirevo.Accessibility.Announcements;
using static Mirevo.Accessibility.UIElement;

namespace Mirevo.Accessibility;

/// <summary>
/// Tells of panels that open, turn a page or close: what stands on them, and what can be chosen. It waits until they have come
/// to rest and nobody in the room speaks.
/// </summary>
internal sealed class PanelAnnouncer(ScreenReaderManager reader) : Component
{
    /// <summary>Seconds. What is gone by then needs no word.</summary>
    private const double TimeToRest = 0.4;

    /// <summary>The same for reminders, which come line by line.</summary>
    private const double TimeToCome = 1;

    /// <summary>Seconds after which nothing else follows on what closed.</summary>
    private const double TimeToFollow = 2;

    /// <summary>Of the others, learners hear how many there are.</summary>
    private const int MostChoices = 9;

    private readonly List<SceneObject> _opening = [];
    private readonly List<SceneObject> _open = [];
    private double _lastOpened;
    private double? _closed;
    private (SceneObject? Panel, int Turn, bool HasChoices) _read;
    private (string Who, string Text) _heard = ("", "");

    private Engine.UI.Events.Selection Selection => UserInterface.Of(World).Selection;

    /// <summary>What opened last, and is still there.</summary>
    private SceneObject? Front
    {
        get
        {
            _open.RemoveAll(static panel => !panel.Exists() || !panel.ActiveInTree);
            return _open.LastOrDefault();
        }
    }

    private double RestsFrom => _lastOpened + (_opening.Exists(IsStillComing) ? TimeToCome : TimeToRest);

    /// <summary>A notice, which shows for a moment, is still being read.</summary>
    public bool IsReadingNotice => _read.Panel is not null && !_read.HasChoices && _read.Turn == reader.Turn && reader.IsReading;

    /// <summary>Somebody in the room says something. A question that only shows it again is not read.</summary>
    public void Hear(string who, string text) => _heard = (who, text);

    public void Announce(SceneObject panel)
    {
        _opening.Remove(panel);
        _opening.Add(panel);
        (_lastOpened, _closed) = (World.Clock.UnscaledTime, null);
    }

    /// <summary>In a moment it is heard with the panel that opened around it.</summary>
    public bool IsAboutToRead(SceneObject item) => World.Clock.UnscaledTime < RestsFrom
        && _opening.Exists(panel => panel.Exists() && IsWithin(item, panel)) && !AudioSystem.Of(World).IsHeard(MixerGroup.Voices);

    /// <summary>Reads what is in front from its beginning, also what was heard of it already.</summary>
    public void ReadFront()
    {
        if (Front is { } panel)
            Read(panel, OpeningOf(panel));
    }

    protected override void OnEnable()
    {
        PopupLayers.Of(World).Opened += AnnouncePopup;
        PopupLayers.Of(World).Closed += AnnounceEnd;
        EventsManager.Subscribe<PageTurnedEvent>(ReadPage);
        EventsManager.Subscribe<NotHeardEvent>(ReadReason);
    }

    protected override void OnDisable()
    {
        PopupLayers.Of(World).Opened -= AnnouncePopup;
        PopupLayers.Of(World).Closed -= AnnounceEnd;
        EventsManager.Unsubscribe<PageTurnedEvent>(ReadPage);
        EventsManager.Unsubscribe<NotHeardEvent>(ReadReason);
    }

    protected override void Update()
    {
        if (_opening.Count == 0 && _closed is null)
            return;
        if (!Keys.ScreenReader.Value)
        {
            Remember();
            return;
        }
        if (AudioSystem.Of(World).IsHeard(MixerGroup.Voices))
        {
            _closed = null; // The room has gone on.
            return;
        }
        if (World.Clock.UnscaledTime < RestsFrom)
            return;
        foreach (var panel in _opening.Where(static panel => panel.Exists() && panel.ActiveInTree))
        {
            _open.Remove(panel);
            _open.Add(panel);
            if (panel.Find<PopupUI>() is not { IsCovered: true })
                Read(panel, WithoutRepetition(OpeningOf(panel)).Where(IsNew), AnnouncementType.PopupAppear);
        }
        _opening.Clear();
        if (World.Clock.UnscaledTime > _closed + TimeToFollow)
            TellEnd();
    }

    /// <summary>Whoever has texts read aloud from now on wants to know where they are.</summary>
    private void Remember()
    {
        _open.RemoveAll(panel => !panel.Exists() || _opening.Contains(panel));
        _open.AddRange(_opening);
        _opening.Clear();
        _closed = null;
    }

    private static bool IsStillComing(SceneObject panel) => panel.Exists() && panel.Find<ReminderPanelUI>() is { Visible: false };

    /// <summary>Some titles are the beginning of the text below them.</summary>
    private static IEnumerable<string> WithoutRepetition(IReadOnlyList<string> texts) =>
        texts.Where(text => !texts.Any(other => other.Length > text.Length && other.StartsWith(text, StringComparison.Ordinal)));

    /// <summary>The page that shows, also where it is the only one, without arrows.</summary>
    private static PageTurnedEvent? FindPage(SceneObject panel) => panel.FindAllInChildren<Pagination>(inactive: true)
        .Select(static pages => pages.Shown).FirstOrDefault(static page => page?.Page.ActiveInTree == true);

    private static string SayPlace(PageTurnedEvent page) =>
        string.Format(CultureInfo.InvariantCulture, Localisation.GetText("screen_reader/page"), page.Number, page.Count);

    /// <param name="heard">What was read before them, and need not be said again as the name of a field.</param>
    private static IEnumerable<string> SayChoices(List<UIElement> choices, IReadOnlyList<string> heard)
    {
        yield return Localisation.GetText("screen_reader/choices");
        foreach (var choice in choices.Take(MostChoices))
        {
            bool isButton = choice.Type == UIElementType.Button;
            foreach (string word in choice.Name.Where(word => isButton || !heard.Contains(word)))
                yield return word;
            if (!isButton)
                yield return choice.Kind;
            yield return choice.Words[^1]; // What it is set to.
        }
        if (choices.Count > MostChoices)
            yield return string.Format(CultureInfo.InvariantCulture, Localisation.GetText("screen_reader/more"), choices.Count - MostChoices);
    }

    private static bool IsWithin(SceneObject item, SceneObject panel)
    {
        var at = item;
        while (at is not null && at != panel)
            at = at.Parent;
        return at is not null;
    }

    private void AnnouncePopup(PopupUI popup) => Announce(popup.Object);

    /// <summary>Whoever chose on it need not hear the rest. Of a notice, which goes by itself, the sentence is read to its end.</summary>
    private void AnnounceEnd(PopupUI popup)
    {
        if (_opening.Remove(popup.Object) || !_open.Remove(popup.Object))
            return;
        bool isNotice = _read.Panel == popup.Object && !_read.HasChoices;
        if (isNotice && _read.Turn == reader.Turn)
        {
            reader.Finish();
            _read.Turn = reader.Turn;
        }
        else if (_read.Panel == popup.Object && _read.Turn == reader.Turn)
            reader.BeSilent();
        if (!isNotice || Front is not null)
            _closed = World.Clock.UnscaledTime;
    }

    /// <summary>Where nothing else is heard, learners are told where they are back.</summary>
    private void TellEnd()
    {
        _closed = null;
        if (reader.IsReading)
            return;
        if (Front is { } panel)
            Read(panel, OpeningOf(panel).Where(text => text != _heard.Who).Take(1), AnnouncementType.PopupClose);
        else
            PlayAnnouncement(AnnouncementType.PopupClose);
        reader.GiveWay();
    }

    /// <summary>
    /// What stands on it, and which it is. Where the arrow leads no further, tab goes on behind what was read. A page of cards
    /// has nothing beside them, and some may rest, so all of them are named.
    /// </summary>
    private void ReadPage(PageTurnedEvent turned)
    {
        if (!Keys.ScreenReader.Value)
            return;
        var words = OpeningOf(turned.Page);
        Selection.Start = turned.Page.FindAllInChildren<Text>().FindLast(text => words.Contains(text.PlainValue))?.Object;
        reader.Read([.. words.Count > 0 ? words : TextsOn(turned.Page).Distinct(), SayPlace(turned)]);
    }

    /// <summary>At once: no answer is understood that it could disturb.</summary>
    private void ReadReason(NotHeardEvent problem)
    {
        if (Keys.ScreenReader.Value)
            reader.Read([problem.Reason]);
    }

    /// <param name="opening">What is read before the page that shows and the choices.</param>
    /// <param name="remark">What happened to a panel with choices. A notice speaks for itself.</param>
    private void Read(SceneObject panel, IEnumerable<string> opening, AnnouncementType? remark = null)
    {
        var words = opening.ToList();
        if (FindPage(panel) is { } page)
            words = [.. words.Union(OpeningOf(page.Page)), page.Count > 1 ? SayPlace(page) : ""];
        var reachable = Selection.FindReachable().Where(item => IsWithin(item, panel)).ToList();
        var choices = reachable.FindAll(static item => item.Find<Control>() is { AnswersToPresses: true }).ConvertAll(Of);
        if (choices.Count > 0)
        {
            int lastChoice = reachable.FindLastIndex(static item => item.Find<Control>() is { AnswersToPresses: true });
            // A question may stand behind its answers.
            Selection.Start = reachable[..lastChoice].FindLast(item => item.Find<Control>() is null && words.Contains(Of(item).Words[0]));
            if (Selection.Selected?.Find<Control>() is null)
                Selection.Select(null); // From a text elsewhere, tab leads here.
        }
        bool waitsForClick = panel.Find<DialogUI>() is { ClickToContinue: true, Running: true };
        if (waitsForClick)
            words.Add(Localisation.GetText(TermOf(AnnouncementType.SelectionClickToContinue)));
        else if (choices.Count > 0)
            words.AddRange(SayChoices(choices, [.. words]));
        else if (panel.FindInChildren<Control>() is not null)
            words.Add(Localisation.GetText("screen_reader/noChoice"));
        if (remark is { } type && choices.Count > 0)
            words.Insert(0, Localisation.GetText(TermOf(type)));
        bool isNoticeRead = !_read.HasChoices && _read.Turn == reader.Turn;
        reader.Read(words, clearQueue: !isNoticeRead);
        _read = (panel, reader.Turn, waitsForClick || choices.Count > 0);
    }

    /// <summary>What was heard last may also stand there at the end of a longer talk.</summary>
    private bool IsNew(string text) => text != _heard.Who && !_heard.Text.EndsWith(text, StringComparison.Ordinal)
        && (_heard.Text.Length == 0 || !text.EndsWith(_heard.Text, StringComparison.Ordinal));
}
