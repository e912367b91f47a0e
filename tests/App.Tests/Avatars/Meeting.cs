/*
 * Builds the small world that avatar tests share: managers, loaded animation sets and three seats.
 * The constructor runs frames until the sets have finished loading, so guests find their clips
 * from the start. Invite then makes an avatar from a model kept for the whole test run, and seats
 * it if asked. The meeting owns its app and disposes of it.
 */
using System.Collections.Concurrent;
using Mirevo.Avatars;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Avatars;

/// <summary>People who sit across from each other, and move although nobody sees them.</summary>
public sealed class Meeting : IDisposable
{
    // Reading a person takes a while, and all tests can share one.
    private static readonly ConcurrentDictionary<string, Lazy<Model>> _models = [];

    public Meeting()
    {
        // Without the launch graph, whose menus would hold everybody.
        var managers = new SceneObject("Managers");
        managers.Add(new EnvironmentManager { HoldingEnvironment = new SceneObject("Nowhere") });
        managers.Add<PlayerRigManager>();
        managers.Add<AvatarManager>();
        managers.Add<MVMicrophone>();
        var loading = SharedAnimations.Current.EnsureFallbackAnimationSetsLoadedAsync();
        App.RunUntil(() => loading.IsCompleted);
        Near = AddSeat("Near", new Vector3(0, 0, -0.75f), facing: 0);
        Far = AddSeat("Far", new Vector3(0, 0, 0.75f), facing: 180);
        Standing = AddSeat("Standing", new Vector3(2, 0, 0), facing: 270, stands: true);
    }

    public TestApp App { get; } = new();

    public AvatarSeat Near { get; }

    public AvatarSeat Far { get; }

    public AvatarSeat Standing { get; }

    public static Avatar Invite(string id, AvatarSeat? seat = null)
    {
        // Tests that race for the same person may make two Lazy objects, but the dictionary keeps
        // one and hands it to both, so the file is read once.
        var model = _models.GetOrAdd(id, static id => new(() => ModelFile.Load(ContentFolder.PathOf($"people/{id}.glb")))).Value;
        var guest = AvatarBody.Make(model, AvatarBank.Current.GetAvatarInfoByID(id)!, id);
        guest.Object.Get<Skeleton>().MovesUnseen = true;
        if (seat is not null)
            guest.PlaceInSeat(seat);
        return guest;
    }

    /// <summary>
    /// Throws if the guest has no player or nothing is playing.
    /// </summary>
    public static string ClipOf(Avatar guest) => guest.AnimationPlayer!.Current!.Clip.Name;

    public void Dispose() => App.Dispose();

    /// <summary>
    /// The facing is a turn about Y in degrees. Near at z -0.75 with 0 looks along +Z and Far at z
    /// 0.75 with 180 looks back, so the two face each other 1.5 apart.
    /// </summary>
    private static AvatarSeat AddSeat(string name, Vector3 place, float facing, bool stands = false)
    {
        var seat = new SceneObject(name);
        seat.Transform.Place(place, Angles.FromEuler(0, facing, 0));
        return seat.Add(new AvatarSeat { StandingSeat = stands });
    }
}
