/*
 * Checks what is attached to a person: clothes that share the skeleton, an object that hangs at a
 * bone, and the memory that must come free once a person is destroyed. The models come from the
 * content folder, and the test world runs the frames in which attached things follow.
 */
using System.Runtime.CompilerServices;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Animation;

public sealed class PersonTests : IDisposable
{
    private readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void ClothesFollowWhoeverWearsThem()
    {
        var anna = new TestPerson();
        var suit = ModelFile.Load(ContentFolder.PathOf("people/outfits/ines/business_suit.glb"));
        var worn = suit.InstantiateOn(anna.Skeleton).GetChild("Body").Get<SkinnedMeshRenderer>();
        anna.Object.Transform.Position = new Vector3(3, 0, 0);
        anna.Player.Play("sit_raise_hand").Time = 2;
        anna.Player.Evaluate();
        Assert.True(worn.Bounds.Max.Y > 1.4f, "The sleeve goes up with the hand.");
        // The person stands at x = 3, so bounds that stayed at the origin would fail.
        Assert.InRange(worn.Bounds.Centre.X, 2.7f, 3.3f);

        // Mei is shorter, and has the same bones.
        var mei = ModelFile.Load(ContentFolder.PathOf("people/mei.glb")).Instantiate().Get<Skeleton>();
        Assert.NotNull(suit.InstantiateOn(mei).GetChild("Body").Get<SkinnedMeshRenderer>().Bones);
    }

    [Fact]
    public void AnObjectAtABoneMovesWithIt()
    {
        var anna = new TestPerson();
        var pen = new SceneObject("Pen");
        pen.Add(new BoneAnchor(anna.Skeleton["RightHand"]) { Offset = new Vector3(0, 0.1f, 0) });
        anna.Player.Play("stand_wave");
        for (int i = 0; i < 60; i++)
        {
            _test.Frame();
            // The offset is 0.1 long, so the distance stays 0.1 however the hand turns. Checking
            // in each frame also finds a pen that lags behind.
            Assert.Equal(0.1f, Vector3.Distance(anna.Skeleton["RightHand"].Position, pen.Transform.Position), 1e-3f);
        }
    }

    [Fact]
    public void NothingIsKeptOfPeopleWhoLeft()
    {
        var left = ComeAndLeave();
        // Gives the world frames in which to drop what was destroyed, before the collection.
        _test.Frames(2);
        GC.Collect();
        Assert.False(left.IsAlive);
    }

    /// <summary>
    /// Kept out of line so that its locals are gone when it returns. Inlined, they could keep the
    /// person alive in the test's own frame, and the collection would find nothing to free.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference ComeAndLeave()
    {
        var anna = new TestPerson();
        anna.Object.Add(new LookAt { Weight = 1 });
        anna.Player.Play("sit_idle");
        // With a frame run, whatever registers the person while it moves has had its chance to
        // hold on to it.
        _test.Frame();
        anna.Object.Destroy();
        return new WeakReference(anna.Skeleton);
    }
}
