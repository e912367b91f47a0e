/*
 * Raises errors by their codes and shows them in an ErrorPanel. Build sets up the application, the
 * panel and the manager itself, as the scene derives directly from DemoScene. The steps all go
 * through ErrorHandlingManager.Instance, so they work only after that.
 */
using Mirevo.Core;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Scenes;

namespace Mirevo.SceneBrowser.Core;

public sealed class ErrorScene : DemoScene
{
    public override string Name => "error";

    public override string About => "How the learner is told that something failed.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("a step that cannot go on", static () => Fail(ErrorConsts.STEP_CANNOT_GO_ON)),
        new("no connection", static () => Fail(ErrorConsts.NO_INTERNET)),
        new("no reply", static () =>
            ErrorHandlingManager.Instance!.HandleError(ErrorConsts.LLM_CONVERSATION_REPLY_FAILED, "", null, null)),
    ];

    public override void Build(World world)
    {
        string folder = Directory.CreateTempSubdirectory("mirevo-scenes-").FullName;
        ApplicationCore.AddTo(world, ApplicationFolders.Below(folder), new LaunchContext { Arguments = [] });
        world.Services.Add<IErrorScreen>(new ErrorPanel(world));
        new SceneObject("Managers").Add<ErrorHandlingManager>();
        // Runs the last step, "no reply", so that an error is there from the start. It must follow
        // the manager above, and a step added at the end would take its place.
        Steps[^1].Run();
    }

    private static void Fail(string code) => ErrorHandlingManager.Instance!.HandleError(code, "");
}
