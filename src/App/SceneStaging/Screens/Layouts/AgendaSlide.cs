/*
 * Gives each point of the slide a row with its number beside the text, by overriding how
 * PointsSlide adds one.
 */
using Mirevo.Sessions;

namespace Mirevo.SceneStaging.Screens.Layouts;

/// <summary>The same texts as points, each with its number.</summary>
public sealed class AgendaSlide : PointsSlide
{
    /// <summary>
    /// Number writes straight into a text that Build makes, so Build must have run once AddChild
    /// returns.
    /// </summary>
    protected override void AddPoint(int number) => this.AddChild<AgendaPoint>($"point{number}").Number = number;

    private sealed class AgendaPoint : BoxComponent, ISmartTextReceiver
    {
        private Text _number = null!;
        private Text _text = null!;

        public int Number { set => _number.Value = $"{value}"; }

        public string GetName() => Object.Name;

        public void Set(string localeID)
        {
            _text.Value = StateManagement.FillText(Localisation.GetText(localeID));
            // Hides the whole row, so an unused fourth point leaves no lone "4" behind.
            Object.ActiveSelf = _text.Value.Length > 0;
            _text.Object.ActiveSelf = true;
        }

        protected override void Build()
        {
            var row = Object.Add<Row>();
            (row.Spacing, row.Across) = (Space.Normal, Align.Start);
            _number = this.AddText("", TextStyle with { Bold = true }, Palette.Accent);
            _text = this.AddText("", TextStyle, Palette.Text).Grow();
        }
    }
}
