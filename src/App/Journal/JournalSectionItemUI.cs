/*
 * Draws one section as a menu button with its header and a chip for the unread count. The browser
 * calls Populate once the item is built, and UpdateUnreadCounter again whenever an article has
 * been read.
 */
using Mirevo.Sessions;

namespace Mirevo.Journal;

/// <summary>A section in the list of the journal, with the number of its unread articles.</summary>
public sealed class JournalSectionItemUI : BoxComponent
{
    private Row _unread = null!;

    public JournalSection Section { get; private set; } = null!;

    public Button Button { get; private set; } = null!;

    public void Populate(JournalSection section, string headerText)
    {
        Section = section;
        Button.Label.Value = headerText;
        UpdateUnreadCounter();
    }

    public void UpdateUnreadCounter()
    {
        int count = Section.GetUnreadFeedCount();
        // With 2 unread the chip shows "2"; at 0 it disappears.
        _unread.Object.ActiveSelf = count > 0;
        // The search includes inactive objects, because the line before may just have switched the
        // chip off.
        _unread.Object.FindInChildren<Text>(inactive: true)!.Value = $"{count}";
    }

    protected override void Build()
    {
        Button = Object.Add<Button>();
        (Button.Style, Button.ChosenStyle) = (ControlStyle.MenuRow, ControlStyle.TabChosen);
        var row = Object.Add<Row>();
        (row.Padding, row.Spacing) = (new Edges(Space.Small, 9), Space.Tiny);
        this.AddText("", TypeStyle.Label).Grow();
        _unread = this.AddChip("", isNew: true).Sized(height: 18);
    }
}
