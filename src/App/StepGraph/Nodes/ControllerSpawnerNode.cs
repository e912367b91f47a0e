using Mirevo.Engine;

namespace Mirevo.StepGraph.Nodes;

/// <summary>Follows a conversation from one step to the next, and stays while they change.</summary>
public abstract class Controller : Component;

/// <summary>Puts a <see cref="Controller"/> into the scene, or takes one away, and goes on at once.</summary>
public sealed class ControllerSpawnerNode : StepNode
{
    /// <summary>The object that holds them.</summary>
    public const string Controllers = "Controllers";

    public enum ControlMode
    {
        Spawn,
        Destroy,
    }

    public ControlMode ControlType { get; set; }

    /// <summary>What to put there.</summary>
    public StepTemplate? ControllerPrefab { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        var scenes = World.Current.Scenes;
        if (ControlType == ControlMode.Destroy)
            scenes.Find<Controller>()?.Object.DestroyNow(); // The next step may take away another.
        else if (scenes.FindObject(Controllers) is { } parent)
            ControllerPrefab?.Instantiate(parent);
        OnExit("exit");
    }
}
