/*
 * Brings the props in the room in line with a staging. LoadAndPlaceProps hides the static props,
 * then reuses or makes each prop that the staging names, and last forgets those it no longer
 * names. A prop with a prefab is loaded and put at its location; one without is a static thing
 * that the room already holds. The methods share _loadedProps, which finds a prop by its object's
 * name or its owner and is emptied when the room is unloaded.
 */
using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Environments;

/// <content>The things that a staging puts into the room.</content>
public sealed partial class EnvironmentManager
{
    /// <summary>In the order in which they came, with whom they belong to; empty for nobody.</summary>
    private readonly List<(SceneObject Item, string Owner)> _loadedProps = [];

    public async Task LoadAndPlaceProps(Staging staging)
    {
        // Hidden first, so that only those the staging names are switched on again below.
        foreach (var prop in World.Scenes.FindAll<StaticProp>())
            prop.Object.ActiveSelf = false;
        foreach (var prop in staging.Props)
        {
            // A prop kept from an earlier staging is not loaded again, but still goes through the
            // placing below, so it can change its location.
            var item = FindLoadedProp(prop.Key) ?? await Make(prop);
            if (item?.Find<StaticProp>() is not null)
                item.ActiveSelf = true;
            else if (item is not null && prop.Location.Length > 0)
                Place(item, prop);
        }
        // FindAll returns a new list, so Forget can take entries out of _loadedProps during the
        // loop.
        foreach (var (item, _) in _loadedProps.FindAll(loaded => !staging.Props.Exists(prop => prop.Key == loaded.Item.Name)))
            Forget(item);
    }

    /// <summary>Null if there is none.</summary>
    public SceneObject? FindLoadedProp(string path) =>
        _loadedProps.Find(prop => prop.Item.Exists() && prop.Item.Name == path).Item;

    /// <summary>Destroys the first prop of somebody who is gone.</summary>
    public void RemovePropsBelongingTo(string owner)
    {
        if (FindPropOf(owner) is not { } item)
            return;
        _loadedProps.RemoveAll(prop => prop.Item == item);
        item.Destroy();
    }

    /// <summary>What somebody holds is seen when they are.</summary>
    public void ShowHidePropsBelongingTo(string owner, bool state) => FindPropOf(owner)?.ActiveSelf = state;

    /// <summary>
    /// Without a match Find gives the default tuple, whose Item is null.
    /// </summary>
    private SceneObject? FindPropOf(string owner) =>
        _loadedProps.Find(prop => prop.Item.Exists() && prop.Owner == owner).Item;

    /// <returns>Null if there is no such thing.</returns>
    private async Task<SceneObject?> Make(Prop prop)
    {
        var item = prop.Prefab.Length > 0 ? await Load(prop) : FindStaticProp(prop.Path);
        if (item is null)
            Log.Error("Rooms", $"The template of a prop is missing: {prop.Key}");
        else
            _loadedProps.Add((item, prop.Owner));
        return item;
    }

    private async Task<SceneObject?> Load(Prop prop)
    {
        var model = await AddressablesManager.Current.LoadModelAsync(AssetReference.Parse(prop.Prefab));
        // The room is checked after the wait, because it can be unloaded while the model loads.
        if (model is null || _room is null)
            return null;
        var item = model.Instantiate(_room.Roots[0], RoomMarks.Equip);
        item.Name = prop.Key;
        return item;
    }

    /// <summary>
    /// Has to search inactive objects too, since LoadAndPlaceProps has just switched the static
    /// props off.
    /// </summary>
    private SceneObject? FindStaticProp(string path) =>
        World.Scenes.FindAll<StaticProp>(inactive: true).Find(prop => prop.Object.Name == path)?.Object;

    private void Place(SceneObject item, Prop prop)
    {
        var places = World.Scenes.FindAll<PropLocation>();
        if (places.Find(place => place.GetPath() == prop.Location) is { } place)
            item.SetParent(place.Object, keepWorld: false);
        else
            Log.Error("Rooms", $"Could not find prop location: {prop.Location} for {prop.Path} in: "
                + string.Join(",", places.Select(static place => place.GetPath())));
    }

    private void Forget(SceneObject item)
    {
        _loadedProps.RemoveAll(prop => prop.Item == item);
        if (!item.Exists())
            return;
        // A static prop is part of the room, so it is only hidden and a later staging can find it
        // again.
        if (item.Find<StaticProp>() is not null)
            item.ActiveSelf = false;
        else
            item.Destroy();
    }
}
