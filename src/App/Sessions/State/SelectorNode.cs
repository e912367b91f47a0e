namespace Mirevo.Sessions.State;

/// <summary>
/// Draws another value from a pool each time, and begins again when there are no more. With nothing to draw, the state stays
/// as it is.
/// </summary>
public sealed class SelectorNode : SessionNode
{
    private List<string> _order = [];
    private int _next;
    private string? _filter;

    public enum SelectionTypes
    {
        Random,

        /// <summary>As the values stand in the pool.</summary>
        Sequential,
    }

    public SelectionSet? FilterSet { get; set; }

    public SelectionTypes SelectionType { get; set; }

    /// <summary>
    /// Tags with commas between them, which may be placeholders: only values that have one of them are drawn. Another filter
    /// begins another order.
    /// </summary>
    public string FilterBy { get; set; } = "";

    /// <summary>Under which the value is found in the session's state.</summary>
    public string Key { get; set; } = "";

    public override IEnumerable<string> Inputs => ["enter", "reentry"];

    public override IEnumerable<string> Problems => FilterSet is null ? ["it has no pool to draw from"] : [];

    protected override bool IsKept => false;

    protected override void Work(Session session)
    {
        string filter = StateManagement.GetStateString(FilterBy);
        if (_order.Count == 0 || filter != _filter)
            (_order, _next, _filter) = (MakeOrder(filter), 0, filter);
        if (_order.Count == 0)
        {
            MVLogger.Warning("Steps", $"{this} has nothing to hand out for \"{filter}\"");
            return;
        }
        string value = _order[_next];
        _next = (_next + 1) % _order.Count;
        RunMemory.Current.Note(NameOf(value));
        session.SetState(Key, value);
    }

    /// <summary>Whoever plays the unit again first gets what has not been drawn yet.</summary>
    private List<string> MakeOrder(string filter)
    {
        var values = FilterSet?.GetFiltered(FilterBy.Length == 0 ? null : filter.Split(',')) ?? [];
        return SelectionType == SelectionTypes.Sequential
            ? values
            : [.. values.OrderBy(value => RunMemory.Current.TimesOf(NameOf(value))).ThenBy(static _ => Random.Shared.Next())];
    }

    private string NameOf(string value) => $"{this}: {value}";
}
