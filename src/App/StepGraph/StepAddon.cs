namespace Mirevo.StepGraph;

/// <summary>
/// Goes along with a step and lives as long. Graphs name it where they name templates, and its properties that can be set are
/// the fields.
/// </summary>
public abstract class StepAddon : Component
{
    /// <summary>The ways out of the step that it may take.</summary>
    public virtual IEnumerable<string> Ports => [];

    /// <summary>What would leave it without effect, for the check of authored graphs.</summary>
    public virtual IEnumerable<string> Problems => [];
}
