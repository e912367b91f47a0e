namespace Mirevo.Dialogs.Conversations;

/// <summary>An answer that the learner can choose now.</summary>
/// <param name="Index">Its place among the answers of the question, from 0.</param>
/// <param name="Text">Alternatives that are only spoken follow behind bars.</param>
/// <param name="Rests">It was chosen already.</param>
public sealed record ConversationOption(int Index, string Text, bool Rests)
{
    /// <summary>Tells developers what it counts for; empty for learners.</summary>
    public string Mark { get; init; } = "";

    public bool IsBest { get; init; }

    public string Label => Text.Split('|')[0];
}
