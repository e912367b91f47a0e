/*
 * Raises sample errors through ErrorHandlingManager, so that their messages can be seen.
 */
using Mirevo.Core.Errors;

namespace Mirevo.SceneBrowser.Popups;

public sealed class ErrorScene : PopupScene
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

    protected override void BuildPopups(SceneObject managers)
    {
        // Has to exist before any step runs, since the steps reach it through Instance.
        managers.Add<ErrorHandlingManager>();
        // Opens with the last step, so a step added at the end would become the opening one.
        Steps[^1].Run();
    }

    private static void Fail(string code) => ErrorHandlingManager.Instance!.HandleError(code, "");
}
