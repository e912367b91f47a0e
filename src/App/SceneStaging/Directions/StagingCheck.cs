using Mirevo.Core.Content;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Directions;

/// <summary>Whether everybody of a staging has come to the unit, and finds the place that they are sent to.</summary>
internal sealed class StagingCheck(ContentReport report, string file, UnitNames names)
{
    private static readonly StringComparer _ignoringCase = StringComparer.OrdinalIgnoreCase;

    public void Run(JObject staging)
    {
        var people = Texts(staging["characters"]);
        foreach (var (entry, name) in people)
            Check(entry, "character", name.Split('=')[0], names.People, _ignoringCase);
        foreach (var prop in staging["props"] ?? new JArray())
        {
            if ((string?)prop["prefab"] is { Length: > 0 } thing && names.FindModel(thing) is null)
                report.Add(file, prop, $"there is no file \"{thing}\"");
            Check(prop, "place", (string?)prop["location"] ?? "", names.Places, StringComparer.Ordinal);
        }
        if (names.FindModel((string?)staging["scene"] ?? "") is { } room)
            CheckSeats(staging, people.Count, room.SeatsIn((string?)staging["environmentInfo"]?["areaID"]));
    }

    private void CheckSeats(JObject staging, int people, IReadOnlyList<string> seats)
    {
        var wishes = Texts(staging["seats"]).Append((staging["userSeat"] ?? staging, (string?)staging["userSeat"] ?? "UserSeat")).ToList();
        foreach (var (entry, name) in wishes)
            Check(entry, "seat", name.Trim(), seats, _ignoringCase);
        foreach (var twice in wishes.Where(static wish => wish.Item2.Length > 0).GroupBy(static wish => wish.Item2.Trim(), _ignoringCase).Where(static wish => wish.Count() > 1))
            report.Add(file, twice.Last().Item1, $"two people want to sit on \"{twice.Key}\"");
        if (people >= seats.Count)
            report.Add(file, staging, $"the room has {seats.Count} seats, which is too few for the learner and {people} others");
    }

    private void Check(JToken at, string what, string name, IReadOnlyCollection<string> known, StringComparer comparer)
    {
        if (name.Length > 0 && !name.Contains("{{", StringComparison.Ordinal) && !known.Contains(name, comparer))
            report.Add(file, at, $"there is no {what} \"{name}\"; {Spelling.Suggest(name, known)}");
    }

    private static List<(JToken Entry, string Text)> Texts(JToken? list) => [.. (list ?? new JArray()).Select(static entry => (entry, $"{entry}"))];
}
