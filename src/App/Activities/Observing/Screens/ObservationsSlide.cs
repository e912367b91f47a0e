using Mirevo.SceneStaging.Screens;
using Mirevo.SceneStaging.Screens.Layouts;

namespace Mirevo.Activities.Observing.Screens;

/// <summary>
/// What there is to notice, below the term "title": in two columns, which <see cref="DisplayObservationSlideTable"/> fills, or as
/// the list of the terms below "list".
/// </summary>
public sealed class ObservationsSlide : SlideLayout
{
    /// <summary>Smaller than on other slides: four behaviours of two lines have to fit below.</summary>
    private static readonly TypeStyle _titleStyle = new(28, 32, Bold: true);

    protected override void Build()
    {
        base.Build();
        AddText(this, "title", _titleStyle);
        this.AddChild<ListWithHighlightableElementsUI>("list");
        var columns = this.AddRow(Space.Normal);
        columns.Across = Align.Start;
        foreach (string name in new[] { DisplayObservationSlideTable.LeftColumn, DisplayObservationSlideTable.RightColumn })
            columns.AddChild<Column>(name).Grow().Spacing = Space.Tiny;
    }
}
