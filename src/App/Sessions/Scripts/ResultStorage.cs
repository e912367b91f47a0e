using Mirevo.Engine;

namespace Mirevo.Sessions.Scripts;

/// <summary>What the learner said in the roleplays of this run, until a step reports it.</summary>
public sealed class ResultStorage
{
    private readonly List<Result> _results = [];

    public static ResultStorage Current => World.Current.Services.Get<ResultStorage>();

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

    public Result? GetResultById(string id) => _results.Find(result => result.Id == id);

    public Result? GetResultByType(ResultType type) => _results.Find(result => result.Type == Result.NameOf(type));

    public void RemoveResult(Result result) => _results.Remove(result);

    public void ClearResults() => _results.Clear();

    public IReadOnlyList<Result> GetResults() => _results;
}
