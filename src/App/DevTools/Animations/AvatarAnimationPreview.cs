/*
 * Builds a panel to pick a person, a movement, a stance and a mood, and tries them out on that
 * person. Build makes the controls; OnStart then hides everybody and shows the first. The pickers
 * for movement, stance and mood write into _direction, which PlayAnimation applies to _subject.
 * PlayAllCR leaves _direction aside and goes through the movements of the person itself.
 * OnSubjectChange replaces _subject and brings the list of movements in line with it.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.SceneStaging.Directions;
using Mirevo.Sessions.Scripts;

namespace Mirevo.DevTools.Animations;

/// <summary>Shows one of several people at a time, and plays on them whatever movement, stance and mood somebody chooses.</summary>
public sealed class AvatarAnimationPreview : BoxComponent
{
    private const float Width = 264;

    /// <summary>Seconds from the end of one movement to the next.</summary>
    private const float Pause = 2;

    private AvatarDropdown _subjectDropdown = null!;
    private AnimationDropdown _animationDropdown = null!;
    private Text _currentAnimation = null!;
    /// <summary>
    /// Each picker replaces one property by a copy, so the other choices outlast it, also when the
    /// person changes.
    /// </summary>
    private AvatarDirection _direction = new() { Animation = "idle", AttractAvatarsAttention = false };
    private Avatar? _subject;

    public required IReadOnlyList<Avatar> AvailableAvatars { get; init; }

    public required AvatarSeat Seat { get; init; }

    public required AvatarSeat StandingSeat { get; init; }

    public required AvatarSeat BedSeat { get; init; }

    public void PlayAnimation() => AvatarDirection.Play(_subject, _direction, audioLength: 0, skipAnimations: false);

    /// <summary>All that can be done in a seat, one after the other.</summary>
    public void PlaySitAnimations() => StartRoutine(PlayAllCR(Seat, isStanding: false));

    public void PlayStandAnimations() => StartRoutine(PlayAllCR(StandingSeat, isStanding: true));

    protected override void Build()
    {
        var canvas = Object.Add<Canvas>();
        var panel = canvas.AddPanel(Surface.Panel, Space.Normal).Sized(Width).Pin(Anchor.TopRight, Metrics.MarginX, Metrics.MarginY);
        _subjectDropdown = AddPicker<AvatarDropdown>(OnSubjectChange);
        _animationDropdown = AddPicker<AnimationDropdown>(name => _direction = _direction with { Animation = name });
        AddPicker<StanceDropdown>(name =>
        {
            _direction = _direction with { Stance = Enum.Parse<Stances>(name) };
            // NoChange goes into the direction, but the filter ignores it: the list then keeps the
            // movements of the stance chosen before.
            _animationDropdown.StanceFilter = _direction.Stance;
        });
        AddPicker<EmotionDropdown>(name => _direction = _direction with { Emotion = Enum.Parse<Emotions>(name) });
        _currentAnimation = panel.AddText("", TypeStyle.Small, Palette.TextSoft);
        AddAction("Play", PlayAnimation).Style = ControlStyle.Primary;
        AddAction("Sit", () => _subject?.PlaceInSeat(Seat));
        AddAction("Stand", () => _subject?.PlaceInSeat(StandingSeat));
        AddAction("Lie", () => _subject?.PlaceInSeat(BedSeat));
        AddAction("All while sitting", PlaySitAnimations);
        AddAction("All while standing", PlayStandAnimations);

        T AddPicker<T>(Action<string> choose) where T : Picker, new()
        {
            var picker = panel.AddChild<T>();
            picker.Show($"{Stances.NoChange}");
            picker.OnSelect.Add(choose);
            return picker;
        }

        Button AddAction(string text, Action act) => panel.AddButton(text, act).Sized(height: Metrics.ButtonCompact);
    }

    protected override void OnStart()
    {
        foreach (var avatar in AvailableAvatars)
            avatar.Object.ActiveSelf = false;
        // Has to come before OnSubjectChange, which can only show a name that is in the list. At
        // least one person is needed here.
        _subjectDropdown.Avatars = AvailableAvatars;
        OnSubjectChange(AvailableAvatars[0].Object.Name);
    }

    protected override void Update() => _currentAnimation.Value = $"Currently playing: {_subject?.AnimationPlayer?.Current?.Clip.Name}";

    private void OnSubjectChange(string name)
    {
        _subject?.Object.ActiveSelf = false;
        // The dropdown gives names in lower case, OnStart as they are written, so case must not
        // count. An unknown name throws.
        _subject = AvailableAvatars.First(avatar => avatar.Object.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        _subject.Object.ActiveSelf = true;
        _subject.PlaceInSeat(Seat);
        _subjectDropdown.Show(name);
        _animationDropdown.AnimationSet = [.. _subject.Animations];
        // Shows the chosen movement without raising OnSelect, so _direction keeps it even if this
        // person has none of that name.
        _animationDropdown.Show(_direction.Animation);
    }

    private IEnumerator PlayAllCR(AvatarSeat seat, bool isStanding)
    {
        // Held for the whole run, so that choosing somebody else meanwhile does not pass the
        // remaining movements on to them.
        var subject = _subject!;
        subject.PlaceInSeat(seat);
        foreach (var animation in subject.Animations.Where(static one => !one.IsIdle).ToList())
        {
            var stance = animation.Stances[0];
            // Only the first stance of a movement decides, by its name: with "Stand" in it, the
            // movement belongs to the standing run, otherwise to the sitting one.
            if ($"{stance}".Contains("Stand", StringComparison.Ordinal) != isStanding)
                continue;
            subject.SetBodyStance(stance);
            subject.Animate(animation, randomiseStartTime: false);
            // Read after Animate, so that it is the length of the new clip: one of 3 seconds waits
            // 5. Without a clip only the pause remains.
            yield return Wait.Seconds((subject.AnimationPlayer?.Current?.Length ?? 0) + Pause);
        }
    }
}
