/*
 * Checks when a component's hooks run in relation to building, activating, updating and destroying
 * its object. Recorder appends a word per hook to the list _calls, so a test compares the whole
 * sequence at once, while OnCreateCall and OnUpdateCall run a delegate given by the test inside
 * one hook. Time passes through _test.Frame, whose length decides whether a physics step falls
 * into the frame. The test runner makes a new instance for each test, so _calls starts empty.
 */
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Scenes;

public sealed class HookOrderTests : IDisposable
{
    private readonly TestWorld _test = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _test.Dispose();

    [Fact]
    public void HooksComeInOrderAndStartSeesWhatTheCallerSet()
    {
        var template = new Template("Greeter", root => root.Add(new Recorder(_calls)));

        // Instantiate has run OnCreate and OnEnable by the time it returns, but OnStart waits for
        // the next frame. That gap lets the caller set Label first, which is why the later list
        // holds "start Anna".
        var recorder = template.Instantiate<Recorder>();
        recorder.Label = "Anna";
        Assert.Equal(["create", "enable"], _calls);

        // This frame is long enough for one physics step, and the one of 0.001 s below adds none.
        _test.Frame(0.02);
        // Destroy takes effect at the end of the next frame, so the object still gets a full
        // "update" and "late" before "disable" and "destroy".
        recorder.Object.Destroy();
        _test.Frame(0.001);

        Assert.Equal(
            ["create", "enable", "start Anna", "physics", "update", "late", "update", "late", "disable", "destroy"],
            _calls);
    }

    [Fact]
    public void AnObjectFilledWhileInactiveIsCreatedWhenItIsFirstActivated()
    {
        var item = new SceneObject("Panel") { ActiveSelf = false };
        item.Add(new Recorder(_calls));
        _test.Frame();
        Assert.Empty(_calls);

        // The first activation gives "create" and "enable"; the second gives "enable" alone,
        // because creation happens once. No frame follows, so "start" is missing from the list.
        item.ActiveSelf = true;
        item.ActiveSelf = false;
        item.ActiveSelf = true;

        Assert.Equal(["create", "enable", "disable", "enable"], _calls);
    }

    [Fact]
    public void ATemplatesHooksRunOnlyWhenItsWholeTreeStands()
    {
        int childrenSeen = 0;
        var template = new Template("Panel", root =>
        {
            // The component is added before the two children, so it would count 0 if OnCreate ran
            // inside Add. It counts 2 because the hooks wait until the build delegate has
            // returned.
            root.Add(new OnCreateCall(item => childrenSeen = item.Children.Count));
            _ = new SceneObject("Title", root);
            _ = new SceneObject("Button", root);
        });

        template.Instantiate();

        Assert.Equal(2, childrenSeen);
    }

    [Fact]
    public void WhatIsSpawnedDuringAnUpdateStartsBeforeItsFirstLateUpdate()
    {
        new SceneObject("Spawner").Add(new OnUpdateCall(spawner =>
        {
            new SceneObject("Child").Add(new Recorder(_calls));
            spawner.Enabled = false;
        }));

        // The child appears in the middle of the update phase: it is started and gets its late
        // update in this same frame, but no "update". The short frame keeps "physics" out of the
        // list.
        _test.Frame(0.001);

        Assert.Equal(["create", "enable", "start ", "late"], _calls);
    }

    [Fact]
    public void AFailingComponentIsLoggedAndTheOthersGoOn()
    {
        new SceneObject("Broken").Add(new OnUpdateCall(_ => throw new InvalidOperationException("no seat")));
        new SceneObject("Sound").Add(new Recorder(_calls));

        _test.Frame(0.001);

        Assert.Contains("update", _calls);
        // Assert.Single also demands that the failure gave exactly one log line, and that line
        // names the object whose component threw.
        Assert.Contains("Broken", Assert.Single(_test.Lines).Text);
    }

    private sealed class Recorder(List<string> calls) : Component
    {
        public string Label { get; set; } = "";

        protected override void OnCreate() => calls.Add("create");

        protected override void OnEnable() => calls.Add("enable");

        protected override void OnStart() => calls.Add($"start {Label}");

        protected override void PhysicsStep() => calls.Add("physics");

        protected override void Update() => calls.Add("update");

        protected override void LateUpdate() => calls.Add("late");

        protected override void OnDisable() => calls.Add("disable");

        protected override void OnDestroy() => calls.Add("destroy");
    }

    private sealed class OnCreateCall(Action<SceneObject> call) : Component
    {
        protected override void OnCreate() => call(Object);
    }

    private sealed class OnUpdateCall(Action<Component> call) : Component
    {
        protected override void Update() => call(this);
    }
}
