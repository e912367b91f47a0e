using Newtonsoft.Json;

namespace Mirevo.Sessions.Scripts;

/// <summary>What the learner said in roleplays, until a step reports it.</summary>
public sealed class ResultStorage
{
    private readonly List<Result> _results = [];

    public static ResultStorage Current => Stay.InUnit.Get<ResultStorage>();

    public void AddResult(Result result) => _results.Add(result);

    /// <summary>Replaces the one with the same id.</summary>
    public void UpdateResult(Result result)
    {
        int index = _results.FindIndex(one => one.Id == result.Id);
        if (index < 0)
            _results.Add(result);
        else
            _results[index] = result;
    }

    /// <summary>Also a talk from before a restart, if the learner goes on with its session.</summary>
    public Result? GetResultById(string id) => _results.Find(result => result.Id == id) ?? Recall(id);

    public Result? GetResultByType(ResultType type) => _results.Find(result => result.Type == Result.NameOf(type));

    public void RemoveResult(Result result) => _results.Remove(result);

    public void ClearResults() => _results.Clear();

    public IReadOnlyList<Result> GetResults() => _results;

    /// <summary>Under which a session keeps what was said.</summary>
    public static string StateOf(string id) => $"{id}/chat";

    private ChatResult? Recall(string id)
    {
        if (ScenarioManager.Instance?.CurrentSession?.GetState(StateOf(id)) is not { Length: > 0 } saved)
            return null;
        var talk = new ChatResult(id, ResultType.Chat);
        talk.Chat.AddRange(JsonConvert.DeserializeObject<List<TranscriptPart>>(saved) ?? []);
        _results.Add(talk);
        return talk;
    }
}
