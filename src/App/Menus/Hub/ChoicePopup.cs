using Mirevo.Engine.Timing;
using Mirevo.Selection.Panels;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Lets the learner change how they look with a panel of the main menu. It closes when that is done.</summary>
internal abstract class ChoicePopup<TPanel> : PopupUI where TPanel : ChoicePanel, new()
{
    protected TPanel Panel { get; private set; } = null!;

    /// <returns>False if there is nothing to choose from.</returns>
    protected abstract Task<bool> Populate();

    protected abstract Task Change(string choice);

    protected override void Build()
    {
        base.Build();
        this.Fill();
    }

    protected override void OnStart()
    {
        Panel = this.AddChild<TPanel>();
        Panel.LeaveCornerFree(0);
        Panel.OnCancel(() => Hide());
        Panel.OnSelection(choice => ChangeAndClose(choice).Forget("Changing the learner's look"));
        PopulateAndShow().Forget("Offering another look");
    }

    private async Task PopulateAndShow()
    {
        bool isFilled = await Populate();
        if (!this.Exists())
            return;
        if (isFilled)
            Panel.Show();
        else
            Hide();
    }

    private async Task ChangeAndClose(string choice)
    {
        Panel.IsBusy = true;
        await Change(choice);
        if (this.Exists())
            Hide();
    }
}
