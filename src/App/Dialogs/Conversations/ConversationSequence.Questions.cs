/*
 * Plays one question from its lead-in to its closing section and works out which question follows.
 * TimelineCR runs PlayQuestionCR for the current index; AskCR stores the choice in _selected and
 * records it, then RespondCR plays the reply and advice for that same _selected. A wrong answer
 * can send the learner round again. The answer that ended the question goes to FindNext, whose
 * result keeps TimelineCR's loop going or ends it.
 */
using System.Collections;
using Mirevo.Dialogs.Phone;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Reporting;
using Mirevo.Voice.Sounds;

namespace Mirevo.Dialogs.Conversations;

/// <content>One question after the other.</content>
public sealed partial class ConversationSequence
{
    /// <summary>In place of a question's number.</summary>
    private const int Restarts = -2;

    /// <summary>Seconds for the learner to see what they chose, and to enjoy that it was good.</summary>
    private const float PauseAfterAnswer = 0.7f;
    private const float PauseAfterPraise = 2;

    // A question that comes again after a jump is not answered for the first time.
    private readonly HashSet<ConversationPart> _answered = [];
    /// <summary>
    /// Wrong answers in a row, carried over from one question to the next; a best answer sets it
    /// back to 0.
    /// </summary>
    private int _incorrectAttempts;
    private int _selected;

    /// <param name="onAnswered">Gets the answer with which the question ended.</param>
    private IEnumerator PlayQuestionCR(ConversationPart part, Action<ConversationAnswer> onAnswered)
    {
        // Cleared here and not in the loop below: options already chosen rest while the question
        // repeats, but are fresh when a jump returns to it.
        part.UserChoices.Clear();
        yield return PlaySectionCR(part.BeforePlay, followSpeakers: true);
        // onAnswered is not called after a skip; TimelineCR's loop ends because it checks _skip as
        // well.
        if (_skip)
            yield break;
        OnNewDialog?.Invoke();
        // Read after the lead-in, because PlaySectionCR can change _talkingAvatar to whoever
        // speaks in it.
        string asker = _talkingAvatar is { } avatar ? TextUtils.Capitalise(avatar.Object.Name) : Localisation.GetText("SELECT_RESPONSE");
        bool isRight;
        // A best answer ends the loop. A wrong one repeats it if it is only advice, even in a
        // categorised conversation, or if RepeatUntilCorrectAnswer is set and answers are not
        // categorised.
        do
        {
            yield return AskCR(part, Texts.Header(part) ?? asker);
            isRight = part.GetBestAnswerIndex(_selected) == _selected;
            yield return RespondCR(part, part.Answers[_selected]);
        }
        while (!isRight && (part.Answers[_selected].IsOnlyAdvice || Conversation is { RepeatUntilCorrectAnswer: true, CategorisedAnswers: false }));
        yield return PlaySectionCR(part.AfterPlay, followSpeakers: true);
        onAnswered(part.Answers[_selected]);
    }

    private IEnumerator AskCR(ConversationPart part, string title)
    {
        _isOpening = false;
        LookAtUser();
        OptionsDialog.Side = AppSettings.Features.VR ? ConversationPart.MenuSides.Default : part.MenuSide;
        OptionsDialog.Ask(title, Texts.Prompt(part), OptionsOf(part));
        PlaceOptions();
        AppSettings.SoftPauseAllowed = false;
        yield return OptionsDialog.ShowCR();
        double asked = World.Clock.Time;
        yield return OptionsDialog.WaitForUserSelectionCR();
        _selected = OptionsDialog.SelectedOption;
        OptionsDialog.SettleOn(_selected);
        yield return Wait.Seconds(PauseAfterAnswer);
        bool isRight = part.GetBestAnswerIndex(_selected) == _selected;
        if (isRight && Conversation.ShowParticles)
        {
            AudioController.Instance?.PlayUI(UISounds.Positive);
            Sparks.FlyFrom(OptionsDialog.GetCard(_selected));
            yield return Wait.Seconds(PauseAfterPraise);
        }
        float time = (float)(World.Clock.Time - asked);
        AppSettings.SoftPauseAllowed = true;
        yield return OptionsDialog.HideCR();
        Screen?.Enabled = true; // Advice stands before the learner, as every message does.
        Record(part, isRight, time);
    }

