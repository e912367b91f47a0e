/*
 * Checks the avatar bank against the outfit bank and the files on disk. Run reads both banks and
 * reports, under the person's ID, each problem that FindProblems yields, while FilesOf lists the
 * files a person needs.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;

namespace Mirevo.Avatars;

/// <summary>Everybody has a model, clothes and all pictures that menus show.</summary>
public sealed class AvatarsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        if (report.ReadObject<AvatarBank>(AvatarBank.File, StrictContracts.MakeSerializer()) is not { } people)
            return;
        var outfits = new OutfitBank_v05(report.ReadList<OutfitEntry>(OutfitBank_v05.File));
        foreach (var person in people.AvatarInfos)
        {
            foreach (string problem in FindProblems(person, outfits))
                report.Add(AvatarBank.File, 0, $"{person.ID}: {problem}");
        }
    }

    private static IEnumerable<string> FindProblems(AvatarInfo person, OutfitBank_v05 outfits)
    {
        // For example, "0042" passes, while "42" and "00a2" are reported.
        if (person.Index.Length != 4 || !person.Index.All(char.IsAsciiDigit))
            yield return $"the index \"{person.Index}\" has to have four digits";
        foreach (var (_, outfitID) in person.DefaultOutfits)
        {
            // Comparing with true catches both an unknown outfit, which gives null, and one that
            // does not fit the rig.
            if (outfits.GetByID(outfitID)?.Fits(person.RigType) != true)
                yield return $"there is no outfit \"{outfitID}\" for this body";
        }
        foreach (string file in FilesOf(person, outfits).Where(static file => !File.Exists(file)))
            yield return $"{file} is missing";
    }

    private static IEnumerable<string> FilesOf(AvatarInfo person, OutfitBank_v05 outfits)
    {
        yield return PathOf(person.AvatarAddressableReference);
        // Somebody the learner cannot become needs only the model; the pictures and outfit files
        // are not asked for.
        if (!person.CanBeUser)
            yield break;
        foreach (string picture in new[] { person.CloseupImage, person.CloseupImageSmile, person.UiBodyImage, person.UiHeadImage })
            yield return picture;
        // Covers each outfit that fits the rig, not just the person's default ones.
        foreach (var outfit in outfits.Outfits.Where(outfit => outfit.Fits(person.RigType)))
        {
            yield return PathOf(person.OutfitReference(outfit.ID));
            yield return person.OutfitImage(outfit.ID);
            yield return person.WornImage(outfit.ID);
        }
    }

    private static string PathOf(AssetReference reference) => ContentFolder.PathOf($"{reference.Pack}/{reference.Path}");
}
