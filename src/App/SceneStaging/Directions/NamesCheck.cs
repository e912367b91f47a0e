/*
 * Goes through the JSON files of each unit and reports names that nothing in the content answers
 * to. UnitNames first gathers what a unit can name; then each string is judged by the property it
 * stands in, and each staging object goes to StagingCheck as a whole. Two further checks compare
 * the unit's files with its card, which lists what must be loaded beforehand. Problems are only
 * added to the report, so one does not keep the rest from being checked.
 */
using Mirevo.Core.Content;
using Mirevo.People;
using Mirevo.Sessions.Units;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Directions;

/// <summary>Rooms, people, seats, movements and views are there that a unit names. What has placeholders is only known when it plays.</summary>
public sealed class NamesCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        // A missing bank gives null rather than an empty set. The checks below test Contains(...)
        // != false, so null lets names pass, while an empty set would reject them.
        var avatars = ReadIDs(report, AvatarBank.File, "avatarInfos");
        // Counts as known whether or not the file lists it; the card need not name it either, see
        // the last check below.
        avatars?.Add(AvatarBank.USER_AVATAR_TWIN_ID);
        var outfits = ReadIDs(report, OutfitBank_v05.File, "outfits");
        foreach (string unit in report.Folders(ScenarioManifest.Folder))
        {
            if (report.ReadObject($"{unit}/scenario.json").Count == 0)
                continue; // Nobody knows who and what there is.
            var names = new UnitNames(report, unit) { Avatars = avatars, Outfits = outfits };
            foreach (var (file, json) in names.Files)
            {
                // Descendants also goes inside a staging, so its strings get CheckName one by one
                // in addition to StagingCheck, which looks at how they fit together.
                foreach (var token in json.Descendants())
                {
                    if (token is JProperty { Name: "staging", Value: JObject staging })
                        new StagingCheck(report, file, names).Run(staging);
                    else if (token is JValue { Value: string { Length: > 0 } name } && !name.Contains("{{", StringComparison.Ordinal))
                        CheckName(report, file, token, name, names);
                }
            }
            CheckAudience(report, names);
            // The last argument limits this to names that exist; a missing one is already reported
            // by CheckName and would otherwise show up twice.
            CheckCard(report, names, "$.nodes[*].fields.staging.scene", "scenes", name => names.FindModel(name) is not null);
            CheckCard(report, names, "$.castGroups[*].cast[*].bankID", "castAvatars", name => name != AvatarBank.USER_AVATAR_TWIN_ID && avatars?.Contains(name) != false);
        }
    }

    /// <summary>Null if there is no such file.</summary>
    private static HashSet<string>? ReadIDs(ContentReport report, string file, string list) => File.Exists(report.PathOf(file))
        ? [.. report.ReadObject(file).SelectTokens($"$.{list}[*].id").Select(static id => $"{id}")]
        : null;

    /// <summary>It is only loaded for units whose card wants one.</summary>
    private static void CheckAudience(ContentReport report, UnitNames names)
    {
        // An empty card ends the check, since it says nothing either way. A unit with no card at
        // all goes on, and its wishes for an audience are reported.
        if (names.Files.Any(static file => Path.GetFileName(file.Key) == ScenarioManifest.CardFile && (file.Value.Count == 0 || (bool?)file.Value["usesLODAvatars"] == true)))
            return;
        foreach (var (file, json) in names.Files)
        {
            foreach (var wish in json.SelectTokens("$..staging.spawnCrowdAvatars").Where(static wish => (bool?)wish == true))
                report.Add(file, wish, $"an audience also needs \"usesLODAvatars\": true in {ScenarioManifest.CardFile}");
        }
    }

    /// <summary>The card says what has to be here before the unit begins.</summary>
    /// <param name="used">Where files name it.</param>
    /// <param name="list">Where the card does.</param>
    private static void CheckCard(ContentReport report, UnitNames names, string used, string list, Func<string, bool> isThere)
    {
        // Without a card the default pair has a null Value, so both a missing and an empty card
        // end here.
        if (names.Files.FirstOrDefault(static file => Path.GetFileName(file.Key) == ScenarioManifest.CardFile).Value is not { Count: > 0 } card)
            return;
        // A card without the list counts as listing nothing, so each existing name in use is
        // reported. Names must match exactly, including case.
        var listed = card[list]?.Select(static name => $"{name}").ToList() ?? [];
        foreach (var (file, json) in names.Files)
        {
            foreach (var name in json.SelectTokens(used).Where(name => !listed.Contains($"{name}") && isThere($"{name}")))
                report.Add(file, name, $"\"{name}\" is not among the \"{list}\" of {ScenarioManifest.CardFile}");
        }
    }

    /// <summary>The member that a name stands in, alone or in a list, tells what it is.</summary>
    private static void CheckName(ContentReport report, string file, JToken at, string name, UnitNames names)
    {
        // Ancestors run from the inside out, so in "castAvatars": ["a"] the value "a" passes its
        // array and finds "castAvatars". There is always such a property, as the root is an
        // object. Strings under other properties count as known. The third value only feeds the
        // suggestion; characters match in any case, gaze targets exactly.
        var (what, isKnown, known) = at.Ancestors().OfType<JProperty>().First().Name switch
        {
            "scene" or "scenes" => ("room", names.FindModel(name) is not null, names.Rooms()),
            "bankID" or "castAvatars" or "avatarID" => ("avatar", names.Avatars?.Contains(name) != false, names.Avatars ?? []),
            "outfitID" => ("outfit", names.Outfits?.Contains(name) != false, names.Outfits ?? []),
            "character" or "subject" or "pov" or "replayPoV" or "intendedWatcherAvatar" or "avatarToEmbody" => ("character", names.People.Contains(name), names.People),
            "lookAt" => ("character or thing to look at", names.People.Contains(name) || names.Targets.Contains(name), names.People.Concat(names.Targets)),
            "animation" => ("movement", names.HasMovement(name), names.Movements),
            "cameraDirectionID" => ("view", names.Views.ContainsKey(name), names.Views.Keys),
            _ => ("", true, Enumerable.Empty<string>()),
        };
        if (!isKnown)
            report.Add(file, at, $"there is no {what} \"{name}\"; {Spelling.Suggest(name, known)}");
    }
}
