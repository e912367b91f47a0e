using Mirevo.Journal;

namespace Mirevo.Menus.Behaviours;

/// <summary>Does something whenever the learner opens their journal, and when they close it.</summary>
public sealed class ActionOnJournalOpenClose : Component
{
    private PDAManager? _journal;

    public event Action? OnJournalOpenAction;

    public event Action? OnJournalCloseAction;

    // Not only while its object is active: what it calls may hide that, and has to bring it back.
    protected override void OnCreate()
    {
        _journal = PDAManager.Instance;
        _journal?.OnJournalOpen += Open;
        _journal?.OnJournalClosed += Close;
    }

    protected override void OnDestroy()
    {
        _journal?.OnJournalOpen -= Open;
        _journal?.OnJournalClosed -= Close;
    }

    private void Open() => Relay(OnJournalOpenAction);

    private void Close() => Relay(OnJournalCloseAction);

    private void Relay(Action? action)
    {
        if (Enabled)
            action?.Invoke();
    }
}
