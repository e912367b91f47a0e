/*
 * Shows the sign on the wall of a meeting room with an organisation's logo. The logo is stored in
 * the preferences before the sign is added, and the camera stands beside the user's seat with a
 * field of view of 40.
 */
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.LocalServices;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneStaging.Logos;

namespace Mirevo.SceneBrowser.SceneStaging;

public sealed class LogoScene : ApplicationScene
{
    public override string Name => "logo";

    public override string About => "The sign on the wall, with the logo of an organisation.";

    protected override void BuildParts(World world)
    {
        Preferences.SetString("logo", DemoData.LogoFor("kim"));
        var room = Guests.Enter("meeting_room");
        Sign.AddTo(room);
        var eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(-0.95f, 1.55f, 1.2f);
        eyes.Add<Camera>().FieldOfView = 40;
    }
}
