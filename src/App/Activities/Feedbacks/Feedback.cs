using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Activities.Feedbacks;

/// <summary>A question about the unit, with options to tick. Its texts are terms below "feedback/" and its id.</summary>
public sealed record Feedback : DataRecord
{
    public string ID { get; init; } = "feedback_id";

    public IReadOnlyList<string> OptionsIDs { get; init; } = [];

    /// <summary>Nobody has to tick anything.</summary>
    public bool AllowEmptyFeedback { get; init; }

    public bool AllowMultiSelection { get; init; }
}
