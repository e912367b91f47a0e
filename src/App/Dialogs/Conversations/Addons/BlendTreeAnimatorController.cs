/*
 * Turns the category of each answer into a move of one number on an animator, which it finds by
 * TvAnimatorId. ReceiveAnswer looks the category up in CategoryValueChanges and picks a move by
 * mode; a category that is not listed moves nothing. Each move runs through MoveTo and Show, which
 * keeps _currentValue in step with the screen, so the next move starts where the cursor stands.
 */
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Animation;
using Mirevo.SceneStaging.Screens;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Moves a cursor along a scale on the screen in the room, by what each answer counts.</summary>
public sealed class BlendTreeAnimatorController : ConversationAddon
{
    private int _prevAnswerValue;
    private float _currentValue;

    public enum CursorAnimationModes
    {
        /// <summary>The cursor goes on from answer to answer.</summary>
        Cumulative,

        /// <summary>It shows the last answer alone.</summary>
        SingleAnswer,
    }

    public CursorAnimationModes CursorAnimationMode { get; set; }

    /// <summary>The ends of the scale, for single answers.</summary>
    public int CurrentValueMin { get; set; } = -1;

    public int CurrentValueMax { get; set; } = 1;

    /// <summary>Between <see cref="BlendMin"/> and <see cref="BlendMax"/>.</summary>
    public int Steps { get; set; } = 2;

    public float BlendMin { get; set; } = -1;

    public float BlendMax { get; set; } = 1;

    public List<CategoryValueChange> CategoryValueChanges { get; set; } = [];

    /// <summary>The part of the screen, and the number that it shows.</summary>
    public string TvAnimatorId { get; set; } = "";

    public bool ReturnToCentreOnNewDialog { get; set; }

    /// <summary>
    /// With the defaults (1 - -1) / 2 = 1, so a change of 1 moves the cursor by 1; with four steps
    /// it would be 0.5.
    /// </summary>
    private float StepLength => (BlendMax - BlendMin) / Steps;

    /// <summary>
    /// Keeps the animator once found, and searches again while there is none or after the kept one
    /// is gone.
    /// </summary>
    private StateAnimator? Animator => field.Exists() ? field : field = World.Scenes.Find<TVAnimationMaster>()?.FindAnimator(TvAnimatorId);

    protected override void OnStart()
    {
        base.OnStart();
        ConversationSequence.OnNewDialog += ReturnToCentre;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ConversationSequence.OnNewDialog -= ReturnToCentre;
    }

    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly)
    {
        if (Animator is null)
            return;
        foreach (var change in CategoryValueChanges.Where(change => change.Category == category))
        {
            if (CursorAnimationMode == CursorAnimationModes.SingleAnswer)
                ShowAlone(change.ValueChange);
            else if (change.ValueChange != 0)
                MoveTo(_currentValue + StepLength * change.ValueChange, 1, Ease.BounceOut);
            else
                Wiggle();
        }
    }

    private void ReturnToCentre()
    {
        if (ReturnToCentreOnNewDialog && Animator is not null)
            MoveTo(0, 1, Ease.BounceOut);
    }

    private void ShowAlone(int value)
    {
        // The move starts from inside the scale, even if the cursor stood beyond its ends.
        float from = Math.Clamp(_currentValue, CurrentValueMin, CurrentValueMax);
        int direction = _currentValue > 0 ? -1 : 1;
        int before = _prevAnswerValue;
        (_currentValue, _prevAnswerValue) = (from, value);
        // The same value twice would show no movement, so the cursor is nudged and falls back: at
        // 1 with a step of 1 it goes to 0.8 and returns to 1. At 0 or below the nudge goes up.
        if (value == before)
            MoveTo(before + 0.2f * StepLength * direction, 0.45f).Then(() => MoveTo(before, 0.45f, Ease.BounceOut));
        else
            MoveTo(StepLength * value, 2, Ease.BounceOut);
    }

    /// <summary>The answer counts nothing, but was heard.</summary>
    private void Wiggle() =>
        MoveTo(_currentValue + 0.1f * StepLength, 0.2f).Then(() =>
            MoveTo(_currentValue - 0.2f * StepLength, 0.4f).Then(() =>
                MoveTo(_currentValue + 0.1f * StepLength, 0.2f, Ease.ExponentialOut)));

    private Tween<float> MoveTo(float value, float seconds, Ease ease = Ease.QuadraticOut) =>
        Tween.Float(_currentValue, value, seconds, Show).Ease(ease).For(this);

    private void Show(float value)
    {
        _currentValue = value;
        Animator?.SetNumber(TvAnimatorId, value);
    }
}
