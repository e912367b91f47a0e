using Mirevo.Accounts;
using Mirevo.Selection;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Asks for a code in place of the main menu, which then begins anew with what the learner has.</summary>
internal sealed class CodeEntryPopup : PopupUI, IStepManager
{
    private ContentSelectionSequence? _menu;
    private CodeEntrySequence _entry = null!;

    public bool Leads(string port) => false;

    /// <summary>Where somebody has to sign in, it stays until they have.</summary>
    public override void Hide(Action? onComplete = null)
    {
        if (ContentSelectionSequence.ForceMirevoDeskLogin)
            return;
        base.Hide(() =>
        {
            onComplete?.Invoke();
            ReturnToMenu();
        });
    }

    public void OnExit(string port) => Hide();

    public void OnBack() => OnExit("");

    public void OnSkip() => OnExit("");

    protected override void Build()
    {
        base.Build();
        this.Fill();
    }

    protected override void OnStart()
    {
        _menu = World.Scenes.Find<ContentSelectionSequence>();
        _menu?.Suspend();
        var entry = new SceneObject("Code entry", Object);
        entry.Add<Box>().Fill();
        _entry = entry.Add(new CodeEntrySequence { NodeOwner = this, IsAskedFor = true });
    }

    /// <summary>Somebody else may have to agree to something first, so they leave the menu and come back to it.</summary>
    private void ReturnToMenu()
    {
        if (!_entry.HasSignedIn)
        {
            _menu?.Resume();
            return;
        }
        ContentTracker.Current.ResetSelections();
        _menu?.RequestSkip();
    }
}
