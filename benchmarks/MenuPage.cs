using Mirevo.SceneBrowser.Menu;

namespace Mirevo.Benchmarks;

/// <summary>The cards of units while somebody turns the pages to and fro.</summary>
public sealed class MenuPage() : SceneFrame(new ModulesScene())
{
    /// <summary>About as many as a page takes to turn.</summary>
    private const int FramesPerTurn = 15;

    private int _frames;

    public override string Name => "menu-page";

    protected override void BeforeFrame()
    {
        if (_frames++ % FramesPerTurn == 0)
            Scene.Steps[_frames % 2 == 0 ? ^1 : ^2].Run();
    }
}
