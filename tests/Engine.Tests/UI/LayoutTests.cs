using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;

namespace Mirevo.Engine.Tests.UI;

public sealed class LayoutTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly Box _screen = new SceneObject("Screen").Add<Box>();

    public LayoutTests() => (_screen.Width, _screen.Height) = (1000, 500);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void AContentSizedRowCountsChildrenMadeInTheSameCall()
    {
        var row = Add(_screen);
        row.Object.Add<Row>().Spacing = 10;
        Add(row, 30, 20);
        Add(row, 50, 40);
        Assert.Equal(new Vector2(90, 40), row.Size);

        var third = Add(row, 100, 10);
        Assert.Equal(200, row.Size.X);

        third.Object.Destroy();
        Assert.Equal(3, row.Object.Children.Count);
        Assert.Equal(90, row.Size.X);
    }


    private static Box Add(Box parent, float? width = null, float? height = null)
    {
        var box = new SceneObject("Box", parent.Object).Add<Box>();
        (box.Width, box.Height) = (width, height);
        return box;
    }
}
