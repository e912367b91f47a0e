/*
 * Shows a panel of reminder lines that fade in from top to bottom and fade out from bottom to top.
 * Build makes the empty panel, transparent and inactive; Populate replaces the lines, which also
 * begin transparent, so Show has to run before any of them can be seen. Show and Hide both run
 * FadeCR, which starts the staggered fades, then sets Visible and calls the callback.
 */
using System.Collections;
using Mirevo.Engine.Timing;

namespace Mirevo.UI.Recording;

/// <summary>What the learner wants to mention, in lines that come and go one after the other. The first is a heading.</summary>
public sealed class ReminderPanelUI : BoxComponent, IHideable
{
    /// <summary>Long lines stay above the faces rather than break.</summary>
    private const float Widest = 520;

    /// <summary>With a headset there is only room between the faces.</summary>
    private const float WidestInRoom = 380;

    private const float FadeSeconds = 0.3f;
    private const float Stagger = 0.1f;

    private readonly List<Group> _lines = [];
    private Group _panel = null!;
    private Column _holder = null!;

    /// <summary>
    /// Changes only at the end of FadeCR, so it is still false while lines come in and still true
    /// while they go.
    /// </summary>
    public bool Visible { get; private set; }

    /// <param name="lines">One reminder a line.</param>
    public void Populate(string lines) => Populate(lines.Split('\n'));

    public void Populate(IReadOnlyList<string> items)
    {
        foreach (var line in _lines)
            line.Object.Destroy();
        // Has to be emptied before the loop, which takes a count of 0 as the sign that the next
        // line is the heading.
        _lines.Clear();
        foreach (string item in items)
            _lines.Add(AddLine(item, isHeading: _lines.Count == 0));
    }

    public void Show(Action? onComplete = null)
    {
        Object.ActiveSelf = true;
        StartRoutine(FadeCR(isVisible: true, onComplete));
    }

    /// <summary>Does nothing until all lines have come.</summary>
    public void Hide(Action? onComplete = null)
    {
        if (Visible)
            StartRoutine(FadeCR(isVisible: false, onComplete));
    }

    protected override void Build()
    {
        this.Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY);
        Box.MaxWidth = AppSettings.Features.VR ? WidestInRoom : Widest;
        Object.Add<Column>();
        _panel = this.AddChild<Group>();
        _panel.Opacity = 0;
        _panel.Object.Add<Column>();
        _holder = _panel.AddPanel(Surface.Strip, new Edges(Space.Normal, Space.Small));
        Object.ActiveSelf = false;
    }

    private Group AddLine(string text, bool isHeading)
    {
        var line = _holder.AddChild<Group>();
        line.Opacity = 0;
        var row = line.Object.Add<Row>();
        (row.Spacing, row.Across) = (Space.Tiny, Align.Start);
        if (!isHeading)
            row.AddText("•", colour: Palette.Accent);
        row.AddText(text, isHeading ? TypeStyle.LabelSmall : null).Grow();
        return line;
    }

    private IEnumerator FadeCR(bool isVisible, Action? onComplete)
    {
        // Hiding counts from the end: with three lines, i = 0 takes the last one, while the delays
        // are 0, 0.1 and 0.2 seconds either way.
        for (int i = 0; i < _lines.Count; i++)
            Fade(_lines[isVisible ? i : ^(i + 1)], isVisible, Stagger * i);
        // The panel comes at once, under the first line, but goes only together with the heading,
        // which is the last line to fade.
        Fade(_panel, isVisible, isVisible ? 0 : Stagger * (_lines.Count - 1));
        // Waits for the starts of the fades, not their ends: with three lines it is over after 0.3
        // seconds, while the last fade runs until 0.5.
        yield return Wait.Seconds(Stagger * _lines.Count);
        Visible = isVisible;
        onComplete?.Invoke();
    }

    private static void Fade(Group part, bool isVisible, float delay) =>
        Tween.Float(part.Opacity, isVisible ? 1 : 0, FadeSeconds, opacity => part.Opacity = opacity).Delay(delay).For(part);
}
