using System.Collections;
using Mirevo.Controls;
using Mirevo.Engine.Input;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Sounds;

namespace Mirevo.UI;

// Showing a dialog and waiting for its answer. These routines end too when the dialog is gone.
public partial class DialogUI
{
    /// <summary>Seconds in which nobody can have seen a button yet: a press was meant for what lay there before.</summary>
    public const float TimeToNotice = 0.1f;

    /// <summary>Seconds for the learner to see what they chose.</summary>
    private const float PauseAfterAnswer = 0.5f;

    /// <summary>A routine waits for the learner.</summary>
    public bool Running { get; private set; }

    /// <summary>Set by others, it ends the wait for a click anywhere.</summary>
    public bool Interrupted { get; set; }

    /// <summary>A press there does something else than to go on.</summary>
    public bool IsPointerOnControl => UserInterface.Of(World).Pointer.Under?.FindInParents<Control>() is not null;

    public override IEnumerator ShowCR()
    {
        OfferClick();
        bool isShown = false;
        Show(() => isShown = true);
        using (UIInput.LockPresses())
            yield return Wait.RealSeconds(TimeToNotice);
        yield return Wait.Until(() => isShown || !Visible || IsClosing);
    }

    /// <summary>Shows the dialog, waits for the answer and hides it.</summary>
    public virtual IEnumerator RunCR()
    {
        Running = true;
        using var held = LookLock.Of(World).Hold();
        try
        {
            Interrupted = false;
            yield return ShowCR();
            yield return ClickToContinue ? WaitForClickCR() : WaitForUserSelectionCR();
            using (UIInput.LockPresses())
            {
                yield return Wait.RealSeconds(PauseAfterAnswer);
                yield return HideCR();
            }
            OnComplete?.Invoke();
        }
        finally
        {
            Running = false;
        }
    }

    public virtual IEnumerator RunCR(string title, string description, string? button, string? button2)
    {
        Populate(title, description, button, button2);
        return RunCR();
    }

    /// <summary>Ends one frame after the answer.</summary>
    public IEnumerator WaitForUserSelectionCR()
    {
        bool wasRunning = Running;
        Running = true;
        try
        {
            yield return Wait.Until(() => SelectionMade || !Visible);
            yield return null;
        }
        finally
        {
            Running = wasRunning;
        }
    }

    /// <summary>Lets the learner say "click" as long as a click anywhere goes on.</summary>
    private void OfferClick()
    {
        if (ClickToContinue)
            Object.GetOrAdd<MVButton>().VoiceTrigger = "click";
        Object.Find<MVButton>()?.Enabled = ClickToContinue;
    }

    /// <summary>Until then no panel may open: it would take the click, or get it.</summary>
    private IEnumerator WaitForClickCR()
    {
        var state = World.Services.Get<SettingsState>();
        bool wasAllowed = state.SoftPauseAllowed;
        state.SoftPauseAllowed = false;
        try
        {
            yield return Wait.Until(() => HasClicked() || Interrupted || !Visible);
        }
        finally
        {
            state.SoftPauseAllowed = wasAllowed;
        }
        if (!Interrupted && Visible)
            AudioController.Instance?.PlayUI(UISounds.Click);
    }

    /// <summary>With mouse, controller or keyboard, but not on what has a use of its own, such as the arrow to the next page.</summary>
    private bool HasClicked()
    {
        if (!IsTopLayer() || UIInput.LockUIPresses)
            return false;
        bool isPressed = MVInput.Current?.GetDown(ButtonType.Trigger, HandType.Dominant) == true
            || MVInput.Current?.GetDown(ButtonType.MouseLeft, HandType.Dominant) == true;
        if (isPressed && !IsPointerOnControl)
            return true;
        var keyboard = World.Services.Find<InputState>()?.Keyboard;
        return (keyboard?.WasPressed(Key.Enter) == true || keyboard?.WasPressed(Key.Space) == true)
            && UserInterface.Of(World).Selection.Selected?.Find<Control>() is not { IsFocused: true, AnswersToPresses: true };
    }
}
