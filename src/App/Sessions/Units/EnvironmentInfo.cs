namespace Mirevo.Sessions.Units;

/// <summary>Where a scene plays.</summary>
public sealed record EnvironmentInfo
{
    private readonly string? _areaID;
    private readonly string? _sceneID;
    private readonly string? _name;

    // People type these ids at the backend, blanks included.
    public string? AreaID { get => _areaID; init => _areaID = value?.Trim(); }

    public string? SceneID { get => _sceneID; init => _sceneID = value?.Trim(); }

    public string? Name { get => _name; init => _name = value?.Trim(); }

    public SerializableKeyValuePair[] EngineEvents { get; init; } = [];

    /// <summary>The free seats are taken by listeners.</summary>
    public bool Audience { get; init; }
}
