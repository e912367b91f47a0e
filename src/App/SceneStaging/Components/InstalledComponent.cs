/*
 * Brings one list entry to life and takes it back. Installation calls TryBegin again and again;
 * each try ends in success, in waiting for something that may still come, or in a lasting fault.
 * Begin resolves names through one LiveThings, reads the fields and lets ComponentClass put the
 * component on. End undoes this while the host still exists.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Voice.Sounds;
using Mirevo.Voice.Surroundings;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneStaging.Components;

/// <summary>One entry of a list of components, and what was made of it.</summary>
internal sealed class InstalledComponent(JToken json, string pack, bool isPanel)
{
    private readonly EntryParts _parts = EntryParts.Of(json);
    /// <summary>
    /// Set last in Begin, so it also tells that the entry has begun. Once this object is gone, the
    /// entry may begin again.
    /// </summary>
    private SceneObject? _host;
    private Action? _end;
    /// <summary>
    /// Null if the entry only changed a component that was there already, so that Has does not
    /// claim it.
    /// </summary>
    private Component? _made;
    /// <summary>
    /// Kept between tries, since it holds the loads that are under way.
    /// </summary>
    private LiveThings? _things;
    private bool _isFaulty;
    private Func<bool>? _isThere;

    /// <summary>Why it has never begun; null if it has.</summary>
    public string? Problem { get; private set; }

    /// <param name="place">The room, unit or panel.</param>
    /// <returns>Whether it has begun now.</returns>
    public bool TryBegin(SceneObject place)
    {
        // While something is missing, only its own question is asked, which spares a full try each
        // frame.
        if (_isFaulty || _host.Exists() || _isThere?.Invoke() == false)
            return false;
        try
        {
            Begin(place);
            (_isThere, Problem) = (null, null);
            return true;
        }
        catch (NotThereYetException missing)
        {
            _isThere = missing.IsThere;
            if (_host is null)
                Problem = $"{_parts.Component} never began: {missing.Message}";
        }
        catch (JsonException error)
        {
            // Waiting does not mend a mistake in the file, so it is logged once and not tried
            // again.
            _isFaulty = true;
            Problem = $"{_parts.Component} is left out: {error.Message}";
            Log.Error("Components", $"{place.Name}: {Problem}");
        }
        return false;
    }

    public void End()
    {
        if (_host.Exists())
            _end?.Invoke();
    }

    public bool Has(Component component) => component == _made;

    private static bool IsListed(Component component) => component.World.Scenes.FindAll<Installation>(inactive: true).Exists(list => list.Has(component));

    private void Begin(SceneObject place)
    {
        var things = _things ??= new LiveThings(place, pack);
        var host = _parts.On.Length == 0 ? place : things.FindObject(_parts.On, onlyBelow: isPanel);
        things.Self = host;
        var serializer = things.MakeSerializer();
        var component = ComponentClass.Get(_parts.Component, serializer.ContractResolver);
        // The first fault ends the reading. NotThereYetException is no JsonException, so it passes
        // through Read to TryBegin.
        var values = component.Read(_parts.Fields, serializer, static (_, fault) => throw fault);
        var newPlace = _parts.ReadPlace(serializer);
        // Made only after fields and place are read, so a try that stops at a missing name leaves
        // no object behind. Handlers look up Self when they run and so reach the new object.
        if (_parts.New.Length > 0)
            things.Self = new SceneObject(_parts.New, host);
        newPlace?.Apply(things.Self);
        (var made, _end) = component.PutOn(things.Self, values, IsListed, out bool isNew);
        _made = isNew ? made : null;
        if (made is AudioSource source)
            PlaceSound(source);
        // Destroying the new object takes its component along, so this replaces the component's
        // own end.
        if (_parts.New.Length > 0)
            _end = things.Self.Destroy;
        _host = host;
    }

    /// <summary>Where the entry says nothing else, it comes from its object, as loud as its sound is meant.</summary>
    private void PlaceSound(AudioSource source)
    {
        if (!_parts.Fields.ContainsKey("spatialBlend"))
            source.SpatialBlend = AudioSpatialization.Enabled ? 1 : 0;
        if (!_parts.Fields.ContainsKey("group"))
            source.Group = MixerGroup.Environmental;
        // A clip without an extension names a sound: if that sound has volume 0.4, the source gets
        // 0.4. A clip with one is a file and keeps the source's volume.
        if (!_parts.Fields.ContainsKey("volume") && (string?)_parts.Fields["clip"] is { } clip && !Path.HasExtension(clip)
            && AudioController.Instance?.GetSound(clip) is { } sound)
            source.Volume = sound.Volume;
    }
}

/// <summary>Something that an entry names is missing, and may come.</summary>
internal sealed class NotThereYetException(string message, Func<bool> isThere) : Exception(message)
{
    public Func<bool> IsThere => isThere;
}
