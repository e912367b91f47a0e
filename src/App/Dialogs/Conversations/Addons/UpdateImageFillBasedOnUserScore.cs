using Mirevo.Sessions;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>One gauge on a screen shows what all answers have scored.</summary>
public sealed class UpdateImageFillBasedOnUserScore : ConversationAddon
{
    private int _score;
    private ScoreBars _bars = null!;

    /// <summary>The gauge.</summary>
    public string TvAnimatorID { get; set; } = "";

    /// <summary>The number that it shows.</summary>
    public string AnimationTriggerID { get; set; } = "FillLevel";

    /// <summary>The score of an empty gauge.</summary>
    public float Min { get; set; }

    /// <summary>The score of a full gauge.</summary>
    public float Max { get; set; } = 5;

    public bool Sparks { get; set; }

    protected override void OnStart()
    {
        base.OnStart();
        _bars = new ScoreBars(this, AnimationTriggerID, Min, Max);
    }

    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly)
    {
        var conversation = ConversationSequence.Conversation;
        _score += conversation.ScoreOf(questionId, category);
        ScenarioManager.Instance?.CurrentSession?.SetState($"{conversation.ID}_score", $"{_score}");
        _bars.Fill(TvAnimatorID, _score, Sparks);
    }
}
