using Mirevo.Sessions;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>Keeps what the learner says in the state of the session, phrase by phrase.</summary>
public sealed class SaveTranscriptToStateAddon : AnswerAddon
{
    /// <summary>The key that gets it.</summary>
    public string StateID { get; set; } = "";

    protected override void OnPhrase(string phrase, bool isClear) => Save();

    protected override void OnAnswer() => Save();

    /// <summary>Also a silence, in place of what was said another time.</summary>
    private void Save() => ScenarioManager.Instance?.CurrentSession?.SetState(StateID, Transcript);
}