    private List<ConversationOption> OptionsOf(ConversationPart part)
    {
        bool reveals = Keys.ConversationDebugFlags.Value;
        // The index is taken before empty texts drop out and the order is shuffled, so it still
        // points into part.Answers: of three answers with the second one empty, 0 and 2 remain.
        var options = part.Answers.Select((answer, i) => new ConversationOption(i, Texts.Option(part, i), part.UserChoices.Contains(i))
        {
            IsBest = part.GetBestAnswerIndex(i) == i,
            Mark = reveals ? $"[ {(answer.Category.Length > 0 ? answer.Category : "--")}, {answer.Score} ]" : "",
        }).Where(static option => option.Text.Length > 0).ToArray();
        // The seed is computed from the letters of the id, since string.GetHashCode differs
        // between runs of the program: "q1" gives 113 * 31 + 49 = 3552.
        if (Conversation.RandomiseAnswers)
            new Random(part.ID.Aggregate(0, static (sum, letter) => sum * 31 + letter)).Shuffle(options); // The same each time.
        return [.. options];
    }

    private void Record(ConversationPart part, bool isRight, float time)
    {
        var answer = part.Answers[_selected];
        _incorrectAttempts = isRight ? 0 : _incorrectAttempts + 1;
        _responses.Add(new ConversedResponse(part.ID, $"{_selected}", answer.Category, time, Texts.Option(part, _selected)));
        part.UserChoices.Add(_selected);
        // Add is true only the first time and has to run for wrong answers too: if isRight were
        // tested first, a question answered well at the second try would still score.
        if (_answered.Add(part) && isRight)
            Score++;
        if (Conversation.CategorisedAnswers && !answer.IsOnlyAdvice)
            Conversation.AddToCategoryTally(answer.Category);
        OnAnswerGiven?.Invoke(answer.Category, part.ID, isRight);
    }

    private IEnumerator RespondCR(ConversationPart part, ConversationAnswer answer)
    {
        if (Conversation.DelayBeforeResponse > 0)
            yield return Wait.Seconds(Conversation.DelayBeforeResponse);
        if (answer.FeedbackUIOptions == ConversationAnswer.FeedbackOptions.Pre)
            yield return AdviseCR(part);
        // Record has already counted this answer: with ResponseRepetitions at 2, the first two
        // wrong answers in a row get their reply and the third does not.
        if (!Conversation.LimitResponseRepetitions || _incorrectAttempts <= Conversation.ResponseRepetitions)
            yield return PlaySectionCR(answer.ScriptSectionID);
        if (answer.FeedbackUIOptions == ConversationAnswer.FeedbackOptions.Post)
            yield return AdviseCR(part);
    }

    private IEnumerator AdviseCR(ConversationPart part)
    {
        if (Conversation.Response == Conversation.ResponsePopupEnum.TextMessage)
            return ShowTextMessageCR(part);
        string? second = Conversation.CategorisedAnswers ? Texts.AdviceButton(part, _selected, 2) : null;
        return FeedbackUI.RunCR(Texts.AdviceTitle(part, _selected), Texts.Advice(part, _selected), Texts.AdviceButton(part, _selected, 1), second);
    }

    private IEnumerator ShowTextMessageCR(ConversationPart part)
    {
        var chat = PhonePopupDialog.Panels.Object.FindInChildren<PhonePopupMessages>(inactive: true)!;
        chat.Messages.Add(new MessageFlow(Texts.Advice(part, _selected), MessageType.Receive, Texts.Sender(part, _selected))
        {
            Icon = Conversation.TextMessageIcon,
        });
        chat.SetUpButton(Texts.AdviceButton(part, _selected, 1), () => PhonePopupDialog.ButtonClicked(0));
        yield return PhonePopupDialog.ShowCR();
        chat.ShowNextMessage();
        yield return Wait.Until(() => chat.ConversationComplete);
        chat.ToggleContinueButton(true);
        yield return PhonePopupDialog.WaitForUserSelectionCR();
        yield return PhonePopupDialog.HideCR();
        chat.ResetMessages();
    }

    /// <summary>
    /// With four questions, an empty id on the last one gives 4, as Stop does, and TimelineCR's
    /// loop ends. Restart gives -2 and an unknown id -1; these end it too, but only -2 makes
    /// TimelineCR leave by the restart port.
    /// </summary>
    private int FindNext(int current, ConversationAnswer answer) => answer.NextQuestion switch
    {
        "" => current + 1,
        ConversationAnswer.Stop => Conversation.UserDialog.Count,
        ConversationAnswer.Restart => Restarts,
        var id => Conversation.GetPartIndexByID(id),
    };
}
