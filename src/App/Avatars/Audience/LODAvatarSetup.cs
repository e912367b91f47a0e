/*
 * Builds the audience of a room and keeps track of who was placed. AddTo creates the object that
 * holds this component, the group actions and the sounds. FillSeats seats only people whose models
 * are already loaded, so EnsurePinnedAvatarsLoadedAsync has to finish before it if fixed seats are
 * to get their own person. Seat enters each newcomer in the lists that the getters, FollowLearner
 * and UnloadAllAvatars work from. While the component lives, it listens for the learner entering
 * or leaving a body and turns the gaze of those who watch the learner.
 */
using Mirevo.Core.Errors;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing.Models;
using Mirevo.People;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Units;
using Mirevo.Voice.Sounds;
using Mirevo.Voice.Synthesis;

namespace Mirevo.Avatars.Audience;

/// <summary>Fills the free seats of a room with an audience, and knows who is there.</summary>
public sealed class LODAvatarSetup : Component
{
    private const string User = "user";

    /// <summary>
    /// GetAllLoadedAvatars hands out this very list, so a holder of that reference sees later
    /// arrivals and removals. Clear it, never swap it.
    /// </summary>
    private readonly List<LODAvatar> _loadedAvatars = [];
    /// <summary>
    /// A subset of the loaded ones: those whose seat is not restricted.
    /// </summary>
    private readonly List<LODAvatar> _actionAvailableAvatars = [];
    /// <summary>
    /// Those told to look at the learner, whose target must be set anew when the learner changes
    /// between body and outside view.
    /// </summary>
    private readonly List<LODAvatar> _userLookAtAvatars = [];

    /// <summary>All that are meant for an audience.</summary>
    public IReadOnlyList<AvatarSeat> Seats { get; init; } = [];

    /// <summary>Whoever sits here is never picked to speak.</summary>
    public IReadOnlyList<AvatarSeat> RestrictedSeats { get; init; } = [];

    private static AvatarManager? People => AvatarManager.Instance;

    private static AddressablesManager Packs => AddressablesManager.Current;

    /// <summary>Gives a room with seats for an audience what brings and directs one.</summary>
    public static void AddTo(SceneObject room)
    {
        var seats = room.FindAllInChildren<AvatarSeat>().FindAll(static seat => seat.LODAvatarSeat);
        if (seats.Count == 0)
            return;
        var audience = new SceneObject("Audience", room);
        var setup = audience.Add(new LODAvatarSetup { Seats = seats, RestrictedSeats = seats.FindAll(static seat => seat.IsSilent) });
        audience.Add<LODAvatarActions>();
        // The list is still empty here and fills up later. Without a sound of that name there is
        // no Chatter either.
        AddSound(audience, "Murmur", fade: 1.5f)?.Add(new Chatter(setup.GetAllLoadedAvatars()));
        AddSound(audience, "Applause", fade: 0.2f);
    }

    /// <summary>Everybody who was placed.</summary>
    public IReadOnlyList<LODAvatar> GetAllLoadedAvatars() => _loadedAvatars;

    /// <summary>Those who can be picked to speak.</summary>
    public IReadOnlyList<LODAvatar> GetActionAvailableAvatars() => _actionAvailableAvatars;

    public LODAvatarActions? GetAvatarActionComponent()
    {
        var actions = Object.Find<LODAvatarActions>();
        if (actions is null)
            MVLogger.Error("Avatars", "LODAvatarActions not found on LODAvatarSetup");
        return actions;
    }

