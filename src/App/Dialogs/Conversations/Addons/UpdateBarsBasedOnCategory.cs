using Mirevo.Sessions;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Each category of answers has a bar on a screen, which grows by what its answers score.</summary>
public sealed class UpdateBarsBasedOnCategory : ConversationAddon
{
    public const string Results = "QEN_0_Conversation_Results";

    private const string LastQuestion = "question5";
    private const int StoredBars = 3;

    private int[] _scores = [];
    private ScoreBars _bars = null!;

    /// <summary>Begins the ids of the bars; the category follows.</summary>
    public string TvAnimatorID { get; set; } = "FillLevel";

    /// <summary>The number that each bar shows.</summary>
    public string AnimationTriggerID { get; set; } = "FillLevel";

    /// <summary>The score of an empty bar.</summary>
    public float Min { get; set; }

    /// <summary>The score of a full bar.</summary>
    public float Max { get; set; } = 5;

    /// <summary>Answers of others count for the first.</summary>
    public List<string> Categories { get; set; } = ["A", "B", "C", "D"];

    public bool Sparks { get; set; }

    /// <summary>Gets the scores of the first three bars after the question "question5".</summary>
    public string SaveStateKey { get; set; } = Results;

    protected override void OnStart()
    {
        base.OnStart();
        _scores = new int[Categories.Count];
        _bars = new ScoreBars(this, AnimationTriggerID, Min, Max);
    }

    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly)
    {
        int index = Math.Max(0, Categories.IndexOf(category));
        _scores[index] += ConversationSequence.Conversation.ScoreOf(questionId, category);
        _bars.Fill($"{TvAnimatorID}{category}", _scores[index], Sparks);
        if (questionId == LastQuestion)
            ScenarioManager.Instance?.CurrentSession?.SetState(SaveStateKey, string.Join(',', _scores.Take(StoredBars)));
    }
}
