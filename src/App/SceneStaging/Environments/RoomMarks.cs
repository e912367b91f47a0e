/*
 * Turns the extras of a model's node into components on the object made from it. Equip is handed
 * to Model.Instantiate for rooms and props alike, and checks each mark on its own, so one node can
 * become several things at once. IsGazeTarget and AreaOf also serve RoomFile, which reads the same
 * marks without building a scene; a change to them alters both.
 */
using System.Text.Json.Nodes;
using Mirevo.Avatars;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing.Models;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Screens;
using Mirevo.Voice.Surroundings;

namespace Mirevo.SceneStaging.Environments;

/// <summary>Makes seats, cameras, voices and places for props of what the file of a room or prop says about its nodes.</summary>
public static class RoomMarks
{
    public static void Equip(SceneObject item, ModelNode node)
    {
        if (node.Extras is not { } marks)
            return;
        // The mark's text is the kind of seat: "lying" sets BedSeat, "standing" sets StandingSeat,
        // and any other text leaves both false, which SeatingPlan hands out before the other two.
        if ((string?)marks["seat"] is { } kind)
            item.Add(SeatOf(kind, marks));
        // The mark's value is itself the field of view, so a camera needs a number here and not
        // true.
        if ((float?)marks["camera"] is { } fieldOfView)
            item.Add(new CameraLocation { FieldOfView = fieldOfView });
        if ((bool?)marks["prop"] == true)
            item.Add<PropLocation>();
        if ((bool?)marks["static"] == true)
            item.Add<StaticProp>();
        if ((bool?)marks["voice"] == true)
            AddVoice(item);
        // A surface becomes a screen only under one of the known names; [1.6, 0.9] gives it the
        // Size (1.6, 0.9). Under another name it is still a gaze target.
        if (marks["surface"] is JsonArray area && WorldSpaceDisplayScreen.Names.Contains(node.Name))
            item.Add(new WorldSpaceDisplayScreen { Size = new Vector2((float)area[0]!, (float)area[1]!), AllowDefaultSlide = node.Name == WorldSpaceDisplayScreen.TV_SCREEN_ID });
        if (IsGazeTarget(marks))
            item.Add(new MVGazeTarget { ID = node.Name });
    }

    /// <summary>People can be told to look at it.</summary>
    internal static bool IsGazeTarget(JsonNode marks) =>
        marks["surface"] is not null || marks["prop"] is not null || (bool?)marks["gaze"] == true;

    /// <summary>
    /// A missing area or id becomes empty text, never null.
    /// </summary>
    internal static SeatingArea AreaOf(JsonNode marks) => new((string?)marks["area"] ?? "", (string?)marks["id"] ?? "");

    /// <summary>Whoever has the name of the prop speaks from here.</summary>
    private static void AddVoice(SceneObject item)
    {
        item.Add<AudioSource>();
        item.Add<VRSpatializer>();
    }

    private static AvatarSeat SeatOf(string kind, JsonNode marks) => new()
    {
        StandingSeat = kind == "standing",
        BedSeat = kind == "lying",
        SeatHeight = (float?)marks["height"] ?? AvatarSeat.DefaultSeatHeight,
        LODAvatarSeat = (bool?)marks["audience"] ?? false,
        LODAvatarID = (string?)marks["pinned"],
        IsSilent = (bool?)marks["silent"] ?? false,
        AvatarAnimationOverride = (bool?)marks["dentist"] == true ? AvatarAnimationOverride.Dentist : AvatarAnimationOverride.Default,
        WheelChairHeight = (float?)marks["wheelchair"] ?? AvatarSeat.DefaultSeatHeight,
        Area = AreaOf(marks),
    };
}
