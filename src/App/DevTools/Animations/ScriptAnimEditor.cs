/*
 * Docks a panel at the bottom of the screen on which the directions of one spoken line can be
 * changed. Build makes the controls; OnStart then either starts the walk through a given script or
 * holds the running unit and shows its line. Each change of line goes through ShowPartCR, which
 * waits for the audio before it makes the PartDirections that the controls work on. Controls send
 * their edits through Edit, which alters those PartDirections and then has UpdateUI redraw the
 * panel. Over a unit and alone, the line and the script come from different places, so code that
 * needs them goes through CurrentPart and EditedScript.
 */
using System.Collections;
using System.Globalization;
using Mirevo.Avatars;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Watching;
using Mirevo.Engine.Animation;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.DevTools.Animations;

/// <summary>
/// Lets makers change what people do while they speak, and watch it at once. Over a running unit it works on the line on
/// display, and the unit waits; alone it walks through a script that it is given. Nothing is stored.
/// </summary>
public sealed partial class ScriptAnimEditor : BoxComponent
{
    /// <summary>Below the menus.</summary>
    private const int Order = ScreenFade.DrawingOrder - 1;

    private const float Width = 944;

    private Text _partInfo = null!;
    private Text _animInfo = null!;
    private Text _timecode = null!;
    private Text _index = null!;
    private DirectionTimeline _timeline = null!;
    private Row _pickers = null!;
    private AvatarDropdown _subject = null!;
    private AnimationDropdown _animation = null!;
    private AvatarDropdown _lookAt = null!;
    private StanceDropdown _stance = null!;
    private EmotionDropdown _emotion = null!;
    private Switch _attractAvatars = null!;
    /// <summary>
    /// Set as soon as ShowPartCR takes up a line, so it can be ahead of _directions while the audio
    /// loads.
    /// </summary>
    private SpeechPart? _shownPart;
    /// <summary>
    /// Null while a line's audio loads and for as long as there is no line; Edit and
    /// TimelineClicked return at once then.
    /// </summary>
    private PartDirections? _directions;

    /// <summary>Raised when other people or other lines are there to choose from.</summary>
    public event Action? OnReload;

    /// <summary>Over a running unit, not alone.</summary>
    public bool InExperience { get; init; } = true;

    /// <summary>
    /// Over a unit, falls back on the last line when none is current; alone, an index outside the
    /// section gives null instead of an exception.
    /// </summary>
    public SpeechPart? CurrentPart => InExperience ? Speech.CurrentPart ?? Speech.LastPart : Section?.Parts.ElementAtOrDefault(_currentPartIndex);

    public AvatarDirection? CurrentDirection => _directions?.Current;

    private static AnimationManager Speech => AnimationManager.Instance!;

    /// <summary>
    /// Looked up in the scenes on each read over a unit, so it is null whenever no WatchSequence is
    /// there.
    /// </summary>
    private Script? EditedScript => InExperience ? World.Scenes.Find<WatchSequence>()?.Script : _script;

    protected override void Build()
    {
        var canvas = Object.Add<Canvas>();
        (canvas.Order, canvas.IsOnTop) = (Order, true);
        var panel = canvas.AddPanel(Surface.Menu, Space.Normal, Space.Tiny).Sized(Width).Pin(Anchor.Bottom, y: Metrics.MarginY);
        AddInformation(panel.AddRow(Space.Normal));
        _timeline = panel.AddChild<DirectionTimeline>();
        _timeline.Clicked.Add(TimelineClicked);
        _timeline.DirectionPressed.Add(SetCurrentDirectionIndex);
        AddPickers(_pickers = panel.AddRow(Space.Tiny));
        AddButtons(panel.AddRow(Space.Tiny));
    }

    protected override void OnStart()
    {
        if (!InExperience)
        {
            // Alone there is no unit to hold or to end with, so everything below is left out.
            StartRoutine(InitialiseCR());
            return;
        }
        StepSequencer.Instance?.OnGraphCountChange += EndWithUnit;
        _hold = Object.Add<PauseHold>();
        // Called by hand for the line that is already on display when the editor opens.
        OnClipChanged();
    }

    private void AddInformation(Row row)
    {
        row.Across = Align.Start;
        _partInfo = row.AddText("", TypeStyle.BodySmall).Grow();
        _animInfo = row.AddText("", TypeStyle.Small, Palette.TextSoft);
        row.AddIconButton("close", "icons/close", Exit, ControlStyle.Bare).Sized(Metrics.MinimumTarget, Metrics.MinimumTarget);
    }

