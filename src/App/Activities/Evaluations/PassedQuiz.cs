using Mirevo.Sessions;
using Newtonsoft.Json;

namespace Mirevo.Activities.Evaluations;

/// <summary>
/// What came of a quiz that is passed. The session keeps it until the learner has left the page that says so: whoever loses the
/// application there comes back to it.
/// </summary>
internal sealed record PassedQuiz(EvaluationResults Results, IReadOnlyList<MCQResponseData> Responses)
{
    private static Session? Session => ScenarioManager.Instance?.CurrentSession;

    /// <param name="id">The customisation with the questions.</param>
    public static PassedQuiz? Find(string id) =>
        Session?.GetState(KeyOf(id)) is { } saved ? JsonConvert.DeserializeObject<PassedQuiz>(saved) : null;

    /// <summary>Lasts beyond this run.</summary>
    public void Keep(string id)
    {
        Session?.SetState(KeyOf(id), JsonConvert.SerializeObject(this));
        ScenarioManager.Instance?.SaveCurrentSessionToLocalStorage();
    }

    /// <summary>The next checkpoint keeps that, too.</summary>
    public static void Forget(string id) => Session?.DeleteState(KeyOf(id));

    private static string KeyOf(string id) => $"passed quiz {id}";
}
