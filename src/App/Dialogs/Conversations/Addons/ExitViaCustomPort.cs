namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Adds up what all answers count, and leads on by the sum.</summary>
public sealed class ExitViaCustomPort : ConversationAddon
{
    private int _score;

    public List<CategoryValueChange> CategoryValueChanges { get; set; } = [];

    /// <summary>The first that is above the sum gives the number of the way out, from 0.</summary>
    public List<float> ExitTresholds { get; set; } = [];

    public override IEnumerable<string> Ports => Enumerable.Range(0, ExitTresholds.Count + 1).Select(ConversationNode.PortOf);

    protected override void OnStart()
    {
        base.OnStart();
        ConversationSequence.OnCustomExitPort += DoExit;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ConversationSequence.OnCustomExitPort -= DoExit;
    }

    protected override void ReceiveAnswer(string category, string questionId, bool answeredCorrectly) =>
        _score += CategoryValueChanges.Find(change => change.Category == category)?.ValueChange ?? 0;

    private void DoExit()
    {
        int way = ExitTresholds.FindIndex(threshold => _score < threshold);
        ConversationSequence.NodeOwner?.OnExit(ConversationNode.PortOf(way < 0 ? ExitTresholds.Count : way));
    }
}
