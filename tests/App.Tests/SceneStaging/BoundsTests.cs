/*
 * Checks what happens when a learner with a headset moves away from their place: the view darkens
 * near the limit, a countdown runs beyond it, and at its end they are back in the middle. The
 * constructor builds a rig with a headset whose pose the tests set, and Move puts the head
 * somewhere and lets the app take that in. Distances are offsets from the rig's own place.
 */
using Mirevo.Controls;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.SceneStaging.Rig;
using Mirevo.UI.Recording;

namespace Mirevo.App.Tests.SceneStaging;

/// <summary>With a headset, the view goes dark for who leaves their place.</summary>
public sealed class BoundsTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly PosedHeadset _headset = new();
    private readonly PlayerRig _rig;

    public BoundsTests()
    {
        AppSettings.Features.VR = true;
        AppSettings.AppIsLaunching = false;
        _app.World.Services.Add(new InputState(_app.World)).Headset = _headset;
        new SceneObject("Input").Add<EngineXRInput>();
        // Recentring by itself is off, so the offsets that Move sets are still there when they are
        // measured.
        _rig = new SceneObject("Learner").Add(new PlayerRigManager { AutoRecenter = false }).ActiveRig;
        ScreenFade.Active!.Amount = 0;
        _app.Run(0.1);
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// The numbers fit a fade over 0.1: from 0.4 to 0.5 ahead, and from 0.2 to 0.3 behind. The
    /// fourth row is 0.269 away, and (0.269 - 0.2) / 0.1 gives 0.69.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0.35f, 0)]
    [InlineData(0, 0, 0.45f, 0.5f)]
    [InlineData(0, 0, -0.25f, 0.5f)] // Behind them there may be a wall.
    [InlineData(0.1f, -0.25f, 0, 0.69f)]
    [InlineData(0.5f, 0, 0.1f, 1)]
    public void TheViewDarkensNearTheLimit(float x, float y, float z, float dark)
    {
        Move(x, y, z);
        Assert.Equal(dark, ScreenFade.Active!.FadeAdd, 0.01f);
    }

    [Fact]
    public void WhoStaysAwaySeesForHowLongAndIsBroughtBack()
    {
        Move(0, 0, 0.6f);
        var countdown = _app.World.Scenes.FindAll<CountdownUI>().Single();
        Assert.Equal((true, 3), (countdown.Counting, countdown.Count));
        // Four seconds outlast the count of 3. The headset still reports 0.6, so eye and rig can
        // meet again only if the rig makes up for that offset.
        _app.Run(4);
        Assert.Equal(0, Vector3.Distance(_rig.EyeTransform.Position, _rig.Transform.Position), 0.001f);
        Assert.Equal((false, 0), (countdown.Counting, ScreenFade.Active!.FadeAdd));
    }

    [Fact]
    public void WhoComesBackInTimeIsNotMoved()
    {
        Move(0, 0, 0.6f);
        // Two seconds are less than the count of 3, and 0.2 is back inside. The three seconds
        // after that would end a countdown that was still going, and the distance would then be 0.
        _app.Run(2);
        Move(0, 0, 0.2f);
        _app.Run(3);
        Assert.Equal(0.2f, Vector3.Distance(_rig.EyeTransform.Position, _rig.Transform.Position), 0.001f);
        Assert.False(_app.World.Scenes.FindAll<CountdownUI>().Single().Counting);
    }

    private void Move(float x, float y, float z)
    {
        // The short run lets the new pose reach the rig and the fade before anything is checked.
        _headset.Head = new Pose(new Vector3(x, y, z), Quaternion.Identity);
        _app.Run(0.1);
    }
}
