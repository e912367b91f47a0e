using Newtonsoft.Json;

namespace Mirevo.Dialogs.Conversations;

/// <summary>A kind of answer, and how often the learner gave one.</summary>
public sealed class CategoryClass
{
    public required string Name { get; init; }

    [JsonIgnore]
    public int Tally { get; set; }
}
