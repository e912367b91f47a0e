namespace Mirevo.StepGraph;

/// <summary>
/// Goes along with a step and lives as long. Graphs name it where they name templates, and its properties that can be set are
/// the fields.
/// </summary>
public abstract class StepAddon : Component
{
    /// <summary>The ways out of the step that it may take.</summary>
    public virtual IEnumerable<string> Ports => [];
}
