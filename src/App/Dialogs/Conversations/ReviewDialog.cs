using System.Collections;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Dialogs.Conversations;

/// <summary>The answers that could have been better, each a button. 0 goes on, and 1 is the first answer.</summary>
public sealed class ReviewDialog : DialogUI
{
    private ChecklistUI _list = null!;

    /// <param name="items">What each line says, and whether the learner has looked at it again.</param>
    public void Fill(string title, string text, IReadOnlyList<(string Text, bool IsSeen)> items)
    {
        Populate(title, text, ConversationTexts.Continue);
        _list.Clear();
        for (int i = 0; i < items.Count; i++)
        {
            int option = i + 1;
            _list.AddItem(items[i].Text, items[i].IsSeen, () => ButtonClicked(option)).Get<Row>().AddIcon("replay");
        }
    }

    public IEnumerator RevealCR() => _list.ShowCR();

    protected override void Build()
    {
        base.Build();
        this.AddTexts();
        _list = this.AddChild<ChecklistUI>();
        this.AddAnswers();
    }
}
