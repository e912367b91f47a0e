/*
 * Passes the opening and closing of the journal on to its own two events while the component is
 * enabled.
 */
namespace Mirevo.Journal;

/// <summary>Does something whenever the learner opens their journal, and when they close it.</summary>
public sealed class ActionOnJournalOpenClose : Component
{
    /// <summary>
    /// Kept from OnEnable, so that OnDisable unsubscribes from the same manager even if Instance
    /// has changed since.
    /// </summary>
    private PDAManager? _journal;

    public event Action? OnJournalOpenAction;

    public event Action? OnJournalCloseAction;

    protected override void OnEnable()
    {
        _journal = PDAManager.Instance;
        _journal?.OnJournalOpen += Open;
        _journal?.OnJournalClosed += Close;
    }

    protected override void OnDisable()
    {
        _journal?.OnJournalOpen -= Open;
        _journal?.OnJournalClosed -= Close;
    }

    private void Open() => OnJournalOpenAction?.Invoke();

    private void Close() => OnJournalCloseAction?.Invoke();
}
