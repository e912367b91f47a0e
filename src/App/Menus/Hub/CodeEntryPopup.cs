using Mirevo.Backend.Accounts;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Selection;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Asks for a code in place of the main menu, which then begins anew with what the learner has.</summary>
internal sealed class CodeEntryPopup : PopupUI, IStepManager
{
    private ContentSelectionSequence? _menu;

    public bool Leads(string port) => false;

    public void OnExit(string port) => Hide(() => _menu?.Resume());

    public void OnBack() => OnExit("");

    public void OnSkip() => OnExit("");

    protected override void Build()
    {
        base.Build();
        this.Fill();
        Layer = Layers.Application;
    }

    protected override void OnStart()
    {
        _menu = World.Scenes.Find<ContentSelectionSequence>();
        _menu?.Suspend();
        var entry = new SceneObject("Code entry", Object);
        entry.Add<Box>().Fill();
        entry.Add(new CodeEntrySequence { NodeOwner = this, IsAskedFor = true });
    }
}
