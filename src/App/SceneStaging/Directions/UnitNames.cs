using Mirevo.Core.Content;
using Mirevo.Engine.Packs;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions.Scripts;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Directions;

/// <summary>Whom and what the files of a unit can name, in the rooms that it plays in.</summary>
internal sealed class UnitNames
{
    private readonly ContentReport _report;
    private readonly string _unit;
    private readonly Dictionary<string, RoomFile?> _models = [];

    public UnitNames(ContentReport report, string folder)
    {
        (_report, _unit) = (report, Path.GetFileName(folder));
        Files = report.ReadUnit(folder);
        People.UnionWith(Read("$.castGroups[*].cast[*].character"));
        People.UnionWith(Read("$..props[*].path")); // A telephone, for one, speaks in somebody's place.
        bool isCastByCustomisation = Read("$.nodes[*].kind").Contains(nameof(DynamicStagingNode));
        if (isCastByCustomisation)
            AddCustomisedPeople();
        foreach (string file in Read("$..scene").Concat(Read("$..prefab")).Concat(isCastByCustomisation ? Rooms() : []).Distinct())
            AddModel(file);
        OwnViewpoints.UnionWith(Read("$..cameraLocationsTemplate[*].locations[*].name"));
        Places.UnionWith(OwnViewpoints);
        Places.UnionWith(Read("$..components[*].new"));
        Places.UnionWith(People.SelectMany(static name => new[] { $"{name}/LeftHand", $"{name}/RightHand" }));
        Targets.UnionWith(Read("$..components[*].id"));
        AddViews(Files.Values.SelectMany(static file => file.SelectTokens("$..directions[*]")));
        foreach (string bank in Read("$..genericCameraDirections").Concat(Read("$.cameraDirectionBank")).Where(bank => FindFile(bank) is not null))
            AddViews(report.ReadObject(FindFile(bank)!).SelectTokens("$.directions[*]"));
        Movements.UnionWith(Files.Values.Concat(report.Files("people/animations").Select(report.ReadObject))
            .SelectMany(static file => file.SelectTokens("$.animations[*].tags")).SelectMany(static tags => $"{tags}".Split(',')));
    }

    /// <summary>By their names.</summary>
    public Dictionary<string, JObject> Files { get; }

    /// <summary>Upper and lower case count the same.</summary>
    public HashSet<string> People { get; } = new(["User"], StringComparer.OrdinalIgnoreCase);

    /// <summary>What people can look at, besides each other.</summary>
    public HashSet<string> Targets { get; } = ["user", AvatarDirection.Ahead, "VideoCamera"];

    /// <summary>Where props can be put.</summary>
    public HashSet<string> Places { get; } = [];

    /// <summary>With the place in the room that they are seen from; null for those that go with somebody.</summary>
    public Dictionary<string, string?> Views { get; } = [];

    /// <summary>Such places that the unit adds to rooms.</summary>
    public HashSet<string> OwnViewpoints { get; } = [];

    /// <summary>Tags of clips.</summary>
    public HashSet<string> Movements { get; } = [];

    /// <summary>Who can play somebody; null where units lie without people.</summary>
    public required HashSet<string>? Avatars { get; init; }

    /// <summary>What they can wear; null in the same case.</summary>
    public required HashSet<string>? Outfits { get; init; }

    public IEnumerable<string> Rooms() => Directory.Exists(_report.PathOf("rooms"))
        ? Directory.GetFiles(_report.PathOf("rooms"), "*.glb").Select(static path => $"rooms:{Path.GetFileName(path)}").Order(StringComparer.Ordinal)
        : [];

    /// <summary>Null if there is no such file.</summary>
    public RoomFile? FindModel(string reference)
    {
        if (!_models.TryGetValue(reference, out var model))
            _models[reference] = model = FindFile(reference) is { } file ? RoomFile.Read(_report.PathOf(file)) : null;
        return model;
    }

    /// <summary>As people understand it: part of a tag is enough, and they can hold still or move to a seat.</summary>
    public bool HasMovement(string request) => request.Contains("freeze", StringComparison.Ordinal)
        || Movements.Any(tag => tag.Contains(request, StringComparison.OrdinalIgnoreCase))
        || (request.Split('_') is [_, var seat, ..] && _models.Values.Any(room => room?.SeatsIn(null).ContainsKey(seat) == true));

    private string? FindFile(string reference)
    {
        var file = AssetReference.Parse(reference, _unit);
        return new[] { $"{file.Pack}/{file.Path}", $"units/{file.Pack}/{file.Path}" }.FirstOrDefault(path => File.Exists(_report.PathOf(path)));
    }

    private IEnumerable<string> Read(string path) =>
        Files.Values.SelectMany(file => file.SelectTokens(path)).OfType<JValue>().Select(static value => $"{value}").Where(static text => text.Length > 0);

    private void AddViews(IEnumerable<JToken> directions)
    {
        foreach (var direction in directions.Where(static one => one["id"] is not null))
            Views.TryAdd($"{direction["id"]}", (string?)direction["locationID"]); // The unit's own come first.
    }

    private void AddCustomisedPeople()
    {
        foreach (var customisation in _report.Files("customisations").Select(_report.ReadObject).Where(values => (string?)values["content"] == _unit))
            People.UnionWith(customisation.SelectTokens("$.avatars[*].avatarName").Select(static name => $"{name}"));
    }

    private void AddModel(string file)
    {
        if (!file.EndsWith(".glb", StringComparison.Ordinal) || FindModel(file) is not { } model)
            return;
        Targets.UnionWith(model.GazeTargets);
        Places.UnionWith(model.Places);
    }
}
