/*
 * Sets up the meeting room with a camera on the user's seat, David opposite, input, sound, system
 * popups and a stage for dialogs. BuildParts is sealed, so derived scenes add their own things in
 * AddControls, which runs last and can already use David and Stage.
 */
using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.SceneBrowser.People;
using Mirevo.UI;
using Mirevo.Voice.Sounds;

namespace Mirevo.SceneBrowser.Practice;

/// <summary>What learners use while they practise, with David across the table.</summary>
public abstract class PracticeScene : ApplicationScene
{
    private protected Avatar David { get; private set; } = null!;

    private protected DialogStage Stage { get; private set; } = null!;

    protected sealed override void BuildParts(World world)
    {
        var room = Guests.Enter("meeting_room");
        // The tag makes this the camera that Camera.Main finds.
        var eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Add<Camera>().FieldOfView = 40;
        (eyes.Transform.LocalPosition, eyes.Transform.LocalEulerAngles) = (new Vector3(0, 1.3f, -0.2f), new Vector3(9, 0, 0));
        // Takes the transform of the eyes, so the camera has to be made and placed before.
        David = Guests.Seat("david", room.GetChild("Seat2"), eyes.Transform);
        var managers = new SceneObject("Managers");
        managers.Add<NoVR_Input>();
        managers.Add(new AudioController { GeneralAudioBank = AudioBank.Load("sounds/bank.json") });
        new SceneObject("System popups").Add<SystemUIManager>();
        Stage = DialogStage.AddTo(new SceneObject("Screen"), 0);
        AddControls(managers);
    }

    private protected abstract void AddControls(SceneObject managers);
}
