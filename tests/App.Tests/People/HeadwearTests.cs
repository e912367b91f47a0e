/*
 * Checks which image layers make up the preview of a person in an outfit, and which cultural
 * headwear fits which rig. The bank is built in memory with one hat profile and two outfits, and
 * the layers are compared by file name and in order.
 */
using Mirevo.People;

namespace Mirevo.App.Tests.People;

public sealed class HeadwearTests
{
    /// <summary>
    /// The profile is "Cap" and the outfit asks for "cap", so the nurse gets her hat only if case
    /// is ignored.
    /// </summary>
    private static readonly OutfitBank_v05 _bank = new()
    {
        OutfitSettings = new()
        {
            HeadwearProfiles = [new() { ID = "Cap", IncompatibleCulturalHeadwearIDs = ["F_Hijab"] }],
        },
        Outfits = [new() { ID = "shirt" }, new() { ID = "nurse", HeadwearProfileID = "cap" }],
    };

    /// <summary>
    /// An incompatible headwear drops the hat layer. A compatible one keeps it, yet body and head
    /// still come without their hat variants. An unknown outfit leaves the bare person.
    /// </summary>
    [Theory]
    [InlineData("shirt", "", "body head shirt_worn")]
    [InlineData("nurse", "", "body_hat head_hat nurse_worn nurse_hat")]
    [InlineData("nurse", " f_hijab ", "body head nurse_worn")]
    [InlineData("nurse", "F_HeadScarf", "body head nurse_worn nurse_hat")]
    [InlineData("unknown", "", "body head")]
    public void AHatIsWornWhereItGoesWithWhatIsOnTheHead(string outfit, string culturalHeadwear, string layers)
    {
        var images = _bank.GetPreviewImages(MakePerson(culturalHeadwear), _bank.GetByID(outfit));
        Assert.Equal(layers, string.Join(' ', images.Select(Path.GetFileNameWithoutExtension)));
    }

    /// <summary>
    /// Blank counts as configured and fits, since wearing nothing is a valid choice.
    /// </summary>
    [Theory]
    [InlineData(AvatarRigType.Female, " f_hijab ", true, true)]
    [InlineData(AvatarRigType.Male, "F_Hijab", true, false)]
    [InlineData(AvatarRigType.Male, "M_Turban", true, true)]
    [InlineData(AvatarRigType.Male, " ", true, true)]
    [InlineData(AvatarRigType.Male, "M_Cap", false, false)]
    public void CulturalHeadwearFitsOneKindOfBody(AvatarRigType rig, string id, bool isConfigured, bool isCompatible) =>
        Assert.Equal((isConfigured, isCompatible), (CulturalHeadwear.IsConfigured(id), CulturalHeadwear.IsCompatibleWithRig(rig, id)));

    private static AvatarInfo MakePerson(string culturalHeadwear) => new()
    {
        ID = "zoe",
        Index = "0130",
        Gender = Gender.Female,
        AgeGroup = AgeGroup.Adult,
        RigType = AvatarRigType.Female,
        AvatarRole = AvatarRole.AvatarUser,
        CulturalHeadwearID = culturalHeadwear,
    };
}
