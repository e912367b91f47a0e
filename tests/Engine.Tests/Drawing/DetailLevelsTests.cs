/*
 * Checks which version of a thing is shown for its size on the screen, the bias and a forced
 * level, and that only the renderers of that version are on.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Drawing;

public sealed class DetailLevelsTests : IDisposable
{
    private readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Theory]
    // Two metres seen with 90 degrees: as high as the screen from 1 m away, half as high from 2 m.
    [InlineData(1.5, 1, null, 0)]
    [InlineData(3, 1, null, 1)]
    [InlineData(3, 2, null, 0)]
    [InlineData(30, 1, null, 2)]
    [InlineData(30, 1, 0, 0)]
    public void TheVersionFitsTheSizeOnTheScreen(float distance, float bias, int? forced, int expected)
    {
        new SceneObject("Eyes") { Tag = Camera.MainTag }.Add<Camera>().FieldOfView = 90;
        var person = new SceneObject("Person");
        person.Transform.Position = new Vector3(0, 0, distance);
        var (fine, light) = (person.Add<MeshRenderer>(), person.Add<MeshRenderer>());
        // With 90 degrees, 2 m fill 1/distance of the height. At 3 m that is 0.33, under 0.5 but
        // over 0.1, so level 1; bias 2 makes it 0.67, so level 0. At 30 m it is 0.033, below both
        // limits: level 2 has no renderers, and both are off.
        var levels = person.Add(new DetailLevels(2, new DetailLevel(0.5f, [fine]), new DetailLevel(0.1f, [light])));
        levels.Forced = forced;
        DetailLevels.SetBias(_test.World, bias);
        _test.Frame();

        Assert.Equal(expected, levels.Current);
        Assert.Equal((expected == 0, expected == 1), (fine.Enabled, light.Enabled));
    }
}
