/*
 * Lists weak answers after the conversation and replays those the learner picks. ReviewUICR works
 * from Score and _responses, which Record filled during the questions, and alternates between the
 * list and ReplayResponseCR until the learner closes it. A replay records nothing, so the score
 * and the responses stay as they were; it only clears the item's UserSelected, which the list
 * shows on its next round.
 */
using System.Collections;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Sounds;

namespace Mirevo.Dialogs.Conversations;

/// <content>What could have gone better, and how that moment was.</content>
public sealed partial class ConversationSequence
{
    /// <summary>Seconds between the rewinding and the moment.</summary>
    private const float PauseAfterRewind = 1.5f;
    private const float PauseAfterChoice = 0.3f;

    /// <summary>The review also lists the wrong answers that the learner did not give.</summary>
    public bool ShowCorrect { get; init; }

    private IEnumerator ReviewUICR()
    {
        if (!Conversation.DisplayFinalReviewUI)
            yield break;
        // True only if each question got a best answer at its first try; a question left out by a
        // jump or a stop keeps Score lower.
        if (Score == Conversation.UserDialog.Count)
        {
            yield return FeedbackUI.RunCR(Texts.ResultsTitle, Texts.AllCorrect, ConversationTexts.Continue, null);
            yield break;
        }
        var items = BuildResponsesForReview();
        if (items.Count == 0)
            yield break;
        // Choice 0 closes the review and choice k replays items[k - 1]; -1 only gets the loop
        // started.
        for (int choice = -1; choice != 0;)
        {
            ReviewUI.Fill(Texts.ResultsTitle, Texts.ResultsText, items.ConvertAll(static item => (item.Title, !item.UserSelected)));
            yield return ReviewUI.ShowCR();
            // Started but not awaited, so that the wait for a choice begins while the reveal still
            // runs.
            StartRoutine(ReviewUI.RevealCR());
            yield return ReviewUI.WaitForUserSelectionCR();
            choice = ReviewUI.SelectedOption;
            // The lock is held across both waits and is released before a replay starts.
            using (UIInput.LockPresses())
            {
                yield return Wait.RealSeconds(PauseAfterChoice);
                yield return ReviewUI.HideCR();
            }
            if (choice > 0)
                yield return ReplayResponseCR(items[choice - 1]);
        }
    }

    /// <summary>Wrong answers, those with the same title once.</summary>
    private List<ResponseHistoryItem> BuildResponsesForReview()
    {
        var items = new List<ResponseHistoryItem>();
        foreach (var part in Conversation.UserDialog)
        {
            for (int i = 0; i < part.Answers.Count; i++)
            {
                // Record stores the answer's index from 0 as text, so the comparison has to use
                // the same form.
                bool isChosen = _responses.Exists(response => response.McqID == part.ID && response.ResponseID == $"{i}");
                if (part.GetBestAnswerIndex(i) == i || !(isChosen || ShowCorrect))
                    continue;
                string title = Texts.ReviewTitle(part, i);
                if (items.Find(item => item.Title == title) is { } known)
                    known.UserSelected |= isChosen;
                else
                    items.Add(new ResponseHistoryItem(part, i, title) { UserSelected = isChosen });
            }
        }
        return items;
    }

    private IEnumerator ReplayResponseCR(ResponseHistoryItem item)
    {
        var (part, answer) = (item.Part, item.Answer);
        item.UserSelected = false;
        ShowPeople();
        ReplayUI.Rewind();
        yield return ReplayUI.ShowCR();
        if (AudioController.Instance?.PlayUI(UISounds.Rewind) is { } sound)
            yield return sound.Wait();
        yield return PlaySectionCR(FindLeadIn(part), followSpeakers: true);
        string said = Texts.ShownOption(part, answer);
        LookAtUser();
        ReplayUI.ShowResponse(said);
        yield return Wait.Seconds(PauseAfterRewind + TextUtils.EsimatedTimeToRead(said));
        yield return ReplayUI.HideCR();
        yield return PlaySectionCR(part.Answers[answer].ScriptSectionID);
        yield return FeedbackUI.RunCR(item.Title, Texts.ReviewText(part, answer), ConversationTexts.Continue, null);
    }

    /// <summary>The question; where it has no section of its own, the reply before it asks it.</summary>
    private string FindLeadIn(ConversationPart part)
    {
        // The third question without a BeforePlay gets the reply to the second one's best answer,
        // by order in UserDialog and whatever the learner chose. The first question has nothing
        // before it, so its own id is returned even if empty, and PlaySectionCR then plays
        // nothing. The question before needs at least one answer.
        int number = Conversation.UserDialog.IndexOf(part);
        if (part.BeforePlay.Length > 0 || number == 0)
            return part.BeforePlay;
        var before = Conversation.UserDialog[number - 1];
        return before.Answers[before.GetBestAnswerIndex()].ScriptSectionID;
    }

    /// <param name="Answer">From 0.</param>
    private sealed record ResponseHistoryItem(ConversationPart Part, int Answer, string Title)
    {
        /// <summary>The learner said it, and has not looked at it again.</summary>
        public bool UserSelected { get; set; }
    }
}
