using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Conversations;

/// <summary>
/// Questions with answers to choose from. Its texts are terms below its id, such as "interview/question1/option2".
/// </summary>
public sealed partial record Conversation : DataRecord
{
    public enum ResponsePopupEnum
    {
        Text,

        /// <summary>Somebody writes it to the learner's phone.</summary>
        TextMessage,
    }

    public string ID { get; init; } = "conversation";

    /// <summary>The sections that are spoken in it.</summary>
    public Script? Script { get; init; }

    /// <summary>How advice after an answer looks.</summary>
    public ResponsePopupEnum Response { get; init; }

    /// <summary>The sender of messages.</summary>
    public AssetReference TextMessageIcon { get; init; }

    /// <summary>Seconds between an answer and what follows from it.</summary>
    public float DelayBeforeResponse { get; init; }

    public bool DisplayFinalReviewUI { get; init; } = true;

    /// <summary>A question comes again until the learner has found a best answer.</summary>
    public bool RepeatUntilCorrectAnswer { get; init; } = true;

    /// <summary>Celebrates best answers.</summary>
    public bool ShowParticles { get; init; }

    public bool RandomiseAnswers { get; init; } = true;

    public bool AvatarsLookAtUser { get; init; } = true;

    /// <summary>Replies to wrong answers are left out after <see cref="ResponseRepetitions"/> of them in a row.</summary>
    public bool LimitResponseRepetitions { get; init; }

    public int ResponseRepetitions { get; init; }

    public List<ConversationPart> UserDialog { get; init; } = [];

    /// <summary>No answer is wrong: they count towards <see cref="CategoryTally"/>, which decides how the step is left.</summary>
    public bool CategorisedAnswers { get; init; }

    public List<CategoryClass> CategoryTally { get; init; } = [];

    /// <summary>As many answers of each category are a result of their own.</summary>
    public bool CheckForEvenlyDistributed { get; init; }

    public CameraInstruction? CameraInstruction { get; init; }

    /// <summary>Turns the view to the first person if there is no <see cref="CameraInstruction"/>.</summary>
    public bool EnableCameraPanForQuestions { get; init; } = true;

    public ConversationPart? GetPartByID(string id) => UserDialog.Find(part => part.ID == id);

    /// <summary>-1 if there is none.</summary>
    public int GetPartIndexByID(string id)
    {
        int index = UserDialog.FindIndex(part => part.ID == id);
        if (index < 0)
            MVLogger.Error("Conversation", $"Cannot find dialog part {id}");
        return index;
    }

    /// <summary>What the question's first answer of this category scores; 0 if there is none.</summary>
    public int ScoreOf(string questionID, string category) =>
        GetPartByID(questionID)?.Answers.Find(answer => answer.Category == category)?.Score ?? 0;

    public void ResetTally() => CategoryTally.ForEach(static category => category.Tally = 0);

    public void AddToCategoryTally(string categoryName)
    {
        var matches = CategoryTally.FindAll(category => category.Name == categoryName);
        matches.ForEach(static category => category.Tally++);
        if (matches.Count > 0)
            MVLogger.Log($"Category {categoryName} tally is now {matches[0].Tally}");
    }

    /// <summary>The index of the highest tally; of equal ones, the first.</summary>
    public int CalculateWinningCategory()
    {
        if (CategoryTally.MaxBy(static category => category.Tally) is not { } winner)
            return 0;
        MVLogger.Log($"Category {winner.Name} won with a tally of {winner.Tally}");
        return CategoryTally.IndexOf(winner);
    }

    /// <summary>As <see cref="CalculateWinningCategory"/>, but the number of categories if all tallies are equal.</summary>
    public int CheckIfCategoryTalliesAreEvenlyDistributed() =>
        CategoryTally.TrueForAll(category => category.Tally == CategoryTally[0].Tally)
            ? CategoryTally.Count
            : CalculateWinningCategory();
}
