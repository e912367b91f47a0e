/*
 * Puts one answer on a card that can be pressed, and keeps the option, the card and its tick
 * together. The panel makes it with AddTo and gets each press through the callback; the card never
 * selects itself here, the panel does that through IsSelected. Once the answer is revealed, the
 * panel calls Show or Rest for the final look.
 */
using SkiaSharp;

namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>An answer to choose, and how right it was.</summary>
public sealed class MCQOption : BoxComponent
{
    private const float LinePadding = 15;

    /// <summary>
    /// _resting and _correct go onto cards that were not chosen, as their Style; the other two go
    /// onto the chosen card, as its ChosenStyle.
    /// </summary>
    private static readonly ControlStyle _resting = Marked(Palette.DisabledFill, SKColors.Empty, Palette.TextSoft);
    private static readonly ControlStyle _correct = Marked(Palette.Card, Palette.Positive);
    private static readonly ControlStyle _correctChosen = Marked(Palette.AccentSoft, Palette.Positive);
    private static readonly ControlStyle _wrong = Marked(Palette.AccentSoft, Palette.Warning);

    private Icon _tick = null!;
    private Button _card = null!;

    public enum MCQOptionUIState
    {
        Normal,
        Selected,
        Correct,
        Wrong,
    }

    public EvaluationOption Option { get; private set; } = null!;

    /// <summary>
    /// The card holds the state. Setting it also calls Show, which would replace the tick of a
    /// revealed answer.
    /// </summary>
    public bool IsSelected
    {
        get => _card.IsChosen;
        set
        {
            _card.IsChosen = value;
            Show(value ? MCQOptionUIState.Selected : MCQOptionUIState.Normal);
        }
    }

    public static MCQOption AddTo(Component list, EvaluationOption option, Action<MCQOption> whenPressed)
    {
        // The real handler needs the item, which exists only after the card, so it is added at the
        // end.
        var card = list.AddTextCard(option.Text, static () => { });
        card.Label.IsLiteral = true;
        card.Object.Get<Row>().Padding = new Edges(Space.Normal, LinePadding);
        var item = card.Object.Add<MCQOption>();
        (item.Option, item._card) = (option, card);
        item._tick = card.AddIcon("", colour: Palette.Accent);
        card.Clicked.Add(() => whenPressed(item));
        return item;
    }

    public void Show(MCQOptionUIState state)
    {
        (_tick.Name, _tick.Colour) = state switch
        {
            MCQOptionUIState.Selected => ("check_circle", Palette.Accent),
            MCQOptionUIState.Correct => ("check_circle", Palette.Positive),
            MCQOptionUIState.Wrong => ("cancel", Palette.Warning),
            _ => ("", Palette.Accent),
        };
        _card.ChosenStyle = state switch
        {
            MCQOptionUIState.Correct => _correctChosen,
            MCQOptionUIState.Wrong => _wrong,
            _ => ControlStyle.CardChosen,
        };
        // A chosen card has got its look through ChosenStyle above; a right answer that was missed
        // needs another Style instead.
        if (!IsSelected && state == MCQOptionUIState.Correct)
            _card.Style = _correct;
    }

    /// <summary>It was neither chosen nor right.</summary>
    public void Rest() => _card.Style = _resting;

    /// <summary>
    /// The same look stands for all four states of the control, so the mark stays the same in each
    /// of them.
    /// </summary>
    private static ControlStyle Marked(SKColor fill, SKColor line, SKColor? ink = null)
    {
        var look = new ControlLook(new Surface(fill, Radius.Card, line, 2), ink ?? Palette.Text);
        return new ControlStyle(look, look, look, look);
    }
}