    /// <summary>
    /// Each picker replaces one property of the current direction by means of a copy, so the others
    /// keep their values.
    /// </summary>
    private void AddPickers(Row row)
    {
        _subject = AddPicker<AvatarDropdown>("Who", value => Change(direction => direction with { Subject = value }));
        _animation = AddPicker<AnimationDropdown>("Does what", value => Change(direction => direction with { Animation = value }));
        _lookAt = AddPicker<AvatarDropdown>("Looks at", value => Change(direction => direction with { LookAt = value }));
        _lookAt.UseValidAvatarTargets = true;
        // The choice filters the animations in any case, but NoChange is not written into the
        // direction, which keeps the stance it had. Enum.Parse throws on a text that is no name in
        // Stances, so the dropdown has to offer those names.
        _stance = AddPicker<StanceDropdown>("Stance", value =>
        {
            var stance = Enum.Parse<Stances>(value);
            _animation.StanceFilter = stance;
            if (stance != Stances.NoChange)
                Change(direction => direction with { Stance = stance });
        });
        // As with the stance, NoChange leaves the direction as it was and never reaches Change.
        _emotion = AddPicker<EmotionDropdown>("Mood", value =>
        {
            if (Enum.Parse<Emotions>(value) is var emotion and not Emotions.NoChange)
                Change(direction => direction with { Emotion = emotion });
        });
        var attention = row.AddColumn(Space.Hair);
        attention.AddText("Others look", TypeStyle.Small, Palette.TextSoft);
        _attractAvatars = attention.AddRow().Sized(height: Metrics.Field).AddChild<Switch>();
        _attractAvatars.Changed.Add(isOn => Change(direction => direction with { AttractAvatarsAttention = isOn }));

        T AddPicker<T>(string name, Action<string> choose) where T : Picker, new()
        {
            var column = row.AddColumn(Space.Hair).Sized(0).Grow();
            column.AddText(name, TypeStyle.Small, Palette.TextSoft);
            var picker = column.AddChild<T>();
            picker.OnSelect.Add(choose);
            OnReload += picker.Populate;
            return picker;
        }
    }

    /// <summary>
    /// The same places in the row steer the unit when there is one, and walk through the script
    /// when alone. The label _playState is set here only over a unit, so code that also runs alone
    /// must not count on it.
    /// </summary>
    private void AddButtons(Row row)
    {
        AddButton("Line before", InExperience ? PressPreviousButton : Previous);
        if (InExperience)
            _playState = AddButton("Go on", PressPlayStateButton).Label;
        AddButton("Next line", InExperience ? PressNextButton : Next);
        AddButton("Play", PlayPart).Style = ControlStyle.Primary;
        AddButton("Play section", PlayParts);
        _timecode = row.AddText("", colour: Palette.TextSoft);
        row.AddSpace();
        _index = row.AddText("", colour: Palette.TextSoft);
        AddButton("Add", AddAnimationEvent);
        AddButton("Delete", DeleteAnimationEvent);

        Button AddButton(string text, Action act)
        {
            var button = row.AddButton(text, act).Sized(height: Metrics.ButtonCompact);
            button.Object.Get<Row>().Padding = new Edges(Space.Small, 0);
            return button;
        }
    }

    /// <summary>Another line is on display.</summary>
    private void OnClipChanged()
    {
        StopPlaying();
        StartRoutine(ShowPartCR());
    }

    /// <summary>
    /// Started afresh for each change of line, so two runs can be waiting at once. Suppose line A
    /// still loads when B comes up: A's run wakes, finds that CurrentPart is B, and ends without
    /// touching what B's run has set.
    /// </summary>
    private IEnumerator ShowPartCR()
    {
        var part = _shownPart = CurrentPart;
        // Cleared before the wait, or an edit made meanwhile would land on the line before.
        _directions = null;
        if (part is not null)
        {
            var audio = Speech.GetAudioClipForPart(part);
            // The length is read only after this, because PartDirections needs it to turn places
            // on the timeline into times.
            yield return audio.Completion;
            if (part != CurrentPart)
                yield break; // Somebody went on.
            _directions = new PartDirections(part, audio.Length);
        }
        // Fills the pickers before UpdateUI shows values in them, since other people or animations
        // may be there to choose from.
        OnReload?.Invoke();
        _playFromTime = 0;
        ShowTime(0);
        UpdateUI();
    }

