using System.Collections;
using Mirevo.Avatars.Audience;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Packs;
using Mirevo.SceneStaging.Components;
using Mirevo.SceneStaging.Logos;
using Mirevo.SceneStaging.Mirrors;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Units;
using Mirevo.Voice.Sounds;
using Mirevo.Voice.Surroundings;

namespace Mirevo.SceneStaging.Environments;

/// <summary>Owns the room that a unit plays in, with its seats and props.</summary>
public sealed partial class EnvironmentManager : Singleton<EnvironmentManager>
{
    private Scene? _room;

    /// <summary>Raised when a room, or the same one again, has become the place of action.</summary>
    public event Action? OnLocationChange;

    /// <summary>Shows until a unit brings its own room, and while that loads.</summary>
    public required SceneObject HoldingEnvironment { get; init; }

    /// <summary>The room that is loaded; invalid before the first.</summary>
    public AssetReference LoadedEnvironmentRef { get; private set; }

    /// <summary>Who is where; null before the first staging.</summary>
    public Staging? CurrentStaging { get; set; }

    /// <summary>The learner chose a checkpoint: the next staging takes place, whatever is there already.</summary>
    public bool FromCheckpoint { get; set; }

    /// <summary>
    /// Replaces the room, with the neutral one in sight meanwhile. Afterwards <see cref="LoadedEnvironmentRef"/> tells whether
    /// that went well.
    /// </summary>
    public IEnumerator LoadEnvironment(AssetReference room)
    {
        ShowHoldingEnvironment(true);
        if (!room.IsValid && !LoadedEnvironmentRef.IsValid)
        {
            Log.Error("Rooms", "No environment specified in staging, and no environment loaded!");
            yield break;
        }
        if (room.IsValid && room != LoadedEnvironmentRef)
        {
            Unload();
            var load = AddressablesManager.Current.LoadModelAsync(room);
            yield return load;
            if (load.GetAwaiter().GetResult() is not { } model)
                yield break;
            Enter(model, room);
        }
        World.Scenes.Active = _room!;
        OnLocationChange?.Invoke();
        ShowHoldingEnvironment(false);
        FindSeats();
    }

    /// <summary>Leaves the room of a unit. What stands in it goes, too.</summary>
    public void UnloadEnvironment()
    {
        Unload();
        CurrentStaging = null;
        ShowHoldingEnvironment(true);
    }

    public void ShowHoldingEnvironment(bool state)
    {
        HoldingEnvironment.ActiveSelf = state;
        foreach (var root in _room?.Roots ?? [])
            root.ActiveSelf = !state;
    }

    /// <summary>From where a room looks best; null if it has no such place.</summary>
    public Transform? GetHeroView() => World.Scenes.FindObject("Hero View Position")?.Transform;

    /// <summary>All of a kind that the room has; none in the neutral one.</summary>
    public List<T> FindInRoom<T>() where T : class =>
        [.. _room?.Roots.SelectMany(static root => root.FindAllInChildren<T>()) ?? []];

    /// <summary>The first object of this name; null in the neutral room.</summary>
    public SceneObject? FindInRoom(string name) => _room is { Roots: [var root, ..] }
        ? root.Name == name ? root : SceneNames.FindBelow(root, name)
        : null;

    private void Enter(Model model, AssetReference room)
    {
        var entry = EnvironmentBank.Current.EnvironmentInfos.Find(one => one.SceneAddressableReference == room);
        _room = World.Scenes.Load(new SceneTemplate(model.Name, _ =>
        {
            var root = model.Instantiate(equip: RoomMarks.Equip);
            root.Add(new AudioEnvironmentSettings { RoomType = entry?.RoomType ?? RoomType.Small, VoiceMinDistanceOverride = entry?.VoiceMinDistance ?? 0 });
            AddDistractions(root, entry?.Distractions ?? []);
            LODAvatarSetup.AddTo(root);
            RoomMirrors.AddTo(root);
            foreach (var screen in root.FindAllInChildren<WorldSpaceDisplayScreen>())
                screen.Place = entry?.Screens.Find(place => place.Screen == screen.GetName());
            Sign.AddTo(root);
            Installation.AddTo(root, entry?.Components ?? [], room.Pack, isPanel: false);
        }));
        LoadedEnvironmentRef = room;
    }

    /// <summary>Teachers switch them on in a customisation.</summary>
    private static void AddDistractions(SceneObject root, Dictionary<string, string> places)
    {
        var sources = new List<AudioSource>();
        foreach (var (name, place) in places)
        {
            if (AudioController.Instance?.GetSound(name) is not { } sound || root.FindChild(place) is not { } thing)
                continue;
            var source = new SceneObject(name, thing).Add<AudioSource>();
            AudioController.InitAudioSourceWithSound(source, sound);
            source.SpatialBlend = AudioSpatialization.Enabled ? 1 : 0;
            sources.Add(source);
        }
        root.Add(new AudioDistractionsManager
        {
            IsWanted = static () => CustomisationsStorage.Current.GetCurrentCustomisationValue(CustomisationsStorage.AUDIO_DISTRACTIONS_KEY, false),
            DistractionSources = sources,
        });
    }

    private void Unload()
    {
        _seats.Clear();
        _loadedProps.Clear();
        LoadedEnvironmentRef = default;
        if (_room is not null)
            World.Scenes.Unload(_room);
        _room = null;
    }
}