    /// <summary>Seats the people who are loaded, in one random order that repeats.</summary>
    public void FillSeats(LODAvatarSystemSetupData fillData)
    {
        if (!IsBankValid())
            return;
        // Only people whose model is loaded by now can be drawn; nothing is loaded here.
        var candidates = AvatarBank.Current.GetAudienceFor(People?.UserAvatar?.AvatarBankID).FindAll(static info => Packs.FindLODAvatar(info.ID) is not null);
        candidates.Shuffle();
        var free = Order(Seats.Where(seat => !seat.Occupied && !fillData.FreeSeats.Contains(seat.Object.Name)).ToList(), fillData);
        // -1 means no limit. Otherwise the smaller number wins: a maximum of 20 with 12 free seats
        // gives 12.
        int count = fillData.MaxNumberOfAvatars == -1 ? free.Count : Math.Min(fillData.MaxNumberOfAvatars, free.Count);
        // Having no candidates must end here, as the remainder below would divide by zero.
        if (candidates.Count == 0 || count == 0)
        {
            MVLogger.Log($"loadedAvatarCount: {candidates.Count} avatarCount: {count} seatsToFill.Count: {free.Count}");
            Fail("LOD Avatar Settings Validation Failed");
            return;
        }
        int next = 0;
        for (int i = 0; i < count; i++)
        {
            // A pinned person does not use up a turn. With three candidates and five unpinned
            // seats the order is 0, 1, 2, 0, 1, so people repeat only after everyone has had a
            // turn.
            var info = FindPinned(free[i]) ?? candidates[next++ % candidates.Count];
            try
            {
                // The model cannot be null: candidates were filtered for it, and FindPinned checks
                // it too.
                Seat(info, Packs.FindLODAvatar(info.ID)!, free[i], fillData.LookAtTarget);
            }
            catch (InvalidOperationException error)
            {
                Fail(error.Message); // A model without a face, for one. The others come all the same.
            }
        }
        // It counts whom it finds, so everybody has to be here.
        Object.Find<AudienceReactionsManager>()?.Destroy();
        // Each filling replaces the manager of the one before, so the object does not gather
        // several.
        Object.Add(new AudienceReactionsManager(_loadedAvatars));
    }

    /// <summary>Loads those who always have the same seat.</summary>
    public async Task EnsurePinnedAvatarsLoadedAsync()
    {
        if (!IsBankValid())
            return;
        // Drops seats without an ID and loads an ID shared by several seats once.
        foreach (string id in Seats.Select(static seat => seat.LODAvatarID).OfType<string>().Distinct().ToList())
        {
            // A failed load is only logged and the rest go on; FindPinned later lets a random
            // person take that seat.
            if (Packs.FindLODAvatar(id) is null && await Packs.LoadLODAvatarAsync(id) is { Passed: false } status)
                MVLogger.Log($"[LODAvatarSetup] Failed to load pinned LOD avatar '{id}': {status.Message}", LogClassification.Error);
        }
    }

    /// <summary>Their seats are free at once, but for those in which somebody else sits by now.</summary>
    public void UnloadAllAvatars()
    {
        // Some may have been destroyed elsewhere while still listed.
        foreach (var avatar in _loadedAvatars.Where(static one => one.Exists()))
        {
            // OnDestroy of the avatar leaves the seat as well, but freeing it here does not depend
            // on when that runs.
            avatar.LeaveSeat();
            avatar.Object.Destroy();
        }
        _loadedAvatars.Clear();
        _actionAvailableAvatars.Clear();
        _userLookAtAvatars.Clear();
    }

    /// <summary>The learner's eyes, or those of their body while they watch it from outside.</summary>
    public static Transform? GetUserLookAtTransform() => GetUserLookAtTransform(People?.UserAvatar is not { EmbodiedByUser: false });

    public void SetupRandomAvatarVoice(LODAvatar avatar)
    {
        // If no voice matches the gender, the avatar keeps the VoiceID it had.
        var voices = TTSService.Voices.Where(voice => voice.Gender == avatar.Gender).ToList();
        if (voices.Count > 0)
            avatar.VoiceID = voices[Random.Shared.Next(voices.Count)].VoiceKey;
    }

    protected override void OnCreate()
    {
        People?.CurrentLODAvatarSetup = this;
        AvatarManager.OnEmbodimentChange += FollowLearner;
    }

    protected override void OnDestroy()
    {
        // The event is static and would go on calling this component after its end.
        AvatarManager.OnEmbodimentChange -= FollowLearner;
        // Another room's setup may have registered itself meanwhile, and its entry must stay.
        if (People?.CurrentLODAvatarSetup == this)
            People.CurrentLODAvatarSetup = null;
        UnloadAllAvatars();
    }

    /// <summary>Scripts play and stop it by its name.</summary>
    private static SceneObject? AddSound(SceneObject audience, string name, float fade)
    {
        // Sounds are looked up in lower case, while the object keeps the name as given.
        if (AudioController.Instance?.GetSound(name.ToLowerInvariant()) is not { } sound)
            return null;
        var item = new SceneObject(name, audience);
        var source = item.Add<AudioSource>();
        (source.Clip, source.Volume, source.Loop, source.Group) = (sound.Clip, sound.Volume, sound.Loop, Mixer.GetAudioMixerGroup(sound.MixerGroup));
        item.Add(new TargetableAudioObject { FadeInOutTime = fade });
        return item;
    }

