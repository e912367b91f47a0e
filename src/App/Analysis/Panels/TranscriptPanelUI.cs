/*
 * Shows a stored chat, which it reaches in two steps: the criterion's Parameters name a session
 * state, and that state holds the ID of the result. BuildContent makes empty pages, Fill only
 * gives the words for the button, and OnEnable loads the chat.
 */
using Mirevo.Analysis.Local;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Analysis.Panels;

/// <summary>A conversation that steps have written down in the result store.</summary>
public sealed class TranscriptPanelUI : AnalysisPanelUI
{
    private ChatPages _chat = null!;
    /// <summary>
    /// Set only after a chat with content was found, so each opening tries again until then and
    /// none fills the pages twice.
    /// </summary>
    private bool _isFilled;

    private const float Height = 300;

    public override string Icon => "forum";

    protected override bool NeedsInternet => true;

    protected override ScoreCriteria? FindCriteria() => Config.GetScoreCriteriaByType(ScoreCriteriaType.Transcript);

    protected override string Fill() => GetTerm("stat");

    protected override void BuildContent() => _chat = this.AddChild<ChatPages>().Sized(height: Height);

    /// <summary>When it is shown: the conversation may be written only then.</summary>
    protected override void OnEnable()
    {
        if (!Ready || _isFilled)
            return;
        string? id = ScenarioManager.Instance?.CurrentSession?.GetState(Criteria.Parameters);
        if (id is null || ResultStorage.Current.GetResultById(id) is not ChatResult { Chat.Count: > 0 } talk)
            return;
        _chat.Fill(talk.Chat.Select(static part => (part.Speaker, part.Transcript)));
        _isFilled = true;
    }
}
