/*
 * Checks that the magnifier's zoom is kept when its object is destroyed and made again, but starts
 * over when the setting is switched off and on.
 */
using Mirevo.Accessibility;

namespace Mirevo.App.Tests.Accessibility;

public sealed class MagnifierTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ItsZoomOutlivesTheSceneButNotTheSwitch()
    {
        var magnifier = Make();
        Keys.Magnifier.Set(true);
        magnifier.UpdateZoom(1);
        magnifier.UpdateZoom(1);
        // Two steps of 1 from a zoom of 1 give 3, which the next magnifier must take over.
        magnifier.Object.DestroyNow();
        magnifier = Make(); // After each unit, the application begins anew.
        Assert.Equal((true, 3), (magnifier.IsActive, magnifier.CurrentZoom));

        Keys.Magnifier.Set(false);
        Keys.Magnifier.Set(true);
        Assert.Equal((true, 1), (magnifier.IsActive, magnifier.CurrentZoom));
    }

    private static Magnifier Make() => new SceneObject("Magnifier").Add<Magnifier>();
}
