using Mirevo.Sessions;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Counts answers by category, and the right ones, for later steps.</summary>
public sealed class CountConversationAnswersAddon : ConversationAddon
{
    private const string CorrectScore = "correctScore";

    private readonly HashSet<string> _answered = [];
    private int[] _scores = [];
    private int _correctScore;

    /// <summary>Each with the key of the session's state that gets its number.</summary>
    public List<CategoryData> Categories { get; set; } = [];

    /// <summary>Later tries at a question do not count.</summary>
    public bool FirstAnswerOnly { get; set; }

    public bool CountCorrect { get; set; }

    private static Session? Session => ScenarioManager.Instance?.CurrentSession;

    protected override void OnStart()
    {
        base.OnStart();
        Reset();
        ConversationSequence.OnConversationStarted += Reset;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ConversationSequence.OnConversationStarted -= Reset;
        WriteScores();
        if (ScenarioManager.Instance is { CurrentSession: not null } units) // The learner may have left the unit.
            units.SaveCurrentSessionToLocalStorage();
    }

    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly)
    {
        if (!_answered.Add(questionId) && FirstAnswerOnly)
            return;
        if (CountCorrect && answeredCorrectly)
            _correctScore++;
        int index = Categories.FindIndex(one => one.Category == category);
        if (index >= 0)
            _scores[index]++;
        Session?.SetState(CorrectScore, $"{_correctScore}");
        WriteScores();
    }

    private void Reset() => _scores = new int[Categories.Count];

    private void WriteScores()
    {
        foreach (var (category, score) in Categories.Zip(_scores))
            Session?.SetState(category.CategoryStateKey, $"{score}");
    }

    public sealed record CategoryData(string Category, string CategoryStateKey);
}
