using Mirevo.Engine.Packs.Assets;

namespace Mirevo.LanguageModel;

/// <summary>Interview questions, with what is needed to give feedback on the answers.</summary>
public sealed record KVTQuestionsBank : DataRecord
{
    public List<KVTQuestion> Questions { get; init; } = [];

    /// <summary>Null if there is none of exactly this id.</summary>
    public KVTQuestion? GetQuestion(string questionID) => Questions.Find(question => question.QuestionID == questionID);
}

/// <summary>What a good answer has.</summary>
public enum KVTQuestionType
{
    /// <summary>Context, action, result.</summary>
    CAR,
    Generic,

    /// <summary>Situation, task, action, result.</summary>
    STAR,
}

/// <summary>All texts are by language.</summary>
public sealed record KVTQuestion
{
    public required string QuestionID { get; init; }

    public required Dictionary<string, string> InterviewQuestion { get; init; }

    /// <summary>A question for each part of an answer, as JSON.</summary>
    public required Dictionary<string, string> Hints { get; init; }

    /// <summary>What is good and bad in an answer, as JSON.</summary>
    public required Dictionary<string, string> Guidance { get; init; }

    /// <summary>An answer that could be given, for those who have no language model.</summary>
    public Dictionary<string, string> Example { get; init; } = [];

    public KVTQuestionType Type { get; init; }

    /// <summary>In the learner's language, or else in English.</summary>
    internal static string? Of(Dictionary<string, string>? texts) =>
        texts?.GetValueOrDefault(AppSettings.CurrentLanguageCode.Split('-')[0]) ?? texts?.GetValueOrDefault("en");
}
