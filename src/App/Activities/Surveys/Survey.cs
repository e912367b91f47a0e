using Mirevo.Engine.Packs.Assets;
using Newtonsoft.Json;

namespace Mirevo.Activities.Surveys;

/// <summary>
/// Questions that learners answer with a number. Their texts are terms below the survey's id; what all surveys of a group say
/// may stand below that of the group.
/// </summary>
public record Survey : DataRecord
{
    private readonly string _groupID = "";

    public string ID { get; init; } = "";

    /// <summary>Surveys of one group ask the same questions at different times, and show what has changed.</summary>
    public string GroupID { get => _groupID.Length > 0 ? _groupID : ID; init => _groupID = value; }

    public IReadOnlyList<string> Questions { get; init; } = [];

    public int MinScore { get; init; } = 1;

    public int MaxScore { get; init; } = 5;

    /// <summary>The panel has a button to leave out the rest.</summary>
    public bool Skippable { get; init; }

    /// <summary>What was chosen of a Likert survey, counted from 0, as long as the unit is loaded.</summary>
    [JsonIgnore]
    public List<int> Results { get; } = [];

    /// <param name="part">The term below the id, such as "people/question".</param>
    public string GetText(string part) =>
        Localisation.GetText($"{ID}/{part}") is { Length: > 0 } own ? own : Localisation.GetText($"{GroupID}/{part}");
}
