using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>A scene object that scripts, triggers and steps reach by name and send commands to.</summary>
public class ScriptTarget : Component
{
    /// <summary>The first target with exactly this name.</summary>
    public static ScriptTarget? Find(string id, bool warnIfMissing = true)
    {
        var targets = TargetList.Current;
        if (targets.Exists(static target => !target.Exists()))
            Rescan();
        var found = targets.Find(target => target.GetName() == id);
        if (found is null && warnIfMissing)
            Log.Warning("Steps", $"Could not find ScriptTarget '{id}'");
        return found;
    }

    /// <summary>Collects the targets of the scene again, those included that do not report by themselves.</summary>
    public static void Rescan()
    {
        var targets = TargetList.Current;
        targets.Clear();
        targets.AddRange(World.Current.Scenes.FindAll<ScriptTarget>());
    }

    public virtual string GetName() => Object.Name;

    public virtual void SetCommand(string command) { }

    protected override void OnEnable()
    {
        if (!TargetList.Current.Contains(this))
            TargetList.Current.Add(this);
    }

    protected override void OnDestroy() => TargetList.Current.Remove(this);

    /// <summary>Also holds those that were switched off: a command may be what switches them on.</summary>
    private sealed class TargetList : List<ScriptTarget>
    {
        public static TargetList Current =>
            World.Current.Services.Find<TargetList>() ?? World.Current.Services.Add(new TargetList());
    }
}
