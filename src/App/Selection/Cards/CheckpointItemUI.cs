/*
 * Builds the card of a checkpoint under any parent from a CheckpointDescription, in two layouts
 * that share their helpers. Both entry points first get a card from AddCard, a button or a plain
 * background, and then put number, title, category and action into it. Nothing is kept afterwards
 * and the values are written once, so a checkpoint whose state changes needs a new card.
 */
using Mirevo.Engine.UI.Typography;
using Mirevo.Sessions;
using SkiaSharp;

namespace Mirevo.Selection.Cards;

/// <summary>Makes the cards of checkpoints, as rows or as tiles.</summary>
public static class CheckpointItemUI
{
    public const float RowHeight = 60;
    public const float TileHeight = 206;

    /// <summary>One line, also of Arabic letters.</summary>
    private const float TitleHeight = 24;

    public static void AddCheckpointRow(this Component parent, CheckpointDescription checkpoint, Action choose)
    {
        var card = AddCard(parent, checkpoint, choose).Sized(height: RowHeight);
        var row = card.AddRow(Space.Normal).Fill(new Edges(Space.Small, 0, Space.Normal, 0));
        AddNumber(row, checkpoint);
        var texts = row.AddColumn().Grow();
        // The fixed height leaves room for one line. A long title may therefore shrink to the size
        // of TypeStyle.Small, and what still does not fit ends in an ellipsis.
        var title = texts.AddText(checkpoint.Title, TypeStyle.Heading, InkOf(checkpoint)).Sized(height: TitleHeight);
        (title.SmallestSize, title.Overflow, title.Across) = (TypeStyle.Small.Size, Overflow.Ellipsis, Align.End);
        AddCategory(texts, checkpoint);
        AddAction(row, checkpoint);
    }

    public static void AddCheckpointTile(this Component parent, CheckpointDescription checkpoint, Action choose)
    {
        var card = AddCard(parent, checkpoint, choose).Sized(height: TileHeight);
        var column = card.AddColumn(Space.Small, Metrics.CardPadding).Fill();
        var head = column.AddRow();
        AddNumber(head, checkpoint);
        head.AddSpace();
        AddCategory(head, checkpoint);
        column.AddText(checkpoint.Title, TypeStyle.Heading, InkOf(checkpoint));
        // The space takes what the title leaves over, so the action stays at the foot of the tile
        // however long the title is.
        column.AddSpace();
        AddAction(column.AddRow(), checkpoint);
    }

    /// <summary>What is closed looks like the others, but cannot be pressed.</summary>
    private static BoxComponent AddCard(Component parent, CheckpointDescription checkpoint, Action choose)
    {
        // IsOpen is also true for a checkpoint without voice, whatever its state, so that one
        // still gets a button that calls choose.
        if (checkpoint.IsOpen)
            return parent.AddButton(checkpoint.IsNext ? ControlStyle.CardChosen : ControlStyle.Card, choose);
        // Here choose is dropped. Only the resting surface of the card style is borrowed, so there
        // is nothing to react to a press.
        var card = parent.AddChild<Background>();
        card.Surface = ControlStyle.Card.Normal.Surface;
        return card;
    }

    /// <summary>The ring around it is full when the checkpoint is done.</summary>
    private static void AddNumber(Row row, CheckpointDescription checkpoint)
    {
        var ring = row.AddChild<ProgressRing>().Sized(Metrics.Button, Metrics.Button);
        // There is nothing between empty and full: a checkpoint that has been started but not
        // completed has an empty ring.
        ring.Share = checkpoint.State == Session.CheckpointProgressState.Complete ? 1 : 0;
        ring.AddText(checkpoint.Number, TypeStyle.Heading, InkOf(checkpoint)).Pin(Anchor.Centre);
    }

    private static void AddCategory(Component parent, CheckpointDescription checkpoint)
    {
        var (icon, colour) = checkpoint.Sign;
        var row = parent.AddRow(Space.Tiny);
        row.AddIcon(icon, Metrics.IconSmall, colour);
        // The name of the enum member is part of the key, as in "checkpointCategories/Monologue".
        // Renaming a member changes which text is looked up.
        row.AddText(Localisation.GetText($"checkpointCategories/{checkpoint.Category}"), TypeStyle.Small, Palette.TextSoft);
    }

    private static void AddAction(Row row, CheckpointDescription checkpoint)
    {
        var (icon, term, colour) = checkpoint.Action;
        string word = Localisation.GetText($"checkpointButtons/{term}");
        // The next checkpoint is tested first and ignores the colour from Action, as the call to
        // action brings its own ink. Among the others, Disabled has no icon and gets the bare
        // word.
        if (checkpoint.IsNext)
            AddCallToAction(row, icon, word);
        else if (icon.Length > 0)
            row.AddLabel(icon, word, colour);
        else
            row.AddText(word, TypeStyle.LabelSmall, colour);
    }

    /// <summary>Looks like the one button to press, but the whole card is it.</summary>
    private static void AddCallToAction(Row row, string icon, string word)
    {
        var look = ControlStyle.Primary.Normal;
        var label = row.AddLabel(icon, word, look.Ink, TypeStyle.Label).Sized(height: Metrics.Button);
        label.Padding = new Edges(Metrics.ButtonPadding, 0);
        label.Object.Add<Background>().Surface = look.Surface;
    }

    private static SKColor InkOf(CheckpointDescription checkpoint) => checkpoint.IsOpen ? Palette.Text : Palette.TextSoft;
}
