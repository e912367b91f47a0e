/*
 * Checks the sign-in with a password, once directly at the reporting handler and once through the
 * form that LoginTemplate builds. For the form, Refusing is registered as the handler and answers
 * at once by its Accepts flag, so one test can see a refusal and then a success.
 */
using Mirevo.Accounts;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Accounts;

public sealed class LoginTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void WhereNobodyCanCheckAPasswordItOpensNothing()
    {
        _app.Launch();
        ResultCode? result = null;
        ReportingManager.Handler.SignIn("robin@example.org", "anything", "", answer => result = answer);
        // Read with no frame in between, so the callback must run before SignIn returns; null
        // would mean that no answer came.
        Assert.Equal(ResultCode.Fail, result);
    }

    [Fact]
    public void TheFormStaysUntilTheSignInHasWorked()
    {
        _app.Launch();
        _app.RunFrame();
        var backend = new Refusing();
        ReportingManager.RegisterHandler(backend);
        var canvas = new SceneObject("Screen").Add<Canvas>();
        var login = new LoginTemplate().Instantiate(canvas.Object).Get<Sequence>();
        _app.WaitFor("Password");
        _app.Run(1);
        var fields = login.Object.FindAllInChildren<TextField>();
        Assert.False(_app.FindButton("Sign in")!.IsInteractable);

        fields[0].Value = "robin@example.org";
        fields[1].Value = "wrong";
        SignIn();
        _app.WaitFor("We could not sign you in. Check both and try again.");
        backend.Accepts = true;
        // The fields are not filled again: the form must have kept them, and Refusing now accepts
        // whatever they hold.
        SignIn();

        _app.RunUntil(static () => MVLogger.GetAllLogs().Any(static entry => entry.Message == "Logged in"));
        // "wrong" is the password typed above, and no line of the log may contain it.
        Assert.DoesNotContain(_app.Lines, static line => line.Text.Contains("wrong"));
    }

    private void SignIn()
    {
        _app.RunUntil(() => _app.FindButton("Sign in") is { IsInteractable: true });
        _app.Press("Sign in");
        _app.Run(0.5);
    }

    private sealed class Refusing : ThirdPartyIntegrationReporting
    {
        public bool Accepts { get; set; }

        public override void SignIn(string name, string password, string context, Action<ResultCode>? callback) =>
            callback?.Invoke(Accepts ? ResultCode.Ok : ResultCode.Fail);
    }
}
