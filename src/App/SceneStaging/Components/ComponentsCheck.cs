/*
 * Checks authored component lists and "Call" triggers by reading them as the running program
 * would, but against names gathered from files. Run goes through rooms, graphs and units and gives
 * each a CheckedThings that resolves names. Check then walks every token of a file, sending lists
 * to CheckEntry and calls to CheckCall, with faults going to the report.
 */
using Mirevo.Core.Content;
using Mirevo.SceneStaging.Environments;
using Mirevo.Sessions.Units;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Components;

/// <summary>
/// Components that rooms, units, panels and slides put on objects are there, with their fields, and so is what they name and
/// call. Only the parts of panels are not known before they open.
/// </summary>
public sealed class ComponentsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        var sounds = report.ReadArray("sounds/bank.json").Select(static sound => $"{sound["name"]}").ToHashSet();
        // Without the file the rooms are an empty object: no room is checked, and units get no
        // names from rooms.
        var rooms = File.Exists(report.PathOf(EnvironmentBank.File)) ? report.ReadObject(EnvironmentBank.File) : [];
        foreach (var room in rooms["environmentInfos"]?.OfType<JObject>() ?? [])
        {
            // Made anew for each room, so that an object of one room does not count as known in
            // another.
            var names = new KnownNames(report);
            names.AddModel($"rooms/{room["id"]}.glb");
            names.AddFrom(room);
            Check(report, EnvironmentBank.File, room, new(report, "rooms", sounds, names));
        }
        foreach (string file in report.Files("graphs"))
            Check(report, file, report.ReadObject(file), new(report, "", sounds, null));
        foreach (string unit in report.Folders(ScenarioManifest.Folder))
            CheckUnit(report, unit, sounds, rooms);
    }

    private static void CheckUnit(ContentReport report, string unit, HashSet<string> sounds, JObject rooms)
    {
        var files = report.ReadUnit(unit);
        // A unit with neither lists nor calls is left before names are gathered, which can mean
        // reading model files.
        if (!files.Values.Any(static file => file.Descendants().Any(static token => IsList(token) || IsCall(token))))
            return;
        var names = new KnownNames(report);
        names.AddFrom(rooms);
        // Names of all files are gathered before any is checked, since one file may name what
        // another brings in.
        foreach (var file in files.Values)
            names.AddFrom(file);
        foreach (var (name, file) in files)
            Check(report, name, file, new(report, Path.GetFileName(unit), sounds, names));
    }

    private static void Check(ContentReport report, string file, JObject json, CheckedThings things)
    {
        foreach (var token in json.DescendantsAndSelf())
        {
            // A panel or slide has parts that no file names.
            bool isPanel = token.Ancestors().Any(static above => above is JObject panel && (panel.ContainsKey("template") || panel.ContainsKey("slidePrefab")));
            // Set anew for each token, as all tokens share one CheckedThings. In an object with
            // "template" and "components", the list has that object as an ancestor, so KnowsAll is
            // false for its entries.
            things.KnowsAll = !isPanel;
            if (IsList(token))
            {
                foreach (var entry in ((JProperty)token).Value)
                    CheckEntry(report, file, entry, things);
            }
            else if (IsCall(token))
            {
                report.Try(file, token, () => things.CheckCall((JObject)token));
            }
        }
    }

    private static void CheckEntry(ContentReport report, string file, JToken json, CheckedThings things)
    {
        // The parts are a copy without "on", "new", "component" and "place". A missing field is
        // reported at that copy, so the entry itself is put in its place below.
        var entry = EntryParts.Of(json);
        var serializer = things.MakeSerializer();
        // Object, place and fields are tried separately, so that a fault in one does not keep the
        // others from being checked.
        report.Try(file, json, () => things.FindObject(entry.On, typeof(SceneObject)));
        report.Try(file, json, () => entry.ReadPlace(serializer));
        report.Try(file, json, () => ComponentClass.Get(entry.Component, serializer.ContractResolver)
            .Read(entry.Fields, serializer, (at, fault) => report.Add(file, at == entry.Fields ? json : at, fault, $"{entry.Component}: ")));
    }

    private static bool IsList(JToken token) => token is JProperty { Name: "components", Value: JArray };

    private static bool IsCall(JToken token) => token is JObject trigger && (string?)trigger["triggerType"] == "Call";
}
