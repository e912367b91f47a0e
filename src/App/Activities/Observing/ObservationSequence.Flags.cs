using Mirevo.Accessibility;
using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.Voice.Sounds;

namespace Mirevo.Activities.Observing;

/// <content>The learner raises flags: with buttons, triggers, a click anywhere, or by a command.</content>
public sealed partial class ObservationSequence
{
    /// <summary>Seconds of game time after a flag in which no other counts.</summary>
    public const float CoolDownTime = 1.5f;

    /// <summary>Seconds for notices.</summary>
    private const float FlaggedTime = 4;
    private const float KnownTime = 1.5f;

    private double _coolDownEnd = double.NegativeInfinity;

    // The flags have not run out.
    private bool _userAlive = true;

    /// <summary>A behaviour was noticed for the first time, and for what it is.</summary>
    public event Action<Observation>? OnCorrectCategoryUserTrigger;

    /// <summary>Every flag that was taken, with the behaviour that went on, if any.</summary>
    public event Action<Observation?>? OnUserTrigger;

    /// <summary>How many flags are left.</summary>
    public int Lives { get; private set; } = 1;

    /// <summary>A round that does not count them has as many as the learner likes, whatever is left of the one before.</summary>
    private bool HasFlags => Lives > 0 || !_round.CountsFlags;

    /// <summary>A question about the last line is open, which flags have to come from.</summary>
    internal bool TimeBasedAlternativeControlsOnly { get; set; }

    private static MVInput? Input => MVInput.Current;

    public void Press_PositiveButton(bool fromTimeBasedAlternativePopup) => Press(Observation.CategoryEnum.Positive, fromTimeBasedAlternativePopup);

    public void Press_NegativeButton(bool fromTimeBasedAlternativePopup) => Press(Observation.CategoryEnum.Negative, fromTimeBasedAlternativePopup);

    public void Press_NeutralButton(bool fromTimeBasedAlternativePopup) => Press(Observation.CategoryEnum.Neutral, fromTimeBasedAlternativePopup);

    public void Invoke(Command command)
    {
        if (command == Command.ObservationNeutral)
            RaiseFlag(Observation.CategoryEnum.Neutral);
        else if (command == Command.ObservationPositive)
            RaiseFlag(Observation.CategoryEnum.Positive);
        else if (command == Command.ObservationNegative)
            RaiseFlag(Observation.CategoryEnum.Negative);
    }

    public void RaiseFlag(Observation.CategoryEnum category)
    {
        MVLogger.Log($"Raise Flag called: {Lives}");
        if (AppSettings.SoftPaused || !HasFlags || World.Clock.Time < _coolDownEnd)
            return;
        _coolDownEnd = World.Clock.Time + CoolDownTime - 1e-6; // Sums of frame times miss round values by a hair.
        var seen = CurrentObservation;
        bool isRight = seen?.Category == category;
        bool isKnown = isRight && seen!.Detected;
        if (isKnown)
        {
            NotificationUI.Display(Localisation.GetText("observation/alreadyIdentified"), KnownTime);
            Announcements.Say("observation/alreadyIdentified"); // All other flags can be heard.
        }
        else
        {
            AudioController.Instance?.PlayUI(isRight ? UISounds.CorrectObservation : UISounds.IncorrectObservation);
        }
        if (!isKnown && _round is { Categorised: false, ShowNeutralButton: false })
            NotificationUI.Display(Localisation.GetText("FLAGGED"), FlaggedTime);
        if (isRight && !isKnown)
        {
            seen!.Detect(category);
            seen.ClickTime = (float)(World.Clock.Time - _startPlayTime);
            OnCorrectCategoryUserTrigger?.Invoke(seen);
        }
        OnUserTrigger?.Invoke(seen);
        if (!isKnown)
            Count();
        MVLogger.Log(
            $"User raised flag on observation {ObservationData.ID} and now has {Lives}out of {_round.MaxScore}", LogClassification.Step);
    }

    protected override void Update()
    {
        if (AppSettings.SoftPaused)
            return;
        bool hasClicked = Input?.GetDown(ButtonType.MouseLeft, HandType.Dominant) == true
            || Input?.GetDown(ButtonType.MouseRight, HandType.Dominant) == true;
        if (_replaying && hasClicked)
        {
            _interruptedReplay = true;
            Speech.Interrupt();
        }
        if (!_observing || UIInput.LockUIPresses || MVButton.ClickedThisFrame)
            return;
        if (AppSettings.Features.VR)
            TakeTriggers();
        else if (hasClicked && !_round.Categorised && UserInterface.Of(World).Pointer.Under is null)
            Press(OnlyCategory(), isFromQuestion: false);
    }

    private Observation.CategoryEnum OnlyCategory() =>
        _round.ShowNeutralButton ? Observation.CategoryEnum.Neutral : Observation.CategoryEnum.Negative;

    private void Press(Observation.CategoryEnum category, bool isFromQuestion)
    {
        if (isFromQuestion || !TimeBasedAlternativeControlsOnly)
            RaiseFlag(category);
    }

    private void TakeTriggers()
    {
        bool left = Input?.GetDown(ButtonType.Trigger, HandType.Left) == true;
        bool right = Input?.GetDown(ButtonType.Trigger, HandType.Right) == true;
        if (!left && !right)
            return;
        for (int i = 0; _userAlive && i < (_round.Categorised ? 2 : 1); i++)
            Input!.Haptic(HapticType.Confirm, left ? HandType.Left : HandType.Right);
        if (!_round.Categorised)
            Press(OnlyCategory(), isFromQuestion: false);
        else
            Press(left ? Observation.CategoryEnum.Positive : Observation.CategoryEnum.Negative, isFromQuestion: false);
    }

    private void Count()
    {
        if (_round.CountsFlags)
            Lives--;
        ShowLives();
    }

    private void ShowLives()
    {
        if (_round.RoundLives <= 0)
            return;
        FlagsUI.ShowLives(Lives);
        if (HasFlags || _round.CurrentScore == _round.MaxScore)
            return;
        FlagsUI.IsReady = false;
        _userAlive = false;
    }
}
