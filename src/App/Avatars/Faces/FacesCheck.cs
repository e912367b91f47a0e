/*
 * Compares the set names in two content files with the enum names that ask for them, in both
 * directions, so that gaps and leftovers are both reported.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.LipSync;
using Mirevo.People;

namespace Mirevo.Avatars.Faces;

/// <summary>Faces have something for each mood, and mouths for each sound.</summary>
public sealed class FacesCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        // NoChange needs no set; since it is taken out of the names, a set called "NoChange" is
        // reported as one nothing asks for.
        Check(report, BlendShapesSetGroup.EmotionsFile, Enum.GetNames<Emotions>().Except([$"{Emotions.NoChange}"]));
        Check(report, BlendShapesSetGroup.MouthsFile, Enum.GetNames<Viseme>().Except([$"{Viseme.Silence}"]));
    }

    private static void Check(ContentReport report, string file, IEnumerable<string> names)
    {
        if (report.ReadObject<Dictionary<string, Dictionary<string, float>>>(file, StrictContracts.MakeSerializer()) is not { } sets)
            return;
        foreach (string name in names.Except(sets.Keys))
            report.Add(file, 0, $"\"{name}\" is missing");
        foreach (string name in sets.Keys.Except(names))
            report.Add(file, 0, $"nothing asks for \"{name}\"");
    }
}
