using Mirevo.Sessions.Units;

namespace Mirevo.Sessions;

/// <summary>Has the catalogue of units, and the session of the one that is played.</summary>
public sealed partial class ScenarioManager : Singleton<ScenarioManager>
{
    public ScenarioManifest Manifest { get; private set; } = new();

    public Session? CurrentSession { get; set; }

    protected override void OnCreate() => Manifest = ScenarioManifest.Load();
}
