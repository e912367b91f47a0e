/*
 * Checks that ScriptTarget.Find gives the first living target with exactly the given name, and
 * logs a name it cannot find.
 */
namespace Mirevo.App.Tests.Core;

public sealed class ScriptTargetTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TargetsAreFoundByNameAlsoWhileSwitchedOff()
    {
        var first = new SceneObject("Screen").Add<ScriptTarget>();
        new SceneObject("Screen").Add<ScriptTarget>();
        // Switched off, the first target still goes before the active second one.
        first.Object.ActiveSelf = false;
        Assert.Same(first, ScriptTarget.Find("Screen"));
        Assert.Null(ScriptTarget.Find("screen"));
        Assert.Contains(_app.Lines, static line => line.Text.Contains("Could not find ScriptTarget 'screen'"));
    }

    [Fact]
    public void ATargetThatIsGoneIsNotFound()
    {
        var first = new SceneObject("Screen").Add<ScriptTarget>();
        var second = new SceneObject("Screen").Add<ScriptTarget>();
        // DestroyNow takes effect at once, so Find must already pass over the first target.
        first.Object.DestroyNow();
        Assert.Same(second, ScriptTarget.Find("Screen"));
    }
}
