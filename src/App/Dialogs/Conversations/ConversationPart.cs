using Newtonsoft.Json;

namespace Mirevo.Dialogs.Conversations;

/// <summary>A question with its answers.</summary>
public sealed record ConversationPart
{
    /// <summary>Where the answers stand without a headset: as a rule, along the lower edge.</summary>
    public enum MenuSides
    {
        Default = 0,
        Left = 2,
        Right = 3,
    }

    public required string ID { get; init; }

    /// <summary>The section that leads to the question.</summary>
    public string BeforePlay { get; init; } = "";

    public MenuSides MenuSide { get; init; }

    public List<ConversationAnswer> Answers { get; init; } = [];

    /// <summary>The section that follows the answers.</summary>
    public string AfterPlay { get; init; } = "";

    /// <summary>What the learner chose since the question was last reached, from 0.</summary>
    [JsonIgnore]
    public List<int> UserChoices { get; } = [];

    /// <summary>The first answer with the highest score, or the given one if its score is as high. -1 without answers.</summary>
    public int GetBestAnswerIndex(int answerIndex = -1)
    {
        if (Answers.Count == 0)
            return -1;
        int highest = Answers.Max(static answer => answer.Score);
        return answerIndex >= 0 && Answers[answerIndex].Score == highest
            ? answerIndex
            : Answers.FindIndex(answer => answer.Score == highest);
    }

    /// <summary>-1 if there is none.</summary>
    public int GetAnswerIndexByCategory(string category) => Answers.FindIndex(answer => answer.Category == category);
}
