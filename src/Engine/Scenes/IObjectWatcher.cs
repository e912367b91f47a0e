namespace Mirevo.Engine.Scenes;

/// <summary>A component that hears at once of changes which no hook tells; the interface's layout lives by it.</summary>
internal interface IObjectWatcher
{
    /// <summary>Position, rotation or scale of the object itself was set.</summary>
    void OnMoved();

    /// <summary>A child came, went, is about to go, changed places or was switched.</summary>
    void OnChildrenChanged();
}
