/*
 * Checks how long objects, components and scenes live, and how searches walk the object tree.
 * Objects are built by hand or by the delegate of a SceneTemplate, then destroyed, hidden or
 * unloaded, and the references kept by the test are asked through Exists whether they still stand.
 * Destroy needs a frame to take effect, whereas DestroyNow and Unload are checked without one.
 */
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Scenes;

public sealed class SceneTests : IDisposable
{
    private readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void KeptReferencesReadAsMissingOnceTheFrameHasEnded()
    {
        var parent = new SceneObject("Card");
        var child = new SceneObject("Label", parent);
        var component = child.Add<Marker>();

        parent.Destroy();
        // Until the frame ends, the whole subtree still exists; IsLeaving is what tells a doomed
        // object from one that stays.
        Assert.True(component.Exists());
        Assert.True(parent.IsLeaving);

        _test.Frame();
        Assert.False(parent.Exists());
        Assert.False(child.Exists());
        Assert.False(component.Exists());
        // Searching with inactive objects included shows that the marker is gone and not just
        // switched off.
        Assert.Null(_test.World.Scenes.Find<Marker>(inactive: true));
    }

    [Fact]
    public void DestroyingAComponentLeavesItsObject()
    {
        var item = new SceneObject("Card");
        var component = item.Add<Marker>();

        component.DestroyNow();

        Assert.False(component.Exists());
        Assert.True(item.Exists());
        Assert.Null(item.Find<Marker>());
    }

    [Fact]
    public void SearchFollowsTheTreeAndSkipsWhatIsInactive()
    {
        var root = new SceneObject("Root");
        var near = new SceneObject("Near", root);
        var deep = new SceneObject("Target", near);
        var shallow = new SceneObject("Target", root);
        var hidden = deep.Add<Marker>();
        var shown = shallow.Add<Marker>();
        // Switching off Near also hides the Marker on the object below it, though that object's
        // own ActiveSelf is untouched.
        near.ActiveSelf = false;

        // Two objects share the name Target. FindChild gives the one directly under the root,
        // while the path reaches the one inside Near, although Near is inactive.
        Assert.Same(shallow, root.FindChild("Target"));
        Assert.Same(deep, root.FindPath("Near/Target"));
        Assert.Same(shown, root.FindInChildren<Marker>());
        // The order is that of the tree: Near was added before the second Target, so the marker
        // below Near comes first.
        Assert.Equal([hidden, shown], root.FindAllInChildren<Marker>(inactive: true));
        // Get looks at the object itself: the markers further down don't help the root, and the
        // exception names the missing type.
        Assert.Contains("Marker", Assert.Throws<InvalidOperationException>(() => root.Get<Marker>()).Message);
    }

    [Fact]
    public void UnloadingASceneTakesItsObjectsAndTellsCaches()
    {
        var unloaded = new List<string>();
        _test.World.Scenes.Unloaded += scene => unloaded.Add(scene.Name);
        SceneObject? chair = null;
        // The chair is made inside the template's delegate and so belongs to Room. The menu below
        // is made outside it and outlives the unloading, though Room was still loaded at the time.
        var room = _test.World.Scenes.Load(new SceneTemplate("Room", _ => chair = new SceneObject("Chair")));
        var menu = new SceneObject("Menu");

        _test.World.Scenes.Unload(room);

        Assert.False(chair.Exists());
        Assert.True(menu.Exists());
        Assert.Equal(["Room"], unloaded);
    }

    [Fact]
    public void ReloadingTheFirstSceneBuildsItAnew()
    {
        int built = 0;
        // The counter goes into the name, so "Menu 2" proves that the delegate ran a second time.
        var first = _test.World.Scenes.Replace(new SceneTemplate("First", _ => new SceneObject($"Menu {++built}")));
        _test.World.Scenes.Load(new SceneTemplate("Room", _ => new SceneObject("Chair")));

        _test.World.Scenes.ReloadFirst();

        Assert.False(first.IsLoaded);
        // The nested Assert.Single calls demand one loaded scene with one root, so reloading the
        // first scene has also removed Room.
        Assert.Equal("Menu 2", Assert.Single(Assert.Single(_test.World.Scenes.Loaded).Roots).Name);
    }

    private sealed class Marker : Component;
}
