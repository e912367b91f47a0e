/*
 * Writes a page that lists components by topic, from pairs of a heading and the folders whose
 * components belong under it. ComponentPage makes the whole text first; then it goes either to a
 * file or to the console.
 */
using Mirevo.ComponentList;

// The folders in which authors find something, under what the page calls them.
string page = new ComponentPage().Write(
[
    ("Things", ["SceneStaging.Props", "Core.Following", "Engine.Drawing", "Engine.Physics"]),
    ("When something happens", ["SceneStaging.Triggers", "Dialogs.Hooks", "Dialogs.Conversations.Addons"]),
    ("Sound", ["Engine.Audio", "Voice.Sounds", "Voice.Surroundings", "Voice.Recording"]),
    ("Rooms", ["SceneStaging.Environments", "SceneStaging.Cameras", "SceneStaging.Gaze", "SceneStaging.Mirrors", "SceneStaging.Logos"]),
    ("People", ["Avatars", "Avatars.Seats", "Avatars.Clothes", "Avatars.Faces", "Avatars.Motion.Clips", "Avatars.Hands"]),
    ("Panels", ["Menus.Behaviours", "Sessions.State", "UI.Placement", "UI.Effects", "UI.Meters", "UI.Lists"]),
    ("Parts of panels", ["Engine.UI", "Engine.UI.Widgets"]),
]);
// Exactly one argument is taken as the path; with none or several, the page is printed.
if (args is [var path])
    File.WriteAllText(path, page);
else
    Console.Write(page);
