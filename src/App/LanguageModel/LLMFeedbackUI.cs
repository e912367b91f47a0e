using Mirevo.Backend.Endpoints;
using Mirevo.Engine.Timing;

namespace Mirevo.LanguageModel;

/// <summary>Lets the learner say whether an answer of the language model helped, or should not have been given.</summary>
public sealed class LLMFeedbackUI : BoxComponent
{
    private const string Terms = "dialog/llm/feedback";

    private readonly Dictionary<LLMFeedbackScore, Button> _buttons = [];
    private LLMFeedbackScore _feedback;

    /// <summary>By which the unit knows what is rated.</summary>
    public string FeedbackID { get; set; } = "";

    /// <summary>Sends the choice, if there is one.</summary>
    public void SendFeedback()
    {
        if (_feedback != LLMFeedbackScore.NotSet)
            LLMManager.Instance.SendFeedbackRequest(FeedbackID, _feedback).Forget("Rating an answer");
    }

    protected override void Build()
    {
        Object.Add<Row>().Spacing = Space.Tiny;
        this.AddText(Localisation.GetText($"{Terms}/question"), TypeStyle.Small, Palette.TextSoft).Grow();
        Add(LLMFeedbackScore.ThumbsUp, "thumb_up");
        Add(LLMFeedbackScore.ThumbsDown, "thumb_down");
        Add(LLMFeedbackScore.Inappropriate, "flag");
    }

    private void Add(LLMFeedbackScore score, string icon)
    {
        var button = this.AddIconButton(icon, $"{Terms}/{TextUtils.CamelCase($"{score}")}", () => Choose(score));
        button.ChosenStyle = ControlStyle.CardChosen;
        _buttons[score] = button;
    }

    private void Choose(LLMFeedbackScore score)
    {
        _feedback = score;
        foreach (var (one, button) in _buttons)
            button.IsChosen = one == score;
    }
}
