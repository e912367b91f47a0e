/*
 * Walks through a conversation's questions and answers to list the text ids it needs and the
 * mistakes in its authoring. ConversationNode passes both lists on as its own Terms and Problems.
 * Both methods are iterators, so nothing is checked until a caller enumerates them.
 */
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Conversations;

/// <content>What the check of authored content looks for.</content>
public sealed partial record Conversation
{
    /// <summary>Texts that learners miss: an answer without one is not offered.</summary>
    public IEnumerable<string> FindTerms()
    {
        foreach (var part in UserDialog)
        {
            // Options are numbered from 1 in the ids but from 0 in Answers: i = 2 names option 2
            // and reads Answers[1].
            for (int i = 1; i <= part.Answers.Count; i++)
            {
                yield return ConversationTexts.LocaleIDForMCQOption(ID, part.ID, i);
                if (part.Answers[i - 1].FeedbackUIOptions != ConversationAnswer.FeedbackOptions.None)
                    yield return ConversationTexts.AdviceTerms(ID, part.ID, i);
            }
        }
        if (!DisplayFinalReviewUI)
            yield break;
        foreach (string term in ConversationTexts.FindReviewTerms(this))
            yield return term;
    }

    public IEnumerable<string> FindProblems()
    {
        var answers = UserDialog.SelectMany(static part => part.Answers).ToList();
        foreach (var part in UserDialog.Where(static part => part.Answers.Count == 0))
            yield return $"question \"{part.ID}\" has no answers";
        var sections = UserDialog.SelectMany(static part => new[] { part.BeforePlay, part.AfterPlay })
            .Concat(answers.Select(static answer => answer.ScriptSectionID)).Where(static id => id.Length > 0);
        foreach (string problem in Script.FindProblems(Script, sections))
            yield return problem;
        // An empty NextQuestion means the next in order, and the two constants are jumps that
        // FindNext handles; anything else has to match a question's id exactly.
        string[] known = ["", ConversationAnswer.Restart, ConversationAnswer.Stop, .. UserDialog.Select(static part => part.ID)];
        foreach (var answer in answers.Where(answer => !known.Contains(answer.NextQuestion)))
            yield return $"there is no question \"{answer.NextQuestion}\"";
    }
}
