namespace Mirevo.DevTools.Logs;

/// <summary>
/// A long text that grows at its end, with buttons below it. Only its last lines are set at first: the others follow as
/// somebody scrolls up to them.
/// </summary>
public abstract class ScrollableTextDisplayUI : BoxComponent
{
    /// <summary>Set together.</summary>
    private const int LinesPerPiece = 40;

    /// <summary>Reference pixels above the shown part at which more is set.</summary>
    private const float Margin = 200;

    private static readonly TypeStyle _style = TypeStyle.Small;

    private readonly List<string> _lines = [];
    private ScrollView _scroller = null!;
    private int _firstSet;

    /// <summary>All of it.</summary>
    public string Log => string.Join('\n', _lines);

    protected Row Buttons { get; private set; } = null!;

    /// <summary>Shows the end with what is new.</summary>
    /// <param name="message">Ends with a line break.</param>
    public void AddText(string message)
    {
        int before = _lines.Count;
        _lines.AddRange(message.TrimEnd('\n').Split('\n'));
        if (_lines.Count - before > LinesPerPiece)
        {
            Scenegraph.DestroyImmediateChildren(_scroller.Content.Object);
            _firstSet = _lines.Count;
            SetEarlierLines();
        }
        else
        {
            SetLines(before, _lines.Count);
        }
        ScrollToEnd();
    }

    public void ClearText()
    {
        _lines.Clear();
        _firstSet = 0;
        Scenegraph.DestroyImmediateChildren(_scroller.Content.Object);
    }

    protected override void Build()
    {
        var column = Object.Add<Column>();
        column.Spacing = Space.Small;
        var ground = this.AddChild<Background>("Ground").Grow();
        ground.Surface = Surface.Inset;
        _scroller = ground.AddChild<ScrollView>().Fill(Space.Small);
        Buttons = this.AddRow(Space.Tiny);
    }

    protected override void Update()
    {
        while (_firstSet > 0 && _scroller.Offset < Margin)
        {
            float below = _scroller.Hidden - _scroller.Offset;
            SetEarlierLines();
            _scroller.Offset = _scroller.Hidden - below;
        }
    }

    /// <summary>What the panel says itself.</summary>
    protected internal void Tell(string message) =>
        AddText(DebugLogFormatter.FormatLogRichText(message, LogClassification.Info, World.Clock.LocalNow));

    protected Button AddButton(string text, Action whenPressed) =>
        Buttons.AddButton(text, whenPressed).Sized(height: Metrics.ButtonCompact);

    protected void ScrollToEnd() => _scroller.NormalisedPosition = 0;

    private void SetEarlierLines()
    {
        int end = _firstSet;
        _firstSet = Math.Max(0, end - LinesPerPiece);
        SetLines(_firstSet, end).Object.SiblingIndex = 0;
    }

    private Text SetLines(int start, int end) =>
        _scroller.Content.AddText(string.Join('\n', _lines[start..end]), _style);
}
