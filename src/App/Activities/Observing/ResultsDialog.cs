/*
 * Builds a dialog with a two-column table above a right-aligned row of two buttons, which pass the
 * Retry or GoOn number of ObservationSequence to ButtonClicked. Build creates both the table and
 * the retry button, so Table can be filled and CanRetry set only after it has run.
 */
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Activities.Observing;

/// <summary>All behaviours of a round, each to be looked at again.</summary>
public sealed class ResultsDialog : DialogUI
{
    private Button _retry = null!;

    public TableUI Table { get; private set; } = null!;

    public bool CanRetry { set => _retry.Object.ActiveSelf = value; }

    protected override void Build()
    {
        base.Build();
        Table = this.AddChild<TableUI>("Content");
        (Table.MaxGridItems, Table.MaxColumnItems, Table.GridColumns) = (int.MaxValue, int.MaxValue, 2);
        var answers = this.AddRow(Space.Small, Align.End);
        answers.Padding = new Edges(0, Space.Normal, 0, 0);
        _retry = answers.AddButton(Localisation.GetText("observation/tryAgain"), () => ButtonClicked(ObservationSequence.Retry));
        answers.AddButton(Localisation.GetText("CONTINUE"), () => ButtonClicked(ObservationSequence.GoOn), ControlStyle.Primary);
    }
}