    /// <summary>
    /// Inside a body the rig's eyes count, outside it the gaze target of the learner's avatar.
    /// Either may be missing; the null then lets heads follow their clips.
    /// </summary>
    private static Transform? GetUserLookAtTransform(bool embodied) =>
        embodied ? PlayerRigManager.Instance?.ActiveRig?.EyeTransform : People?.UserAvatar?.GazeTarget?.Transform;

    /// <summary>
    /// Not a mere test: an empty bank is also reported as an error, so callers just return.
    /// </summary>
    private static bool IsBankValid()
    {
        if (AvatarBank.Current.Audience.Count > 0)
            return true;
        Fail("LOD Avatar Bank Validation Failed");
        return false;
    }

    private static void Fail(string detail) => ErrorHandlingManager.Instance?.HandleError(ErrorConsts.LOD_AVATARS_FAILED, detail);

    /// <summary>
    /// Falls back to a random order when the avatar to sit near is not found. The shuffle changes
    /// the list passed in, so callers must hand over a copy and not Seats itself.
    /// </summary>
    private static List<AvatarSeat> Order(List<AvatarSeat> seats, LODAvatarSystemSetupData fillData)
    {
        if (fillData.FillType == LODAvatarSystemSetupData.FillTypes.NearestFirst
            && People?.GetAvatar(fillData.NearestObjectToBeSeatTo) is { } nearest)
            return [.. seats.OrderBy(seat => Vector3.Distance(seat.Transform.Position, nearest.Transform.Position))];
        seats.Shuffle();
        return seats;
    }

    /// <summary>
    /// Null means that the seat goes to the next random candidate. That is normal for a seat
    /// without an ID, and logged when its person is unknown or not loaded.
    /// </summary>
    private static LODAvatarInfo? FindPinned(AvatarSeat seat)
    {
        if (seat.LODAvatarID is not { } id)
            return null;
        if (AvatarBank.Current.FindLODAvatarInfoByID(id) is { } info && Packs.FindLODAvatar(info.ID) is not null)
            return info;
        MVLogger.Log(
            $"[LODAvatarSetup] LOD avatar '{id}' for seat '{seat.Object.Name}' not found/loaded — falling back to random.", LogClassification.Error);
        return null;
    }

    /// <summary>
    /// The body is made before any list is touched, so if that throws, nobody half made is listed
    /// and the seat is not yet taken.
    /// </summary>
    private void Seat(LODAvatarInfo info, Model model, AvatarSeat seat, string lookAtTarget)
    {
        var avatar = AvatarBody.MakeListener(model, info.Gender, $"{info.ID}_{seat.Object.Name}", seat.Object);
        // Prefers the full avatar with the same ID for close views, and otherwise takes the
        // reference that the audience entry brings.
        avatar.CloseUp = AvatarBank.Current.FindAvatarInfoByID(info.ID)?.AvatarAddressableReference ?? info.CloseUpReference;
        if (!RestrictedSeats.Contains(seat))
            _actionAvailableAvatars.Add(avatar);
        _loadedAvatars.Add(avatar);
        avatar.PlaceInSeat(seat);
        if (lookAtTarget.Equals(User, StringComparison.OrdinalIgnoreCase))
        {
            _userLookAtAvatars.Add(avatar);
            avatar.SetLookAt(GetUserLookAtTransform());
        }
        else if (lookAtTarget.Length > 0)
        {
            // Unlike the word for the learner, an ID must match exactly. An unknown one gives
            // null, hence no gaze target; an empty string skips this branch.
            avatar.SetLookAt(MVGazeTarget.GazeTargets.FirstOrDefault(target => target.ID == lookAtTarget)?.Transform);
        }
    }

    private void FollowLearner(Avatar? body, bool embodied)
    {
        // The event is raised for any avatar's body, and only the learner's own matters here.
        if (People?.IsUserAvatar(body) != true)
            return;
        // Uses the state that the event carries instead of reading it from the avatar.
        foreach (var avatar in _userLookAtAvatars.Where(static one => one.Exists()))
            avatar.SetLookAt(GetUserLookAtTransform(embodied));
    }
}
