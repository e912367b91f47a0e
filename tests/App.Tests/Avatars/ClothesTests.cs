/*
 * Tests changing clothes on avatars: overlapping requests, hats and hair, skirts on chairs,
 * unusable files, outfits from a customisation, and ageing by script. Invite loads a person's
 * content and places them under their own ID. Wear then applies an outfit and runs the app until
 * the asynchronous change has ended. Results are read from the outfit ID, the number of Body
 * meshes and the weights of named shapes. The test of faulty clothes first mounts a folder of
 * altered files in place of the normal people content.
 */
using System.Text;
using Mirevo.App.Tests.SceneStaging;
using Mirevo.Avatars;
using Mirevo.Avatars.Clothes;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.Sessions.Packs;

namespace Mirevo.App.Tests.Avatars;

public sealed class ClothesTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void WhoeverChangesClothesTwiceQuicklyWearsTheSecondOnes()
    {
        var ines = Invite("ines");
        var clothes = ines.Object.Get<SwapAvatarOutfitv05>();
        // Neither change is awaited before the other starts. The earlier one must not overwrite
        // the later or leave a second body behind, whichever finishes loading first.
        var first = AvatarClothingCoordinator.Dress(ines, isUserAvatar: false, "casual_hat");
        var second = clothes.ApplyOutfitAsync("business_suit");
        _stage.App.RunUntil(() => first.IsCompleted && second.IsCompleted);

        Assert.Equal("business_suit", clothes.CurrentOutfitID);
        Assert.Single(BodiesOf(ines));
    }

    /// <summary>
    /// The third value has three meanings: true is a visible hat, false is headwear that came with
    /// the outfit but is switched off, and null is an outfit without any. The hair is pressed flat,
    /// at 100, only for a visible hat.
    /// </summary>
    [Theory]
    [InlineData("ines", "casual_hat", true)]
    [InlineData("amina", "casual_hat", false)] // She wears a headscarf.
    [InlineData("ines", "casual_shirt", null)]
    public void AHatIsWornOnHairThatGivesWay(string person, string outfit, bool? hasHat)
    {
        var guest = Invite(person);
        Wear(guest, outfit);
        var hair = guest.Object.GetChild("Head").Get<SkinnedMeshRenderer>().Shapes;

        Assert.Equal(hasHat, guest.Object.FindChild("Headwear")?.ActiveSelf);
        Assert.Equal(hasHat == true ? 100 : 0, hair[hair.IndexOf("hat")]);
        // Changing to clothes without a hat has to release the hair again.
        Wear(guest, "business_suit");
        Assert.Equal(0, hair[hair.IndexOf("hat")]);
    }

    [Fact]
    public void ASkirtLiesFlatOnAChairAndHangsWhenSheStands()
    {
        var ines = Invite("ines");
        // She sits before she dresses, so a skirt that arrives later must take its shape from the
        // current seat. The seat changes below then test the same mesh while it is worn.
        ines.PlaceInSeat(Seat(stands: false));
        Wear(ines, "business_skirt");
        var skirt = BodiesOf(ines).Single().Shapes;
        Assert.Equal(100, skirt[skirt.IndexOf("sitting")]);

        ines.PlaceInSeat(Seat(stands: true));
        Assert.Equal(0, skirt[skirt.IndexOf("sitting")]);
        ines.PlaceInSeat(Seat(stands: false));
        Assert.Equal(100, skirt[skirt.IndexOf("sitting")]);
    }

    /// <summary>
    /// A missing file is noticed before anything is taken off, so the suit stays. Files that load
    /// but do not fit the skeleton, or hold no Body, end in the casual shirt instead.
    /// </summary>
    [Theory]
    [InlineData("business_skirt", "business_suit")] // Its file is missing.
    [InlineData("casual_tee", "casual_shirt")] // Cut for other bones.
    [InlineData("business_blouse", "casual_shirt")] // A file without clothes.
    public void ClothesThatCannotBeWornGiveWayToCasualOnesAndMissingOnesToThoseAlreadyOn(string wanted, string worn)
    {
        // This has to happen before Invite, so that ines and her clothes come from the altered
        // folder.
        MountBrokenWardrobe();
        var ines = Invite("ines");
        Wear(ines, "business_suit");
        var change = AvatarClothingCoordinator.Dress(ines, isUserAvatar: false, wanted);
        _stage.App.RunUntil(() => change.IsCompleted);
        _stage.App.RunFrame();

        Assert.Equal(worn, ines.Object.Get<SwapAvatarOutfitv05>().CurrentOutfitID);
        Assert.Single(BodiesOf(ines));
    }

    [Fact]
    public void ACustomisationDressesItsPeopleAndTheCastKeepsItsOwnClothes()
    {
        // Loaded beforehand so that Kofi's body is available when the session starts. Only his
        // entry names an outfit, and Grace's must not inherit it.
        var load = AddressablesManager.Current.LoadAvatarAsync("kofi");
        _stage.App.RunUntil(() => load.IsCompleted);
        _stage.Play(Stage.Meeting("Kofi", "Grace") with
        {
            CharacterInfo = [new() { AvatarName = "Kofi", AvatarID = "kofi", OutfitID = "business_suit" }, new() { AvatarName = "Grace", AvatarID = "grace" }],
        });
        Assert.Equal("business_suit", Stage.People.GetAvatar("Kofi")!.Object.Get<SwapAvatarOutfitv05>().CurrentOutfitID);
        Assert.Equal("", Stage.People.GetAvatar("Grace")!.Object.Get<SwapAvatarOutfitv05>().CurrentOutfitID);
    }

    [Fact]
    public void ScriptsShowSomebodyAtAnotherAge()
    {
        var anna = Invite("anna");
        var hair = anna.Object.GetChild("Head").Get<MeshRenderer>();
        var young = hair.Materials;
        var age = ScriptTarget.Find("anna/age")!;

        // Commands ignore case, and an unknown age changes nothing. Comparing with the saved lists
        // works only because a change assigns new materials instead of editing the list in place.
        age.SetCommand("OLD");
        Assert.NotEqual(young, hair.Materials);
        var old = hair.Materials;
        age.SetCommand("ageless");
        Assert.Equal(old, hair.Materials);
        age.SetCommand("Young");
        Assert.Equal(young, hair.Materials);
    }

    /// <summary>
    /// Every outfit brings a mesh named Body, so exactly one of them means the previous clothes are
    /// gone.
    /// </summary>
    private static List<SkinnedMeshRenderer> BodiesOf(Avatar person) =>
        person.Object.FindAllInChildren<SkinnedMeshRenderer>().FindAll(static mesh => mesh.Object.Name == "Body");

    private static AvatarSeat Seat(bool stands) => new SceneObject("Place").Add(new AvatarSeat { StandingSeat = stands });

    /// <summary>
    /// Builds a small content folder with one sound person and four outfits. The skirt is
    /// deliberately not copied, which makes it the missing file.
    /// </summary>
    private void MountBrokenWardrobe()
    {
        string people = Path.Combine(_stage.App.Folder, "people"), outfits = Path.Combine(people, "outfits/ines");
        Directory.CreateDirectory(outfits);
        File.Copy(ContentFolder.PathOf("people/ines.glb"), Path.Combine(people, "ines.glb"));
        Copy("business_suit");
        Copy("casual_shirt");
        Copy("casual_tee", "\"Hips\"", "\"Lips\"");
        Copy("business_blouse", "\"Body\"", "\"Bode\"");
        _stage.App.World.Services.Get<ContentPacks>().Mount("people", people);

        // Copies an outfit and can rename a string inside it. Both texts must be equally long,
        // because the binary file stores lengths that would no longer be right, and they must
        // differ, or the loop would find the same place forever.
        void Copy(string outfit, string from = "", string to = "")
        {
            byte[] file = File.ReadAllBytes(ContentFolder.PathOf($"people/outfits/ines/{outfit}.glb"));
            var text = Encoding.UTF8.GetBytes(from).AsSpan();
            // An empty search text would match at once without end, hence the length check. Each
            // pass continues from the place just changed: a match at 100 moves the start to 100,
            // and one found 40 further on is written at 140.
            for (int at = 0, next; from.Length > 0 && (next = file.AsSpan(at).IndexOf(text)) >= 0; at += next)
                Encoding.UTF8.GetBytes(to).CopyTo(file, at + next);
            File.WriteAllBytes(Path.Combine(outfits, $"{outfit}.glb"), file);
        }
    }

    private Avatar Invite(string id)
    {
        var load = AddressablesManager.Current.LoadAvatarAsync(id);
        _stage.App.RunUntil(() => load.IsCompleted);
        return Stage.People.LoadAvatar(id, id)!;
    }

    private void Wear(Avatar person, string outfit)
    {
        var change = person.Object.Get<SwapAvatarOutfitv05>().ApplyOutfitAsync(outfit);
        _stage.App.RunUntil(() => change.IsCompleted);
        // RunUntil also ends when the task fails, so success is checked separately.
        Assert.True(change.IsCompletedSuccessfully);
        _stage.App.RunFrame();
    }
}
