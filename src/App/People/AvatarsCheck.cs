/*
 * Compares the avatars and outfits with each other and with the files in the content folder. Run
 * reads both banks, and the two FindProblems methods yield one sentence for each fault, which Run
 * adds to the report under the file it concerns. FilesOf lists what a person needs on disk, and
 * PathOf turns references into paths that can be looked up.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;

namespace Mirevo.People;

/// <summary>Everybody has a model, clothes and all pictures that menus show.</summary>
public sealed class AvatarsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        if (report.ReadObject<AvatarBank>(AvatarBank.File, StrictContracts.MakeSerializer()) is not { } people)
            return;
        // People are checked against the outfits, so without either bank the check ends here.
        if (report.ReadObject<OutfitBank_v05>(OutfitBank_v05.File, StrictContracts.MakeSerializer()) is not { } outfits)
            return;
        foreach (string problem in FindProblems(outfits))
            report.Add(OutfitBank_v05.File, 0, problem);
        foreach (string file in people.Audience.Select(static info => PathOf(info.AvatarAddressableReference)).Where(static file => !File.Exists(file)))
            report.Add(AvatarBank.File, 0, $"{file} is missing");
        foreach (var person in people.AvatarInfos)
        {
            foreach (string problem in FindProblems(person, outfits))
                report.Add(AvatarBank.File, 0, $"{person.ID}: {problem}");
        }
    }

    private static IEnumerable<string> FindProblems(OutfitBank_v05 bank)
    {
        var settings = bank.OutfitSettings;
        foreach (var outfit in bank.Outfits)
        {
            // An empty id means that the outfit needs no profile; only an id that leads nowhere is
            // a problem.
            if (outfit.HeadwearProfileID != "" && settings.GetHeadwearProfile(outfit.HeadwearProfileID) is null)
                yield return $"{outfit.ID}: there is no headwear profile \"{outfit.HeadwearProfileID}\"";
            if (outfit.ClothingFitProfileID != "" && settings.GetClothingFitProfile(outfit.ClothingFitProfileID) is null)
                yield return $"{outfit.ID}: there is no clothing fit profile \"{outfit.ClothingFitProfileID}\"";
        }
        var headwear = settings.HeadwearProfiles.SelectMany(static profile => profile.IncompatibleCulturalHeadwearIDs);
        foreach (string id in headwear.Where(static id => !CulturalHeadwear.IsConfigured(id)))
            yield return $"there is no cultural headwear \"{id}\"";
    }

    private static IEnumerable<string> FindProblems(AvatarInfo person, OutfitBank_v05 outfits)
    {
        // Length and digits come first, because parsing alone would also accept "130" or "-130".
        if (person.Index.Length != 4 || !person.Index.All(char.IsAsciiDigit))
            yield return $"the index \"{person.Index}\" has to have four digits";
        else if (!AvatarInfo.TryGetDefaultAvatarType(person.Index, out _))
            yield return $"the index \"{person.Index}\" belongs to no generation";
        // Headwear has to be known and made for the same rig: "F_Hijab" on a male rig is reported,
        // an empty id is not.
        if (!CulturalHeadwear.IsCompatibleWithRig(person.RigType, person.CulturalHeadwearID))
            yield return $"there is no cultural headwear \"{person.CulturalHeadwearID}\" for this body";
        foreach (var (_, outfitID) in person.DefaultOutfits)
        {
            // Comparing with true catches both an outfit that doesn't exist and one that doesn't
            // fit.
            if (outfits.GetByID(outfitID)?.Fits(person.RigType) != true)
                yield return $"there is no outfit \"{outfitID}\" for this body";
        }
        // A file that is needed more than once is reported once for each person.
        foreach (string file in FilesOf(person, outfits).Distinct().Where(static file => !File.Exists(file)))
            yield return $"{file} is missing";
    }

    private static IEnumerable<string> FilesOf(AvatarInfo person, OutfitBank_v05 outfits)
    {
        yield return PathOf(person.AvatarAddressableReference);
        // Pictures and clothes are required only of those whom learners can be; the others need
        // just their model.
        if (!person.CanBeUser)
            yield break;
        yield return person.CloseupImage;
        yield return person.CloseupImageSmile;
        // Goes through all outfits that fit the rig, not just the defaults, since each has a model
        // and pictures per person.
        foreach (var outfit in outfits.Outfits.Where(outfit => outfit.Fits(person.RigType)))
        {
            yield return PathOf(person.OutfitReference(outfit.ID));
            yield return person.OutfitImage(outfit.ID);
            foreach (string layer in outfits.GetPreviewImages(person, outfit))
                yield return layer;
        }
    }

    private static string PathOf(AssetReference reference) => ContentFolder.PathOf($"{reference.Pack}/{reference.Path}");
}
