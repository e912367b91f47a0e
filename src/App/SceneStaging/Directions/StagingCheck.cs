/*
 * Checks one staging object against the names of its unit and against the room it plays in. People
 * and props come first, as they need no room; seats and the opening view follow only if the room's
 * file is found. The seats are then run through SeatingPlan to see whether everybody gets a place.
 */
using Mirevo.Core.Content;
using Mirevo.SceneStaging.Environments;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Directions;

/// <summary>Whether everybody of a staging has come to the unit, and finds the place that they are sent to.</summary>
internal sealed class StagingCheck(ContentReport report, string file, UnitNames names)
{
    private static readonly StringComparer _ignoringCase = StringComparer.OrdinalIgnoreCase;

    public void Run(JObject staging)
    {
        var people = Texts(staging["characters"]);
        // Only what stands before the first "=" is the character's name.
        foreach (var (entry, name) in people)
            Check(entry, "character", name.Split('=')[0], names.People, _ignoringCase);
        foreach (var prop in staging["props"] ?? new JArray())
        {
            if ((string?)prop["prefab"] is { Length: > 0 } thing && names.FindModel(thing) is null)
                report.Add(file, prop, $"there is no file \"{thing}\"");
            Check(prop, "place", (string?)prop["location"] ?? "", names.Places, StringComparer.Ordinal);
        }
        // A missing room is reported by NamesCheck, which sees the same "scene" string; without
        // its file there are no seats or places to compare.
        if (names.FindModel((string?)staging["scene"] ?? "") is not { } room)
            return;
        CheckSeats(staging, people.Count, room.SeatsIn((string?)staging["environmentInfo"]?["areaID"]));
        if (staging["startCameraInstruction"]?["cameraDirectionID"] is { } view)
            CheckView(view, room);
    }

    /// <summary>Each room has places of its own to look from.</summary>
    private void CheckView(JToken view, RoomFile room)
    {
        // A view is usable here if it is tied to no place, or if its place belongs to the room or
        // is added by the unit.
        string[] here = [.. names.Views.Where(one => one.Value is not { } place || room.Places.Contains(place) || names.OwnViewpoints.Contains(place)).Select(static one => one.Key)];
        // A view that the unit doesn't know at all is left to NamesCheck, so that it is reported
        // once.
        if (names.Views.ContainsKey($"{view}") && !here.Contains($"{view}"))
            report.Add(file, view, $"this room has no view \"{view}\"; {Spelling.Suggest($"{view}", here)}");
    }

    private void CheckSeats(JObject staging, int people, IReadOnlyDictionary<string, RoomFile.Seat> seats)
    {
        // The learner's wish must stay last: the code below reads it as wishes[^1] and takes the
        // Count - 1 before it for the others. If the file gives no seat for the learner, the usual
        // one is used and problems point at the staging.
        List<(JToken Entry, string Text)> wishes = [.. Texts(staging["seats"]), (staging["userSeat"] ?? staging, (string?)staging["userSeat"] ?? EnvironmentManager.USER_SEAT_NAME)];
        foreach (var (entry, name) in wishes)
            Check(entry, "seat", name.Trim(), [.. seats.Keys], _ignoringCase);
        // Unknown seats are filtered out because the loop above has reported them. The learner's
        // usual seat takes part, so somebody else on it is a clash even if the file has no
        // "userSeat".
        foreach (var twice in wishes.Where(wish => seats.ContainsKey(wish.Text.Trim())).GroupBy(static wish => wish.Text.Trim(), _ignoringCase).Where(static wish => wish.Count() > 1))
            report.Add(file, twice.Last().Entry, $"two people want to sit on \"{twice.Key}\"");
        // With three people and two listed seats, wishes has three entries: i = 0 and 1 take
        // theirs, and i = 2 has no wish. A null in the finished plan means that somebody was left
        // without a place.
        var wanted = Enumerable.Range(0, people).Select(i => seats.GetValueOrDefault(i < wishes.Count - 1 ? wishes[i].Text.Trim() : "")).ToList();
        if (SeatingPlan.Make(wanted, seats.Values, seats.GetValueOrDefault(wishes[^1].Text.Trim())).Contains(null))
            report.Add(file, staging, $"the room has too few places for the learner and {people} others");
    }

    private void Check(JToken at, string what, string name, IReadOnlyCollection<string> known, StringComparer comparer)
    {
        // An empty name means that nothing was asked for, and placeholders are only filled in
        // during play. The comparer is the caller's: people and seats match in any case, places
        // exactly.
        if (name.Length > 0 && !name.Contains("{{", StringComparison.Ordinal) && !known.Contains(name, comparer))
            report.Add(file, at, $"there is no {what} \"{name}\"; {Spelling.Suggest(name, known)}");
    }

    /// <summary>
    /// Each text keeps its token, so that a report can point at the entry. A missing list counts as
    /// empty.
    /// </summary>
    private static List<(JToken Entry, string Text)> Texts(JToken? list) => [.. (list ?? new JArray()).Select(static entry => (entry, $"{entry}"))];
}
