/*
 * Checks how many avatars are loaded for a given memory size, how an index maps to an avatar
 * generation, how a scene object leads to its avatar, and which avatars a learner may use. Most
 * cases start from the current bank and vary copies of its records, so the bank itself stays as it
 * was.
 */
using Mirevo.Avatars;
using Mirevo.People;

namespace Mirevo.App.Tests.People;

public sealed class AvatarBankTests : IDisposable
{
    private readonly TestApp _app = new();

    private static AvatarBank Bank => AvatarBank.Current;

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// At 8500 MB the result lies halfway, so 10 to 60 gives 35. Halves go to the even number: 10.5
    /// becomes 10 and 11.5 becomes 12.
    /// </summary>
    [Theory]
    [InlineData(10, 60, 4000, 10)]
    [InlineData(10, 60, 8500, 35)]
    [InlineData(10, 60, 64000, 60)]
    [InlineData(10, 11, 8500, 10)]
    [InlineData(11, 12, 8500, 12)]
    [InlineData(10.9, 11.9, 12000, 11)]
    public void AudiencesGrowWithTheMemory(float min, float max, long megabytes, int expected)
    {
        Assert.Equal(expected, AvatarBank.LODAvatarCountToLoad(new Vector2(min, max), megabytes));
        Assert.Equal($"Memory Size: {megabytes} MB, Avatar Count to Load: {expected}", MVLogger.GetAllLogs()[^1].Message);
    }

    /// <summary>
    /// An unknown index still has a type, as AvatarType falls back to Legacy.
    /// </summary>
    [Theory]
    [InlineData("0127", true, AvatarVersion.Legacy)]
    [InlineData("0128", false, AvatarVersion.Legacy)]
    [InlineData("0129", false, AvatarVersion.Legacy)]
    [InlineData("0130", true, AvatarVersion.V05)]
    [InlineData("ines", false, AvatarVersion.Legacy)]
    public void TheIndexTellsTheGeneration(string index, bool isKnown, AvatarVersion type)
    {
        Assert.Equal(isKnown, AvatarInfo.TryGetDefaultAvatarType(index, out _));
        Assert.Equal(type, (Bank.FindAvatarInfoByID("ines")! with { Index = index }).AvatarType);
    }

    [Fact]
    public void SomebodyIsKnownByTheirAvatarOrElseByName()
    {
        var body = new SceneObject("Tomas");
        var hand = new SceneObject("Hand", body);
        Assert.Equal("tomas", Bank.FindAvatarInfoForAvatarObject(body)?.ID);
        // A name counts for the object itself only, while an Avatar is also found from a child,
        // even in an inactive body.
        Assert.Null(Bank.FindAvatarInfoForAvatarObject(hand));

        body.Add(new Avatar(Bank.FindAvatarInfoByID("hana")!));
        body.ActiveSelf = false;
        Assert.All([body, hand], item => Assert.Equal("hana", Bank.FindAvatarInfoForAvatarObject(item)?.ID));
        Assert.Equal("business_blouse", Bank.ResolveDefaultOutfitIDForAvatarObject(hand, "Business"));
    }

    /// <summary>
    /// A withdrawn avatar remains available to whoever has it but is missing from the list offered
    /// to users. IDs are compared with their case.
    /// </summary>
    [Theory]
    [InlineData("ines", true)]
    [InlineData("INES", false)]
    [InlineData("old", false)]
    [InlineData("extra", false)]
    [InlineData("withdrawn", true)]
    [InlineData(null, false)]
    public void LearnersKeepWhomTheyCanStillBe(string? id, bool expected)
    {
        var ines = Bank.FindAvatarInfoByID("ines")!;
        var bank = Bank with
        {
            AvatarInfos =
            [
                ines,
                ines with { ID = "old", Index = "0012" },
                ines with { ID = "extra", CanBeUser = false },
                ines with { ID = "withdrawn", PartOfBuild = false },
            ],
        };
        Assert.Equal(expected, bank.IsAvatarAvailable(id));
        Assert.Equal(["ines"], bank.GetUserAvatars().Select(static info => info.ID));
    }
}
