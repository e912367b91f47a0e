/*
 * Keeps a choice that is on or off in the IsChosen of its card button, without a field of its own.
 * SetupFilter gives the ID, label and first value, and each press then flips it. No signal is
 * raised on a change, so the owner reads IsOn when it needs the answer.
 */
namespace Mirevo.Selection.Cards;

/// <summary>A card that switches something on or off. All of it can be pressed.</summary>
public sealed class FilterUI : BoxComponent
{
    private const float Height = 72;

    private Button _card = null!;
    private Text _label = null!;
    private Background _box = null!;
    private Icon _tick = null!;

    public string ID { get; private set; } = "";

    public bool IsOn => _card.IsChosen;

    public void SetupFilter(string id, bool isOn, string label)
    {
        (ID, _label.Value) = (id, label);
        SetValue(isOn);
    }

    /// <summary>
    /// Setup and presses both go through here, which keeps outline, tick and box in step.
    /// </summary>
    public void SetValue(bool isOn)
    {
        _card.IsChosen = _tick.Object.ActiveSelf = isOn;
        _box.Surface = (isOn ? ControlStyle.CheckBoxOn : ControlStyle.CheckBox).Normal.Surface;
    }

    protected override void Build()
    {
        this.Sized(height: Height);
        _card = this.AddButton(ControlStyle.Card, () => SetValue(!IsOn)).Fill();
        _card.ChosenStyle = ControlStyle.CardChosen;
        var row = _card.AddRow(Space.Normal).Fill(new Edges(Space.Wide, 0));
        _label = row.AddText("", TypeStyle.Heading).Grow();
        _box = row.AddChild<Background>().Sized(Metrics.Icon, Metrics.Icon);
        _tick = _box.AddIcon("check", Metrics.IconSmall, Palette.TextOnLight).Pin(Anchor.Centre);
    }
}
