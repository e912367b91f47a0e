using Mirevo.Avatars;
using Mirevo.Avatars.Audience;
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

    /// <summary>Fills the free seats of a hall, the same way each time.</summary>
    /// <param name="looksAt">Where all eyes are.</param>
    public static List<LODAvatar> SeatAudience(SceneObject room, Transform looksAt)
    {
        var moves = ContentFile.Read<AvatarAnimationSet>("people/animations/audience.json");
        var people = AvatarBank.Current.Audience.Select(static info =>
            (Info: info, Model: ModelFile.Load(ContentFolder.PathOf($"people/light/{info.ID}.glb")))).ToList();
        var audience = new List<LODAvatar>();
        foreach (var seat in room.FindAllInChildren<AvatarSeat>().Where(static seat => seat is { LODAvatarSeat: true, Occupied: false }))
        {
            var (info, model) = people[(audience.Count + (audience.Count / 7 * 4)) % people.Count];
            var guest = AvatarBody.MakeListener(model, info.Gender, $"{info.ID}_{seat.Object.Name}", seat.Object);
            guest.AnimationSet = moves;
            guest.PlaceInSeat(seat);
            guest.SetLookAt(looksAt);
            audience.Add(guest);
        }
        return audience;
    }

    public static AudioClip Line(string name) => AudioFile.Load(ContentFolder.PathOf($"speech/{name}.wav"));
}
