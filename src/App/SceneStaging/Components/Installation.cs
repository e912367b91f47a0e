using Mirevo.Core.Content;
using Mirevo.Engine;

namespace Mirevo.SceneStaging.Components;

/// <summary>
/// Puts the components of an authored list on their objects: those of a room, a unit or a panel, on whose object this stands.
/// Each begins as soon as all is there that it names, and ends with its object, at the latest with this.
/// </summary>
/// <param name="entries">In the order in which they begin.</param>
/// <param name="pack">Where files are looked for that name no pack.</param>
/// <param name="isPanel">Its parts may come later, and nothing in the room is taken for them.</param>
public sealed class Installation(IEnumerable<ComponentEntry> entries, string pack, bool isPanel = false) : Component
{
    private readonly List<InstalledComponent> _entries = [.. entries.Select(entry => new InstalledComponent(entry.Json, pack, isPanel))];

    /// <summary>Why entries have not begun, as far as they have not.</summary>
    public IEnumerable<string> Problems => _entries.Select(static entry => entry.Problem).OfType<string>();

    public bool Has(Component component) => _entries.Exists(entry => entry.Has(component));

    /// <summary>For a list in a place that is there already.</summary>
    public static void AddTo(SceneObject place, IReadOnlyCollection<ComponentEntry> entries, string pack, bool isPanel)
    {
        if (entries.Count > 0)
            place.Add(new Installation(entries, pack, isPanel)).Install();
    }

    /// <summary>Begins what can begin now, without waiting for the next frame.</summary>
    public void Install()
    {
        bool hasBegun = false;
        foreach (var entry in _entries)
            hasBegun |= entry.TryBegin(Object);
        if (hasBegun)
            ScriptTarget.Rescan(); // Some do not report by themselves.
    }

    /// <summary>Parts of panels, people and files come later.</summary>
    protected override void LateUpdate() => Install();

    protected override void OnDestroy()
    {
        foreach (string problem in Problems)
            Log.Warning("Components", $"{Object.Name}: {problem}");
        _entries.ForEach(static entry => entry.End());
    }
}