    /// <summary>
    /// Brings texts, pickers and timeline into line with _directions. Without directions the
    /// pickers are switched off, and ShowDirection is left out because there is no current
    /// direction to read.
    /// </summary>
    private void UpdateUI()
    {
        if (_directions is { Part: var part, Length: float length })
        {
            // The invariant culture keeps the decimal point in every locale: 3.14 reads "3.1
            // secs". The transcript goes through AsLiteral so that it is shown as it stands.
            _partInfo.Value = string.Create(
                CultureInfo.InvariantCulture,
                $"{part.Id}, {length:0.0} secs\n{part.Character}: {TextUtils.AsLiteral(part.Transcript)}");
        }
        else
        {
            _partInfo.Value = "Nobody has said anything here yet.";
        }
        _animInfo.Value = DescribeClip();
        foreach (var control in _pickers.Object.FindAllInChildren<Control>())
            control.IsInteractable = _directions is not null;
        if (_directions is not null)
            ShowDirection(_directions);
    }

    /// <summary>What anybody did last.</summary>
    private string DescribeClip()
    {
        // Only a missing LastUsedAnimation ends here: "var" also matches a null Clip.
        if (AvatarAnimationSet.LastUsedAnimation is not { Clip: var name })
            return "CLIP: --empty--";
        // Players are asked in turn until one knows the clip. If none does, the length prints as
        // nothing and the second line holds just the unit.
        var clip = World.Scenes.FindAll<AnimationPlayer>().Select(player => player.FindClip(name)).FirstOrDefault(static clip => clip is not null);
        return string.Create(CultureInfo.InvariantCulture, $"CLIP: {name}\n{clip?.Length:0.0} secs");
    }

    private void ShowDirection(PartDirections directions)
    {
        var direction = directions.Current;
        // Index counts from 0 and people from 1, so the first of three reads "1/3".
        _index.Value = $"{directions.Index + 1}/{directions.Directions.Count}";
        // Comes before the animation is shown, because the choice depends on who acts. A missing
        // manager or an unknown subject gives an empty set and no error.
        _animation.AnimationSet = [.. AvatarManager.Instance?.GetAvatar(direction.Subject, errorOnNotFound: false)?.Animations ?? []];
        _subject.Show(direction.Subject);
        _animation.Show(direction.Animation);
        _lookAt.Show(direction.LookAt);
        _stance.Show($"{direction.Stance}");
        _emotion.Show($"{direction.Emotion}");
        // Set quietly, since Changed leads through Change and Edit back to this method.
        _attractAvatars.SetQuietly(direction.AttractAvatarsAttention);
        _timeline.ShowDirections([.. directions.Directions.Select(one => ShareOf(one.TimeCode))], directions.Index);
    }

    /// <summary>
    /// Turns seconds into a part of the whole line: 2 seconds of 8 give 0.25. A length of 0 gives
    /// 0, which avoids a division by zero.
    /// </summary>
    private float ShareOf(float time) => _directions is { Length: > 0 } ? time / _directions.Length : 0;

    /// <summary>
    /// The function gets the current direction and returns the one to put in its place, so it
    /// should make a copy using "with" and not rely on side effects.
    /// </summary>
    private void Change(Func<AvatarDirection, AvatarDirection> change) => Edit(directions => directions.Current = change(directions.Current));

    private void SetCurrentDirectionIndex(int index) => Edit(directions => directions.Select(index));

    private void AddAnimationEvent() => Edit(static directions => directions.Add());

    private void DeleteAnimationEvent() => Edit(static directions => directions.Delete());

    /// <summary>
    /// The share is turned into seconds first; MoveHead then decides whether the click moves the
    /// play head or goes to MoveTo as an edit. Only the edit redraws the whole panel.
    /// </summary>
    private void TimelineClicked(float share)
    {
        if (_directions is null)
            return;
        float time = _directions.TimeAt(share);
        if (_timeline.MoveHead)
            MovePlayHead(time);
        else
            Edit(directions => directions.MoveTo(time));
    }

    /// <summary>
    /// Redraws everything after an edit, because one edit can change the index, the marks on the
    /// timeline and, with another subject, the animations on offer. Changes made to _directions
    /// without it leave the panel showing old values.
    /// </summary>
    private void Edit(Action<PartDirections> edit)
    {
        if (_directions is null)
            return;
        edit(_directions);
        UpdateUI();
    }
}
