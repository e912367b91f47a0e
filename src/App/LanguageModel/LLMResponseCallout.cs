using Newtonsoft.Json.Linq;

namespace Mirevo.LanguageModel;

/// <summary>Who of three people was given which task in an emergency.</summary>
public sealed record LLMResponseCallout : LLMResponseData
{
    private static readonly string[] _people = ["Tala", "Peter", "Zachary"];

    /// <summary>The backend numbers them from 1.</summary>
    private static readonly string[] _tasks = ["compressions", "airway", "defibrillator"];

    protected override IEnumerable<(string Key, string? Value)> GetStates(string id)
    {
        var given = _people.Where(person => PartOf("delegations", person) is { Type: not JTokenType.Null })
            .Select(person => (Name: person.ToLowerInvariant(), Tasks: WholeNumbersOf(PartOf("delegations", person))))
            .ToList();
        var all = given.SelectMany(static person => person.Tasks).ToList();
        yield return ($"{id}_closedLoop", TextOf(FlagOf(Data["closedLoop"]) ?? false));
        yield return ($"{id}_calloutAnalysis", TextOf(Data["calloutAnalysis"]));
        foreach (var (name, tasks) in given)
        {
            yield return ($"{id}_{name}_delegationsCount", $"{tasks.Count}");
            // Nobody is sure of a task that two were given.
            for (int i = 0; i < _tasks.Length; i++)
                yield return ($"{id}_{name}_{_tasks[i]}", TextOf(tasks.Contains(i + 1) && all.Count(task => task == i + 1) == 1));
        }
        yield return ($"{id}_allTasksAssigned", TextOf(given.Count == _people.Length && _tasks.Index().All(task => all.Contains(task.Index + 1))));
    }
}

/// <summary>What was not checked after an emergency, and what was checked wrongly.</summary>
public sealed record LLMResponseCheckback : LLMResponseData
{
    /// <summary>The backend numbers them from 1.</summary>
    private static readonly string[] _items = ["medication", "monitor", "followup"];

    protected override IEnumerable<(string Key, string? Value)> GetStates(string id) =>
    [
        ($"{id}_cbAnalysis", TextOf(Data["cbAnalysis"])),
        ($"{id}_notChecked", string.Join(',', WholeNumbersOf(Data["notChecked"]))),
        .. new[] { "notChecked", "needsCorrection" }.SelectMany(list => _items.Select((item, i) =>
            ($"{id}_{item}_{list}", (string?)TextOf(WholeNumbersOf(Data[list]).Contains(i + 1))))),
    ];
}
