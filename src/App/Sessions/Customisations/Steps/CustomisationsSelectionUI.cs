/*
 * Shows the customisations as cards on pages, with a button that asks for a new list. Each button
 * ends in Answer, which stores the choice and closes the dialog as answered; the sequence that
 * runs the dialog then reads Selected, and fetches again if it is null.
 */
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Sessions.Customisations.Steps;

/// <summary>Customisations to choose from, three to a page.</summary>
public sealed class CustomisationsSelectionUI : DialogUI
{
    private const string Terms = "dialog/customisationSelection";
    private const int MaxPerPage = 3;
    private const float CardWidth = 208;
    private const float CardHeight = 264;

    /// <summary>Null if the learner wants the list to be loaded again.</summary>
    public CustomisationDigest? Selected { get; private set; }

    public void Populate(IReadOnlyList<CustomisationDigest> customisations)
    {
        // A single card takes the room of two, for the title's sake.
        int cards = Math.Clamp(customisations.Count, 2, MaxPerPage);
        // Cards, the gutters between them and the padding on both sides: three cards take 624 plus
        // two gutters, one or two take 416 plus one. Seven still count as three, as the rest go to
        // further pages.
        this.Sized(cards * CardWidth + (cards - 1) * Metrics.Gutter + 2 * Space.Huge);
        var column = Object.Get<Column>();
        (column.Padding, column.Spacing) = (new Edges(Space.Huge, Space.Wide), Space.Normal);
        var header = this.AddRow(Space.Normal);
        header.AddText(Localisation.GetText($"{Terms}/title"), TypeStyle.Title).Grow();
        header.AddIconButton("refresh", "icons/refresh", () => Answer(null));
        var pages = this.AddChild<Box>("Pages").Sized(height: CardHeight);
        // Seven customisations make pages of three, three and one.
        foreach (var part in customisations.Chunk(MaxPerPage))
            AddPage(pages, part, customisations.Count == 1);
        // Set up once the pages exist in their holder.
        var pagination = this.AddChild<Pagination>();
        pagination.PageHolder = pages.Object;
        pagination.Setup();
    }

    private void AddPage(Box pages, IEnumerable<CustomisationDigest> customisations, bool isAlone)
    {
        var page = pages.AddRow(Metrics.Gutter).FillAlong(Anchor.Top);
        foreach (var customisation in customisations)
        {
            // Only a card that is alone in the whole list grows; one left over on a last page
            // keeps its width.
            var card = page.AddChild<CustomisationElementUI>().Sized(CardWidth, CardHeight).Grow(isAlone ? 1 : 0);
            card.Populate(customisation, Localisation.GetText($"{Terms}/button1"), () => Answer(customisation));
        }
    }

    private void Answer(CustomisationDigest? customisation)
    {
        // Set before the click is reported, because the choice is read as soon as the dialog has
        // run.
        Selected = customisation;
        ButtonClicked(0);
    }
}
