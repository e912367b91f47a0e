using Mirevo.Accounts;
using Mirevo.Selection;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Asks for a code in place of the main menu, which then begins anew with what the learner has.</summary>
internal sealed class CodeEntryPopup : PopupUI, IStepManager
{
    private readonly CancellationTokenSource _end = new();
    private ContentSelectionSequence? _menu;
    private UserProfile? _learner;

    public CancellationToken Token => _end.Token;

    private static UserProfile? Learner => UserProfileManager.Instance?.UserProfile;

    public bool Leads(string port) => false;

    /// <summary>Where somebody has to sign in, it stays until they have.</summary>
    public override void Hide(Action? onComplete = null)
    {
        if (ContentSelectionSequence.ForceMirevoDeskLogin)
            return;
        _end.Cancel();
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
        _learner = Learner;
        var entry = new SceneObject("Code entry", Object);
        entry.Add<Box>().Fill();
        entry.Add(new CodeEntrySequence { NodeOwner = this, IsAskedFor = true });
    }

    protected override void OnDestroy()
    {
        _end.Cancel(); // Another panel may take its place.
        base.OnDestroy();
    }

    /// <summary>Somebody else may have to agree to something first, so they leave the menu and come back to it.</summary>
    private void ReturnToMenu()
    {
        if (Learner == _learner)
        {
            _menu?.Resume();
            return;
        }
        ContentTracker.Current.ResetSelections();
        _menu?.RequestSkip();
    }
}
