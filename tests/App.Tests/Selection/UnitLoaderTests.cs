using Mirevo.Engine.Hosting;
using Mirevo.Selection;

namespace Mirevo.App.Tests.Selection;

public sealed class UnitLoaderTests
{
    [Fact]
    public void AUnitIsFetchedAlsoBeforeTheMenuKnowsWhatThereIs()
    {
        using var app = new TestApp();
        app.Launch();
        using var backend = new TestBackend(app, ContentFolder.Root);
        AppSettings.Features.HasLocalBackend = true;
        var menu = app.World.Scenes.FindAll<Component>()[0];
        var unit = ScenarioManager.Instance!.GetUnitInfoByID("first-minute")!;
        Assert.True(backend.Finish(new UnitLoader(menu).HandleScenarioAssetsLoad(unit)));
        Assert.NotNull(unit.Scenario);
    }
}
