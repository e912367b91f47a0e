/*
 * Makes an object with one component that writes a line to a notes panel from each lifecycle hook
 * it overrides, so that the order of the hooks can be read off the screen. Build creates the panel
 * before the first object, since Make hands the panel to the component. The steps then act on the
 * object that was made last.
 */
using Mirevo.Engine;

namespace Mirevo.SceneBrowser.Timing;

public sealed class HookOrderScene : DemoScene
{
    private Notes _notes = null!;
    private SceneObject? _object;

    public override string Name => "hook-order";

    public override string About => "What a component hears in its life, in order. Hooks of every frame are noted once.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Switch off", () => _object?.ActiveSelf = false),
        new("Switch on", () => _object?.ActiveSelf = true),
        new("Destroy", () => _object?.Destroy()),
        new("Make another", Make),
    ];

    public override void Build(World world)
    {
        _notes = new Notes("Hooks");
        Make();
    }

    private void Make()
    {
        _object = new SceneObject("Talker");
        _object.Add(new Talker(_notes));
        // Written straight after Add returns, so its place among the lines shows which hooks ran
        // inside Add and which came later.
        _notes.Write("(the code that made it goes on)");
    }

    private sealed class Talker(Notes notes) : Component
    {
        /// <summary>
        /// Kept per talker, so a new object notes its hooks of every frame afresh, while switching
        /// one off and on does not.
        /// </summary>
        private readonly HashSet<string> _noted = [];

        protected override void OnCreate() => notes.Write("created");

        protected override void OnEnable() => notes.Write("enabled");

        protected override void OnStart() => notes.Write("started");

        protected override void PhysicsStep() => NoteOnce("physics step");

        protected override void Update() => NoteOnce("update");

        protected override void LateUpdate() => NoteOnce("late update");

        protected override void OnDisable() => notes.Write("disabled");

        protected override void OnDestroy() => notes.Write("destroyed");

        private void NoteOnce(string hook)
        {
            // Add gives true only the first time a name comes in, so later frames write nothing
            // and do not push the other lines off the panel.
            if (_noted.Add(hook))
                notes.Write(hook);
        }
    }
}
