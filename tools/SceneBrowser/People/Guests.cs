using Mirevo.Avatars;
using Mirevo.Core.Content;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Environments;

namespace Mirevo.SceneBrowser.People;

/// <summary>Brings rooms and people into a scene at once, without waiting for packs.</summary>
internal static class Guests
{
    /// <summary>With seats to sit on.</summary>
    public static SceneObject Enter(string room) =>
        ModelFile.Load(ContentFolder.PathOf($"rooms/{room}.glb")).Instantiate(equip: RoomMarks.Equip);

    /// <param name="id">Of the catalogue. The character gets the same name.</param>
    public static Avatar Seat(string id, SceneObject seat, Transform? looksAt = null)
    {
        var model = ModelFile.Load(ContentFolder.PathOf($"people/{id}.glb"));
        var guest = AvatarBody.Make(model, AvatarBank.Current.GetAvatarInfoByID(id)!, id, seat.Parent);
        guest.AnimationSet = ContentFile.Read<AvatarAnimationSet>("people/animations/people.json");
        guest.PlaceInSeat(seat.Get<AvatarSeat>());
        guest.LookAt(looksAt);
        return guest;
    }

    public static AudioClip Line(string name) => AudioFile.Load(ContentFolder.PathOf($"speech/{name}.wav"));
}
