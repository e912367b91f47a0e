/*
 * Hands a panel's component entries to the shared installer, marked as a panel's, with the current
 * scenario's ID or an empty one.
 */
using Mirevo.Core.Content;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Components;

/// <summary>What graphs put on their panels.</summary>
public sealed class PanelComponents : IComponentInstaller
{
    public void Install(SceneObject place, IReadOnlyCollection<ComponentEntry> entries) =>
        Installation.AddTo(place, entries, ScenarioManager.Instance?.CurrentScenario?.ID ?? "", isPanel: true);
}
