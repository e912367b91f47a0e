/*
 * Puts a player rig into a VR scene, shows a caption for a speaker three metres ahead and some way
 * to the side, and compares the direction in which the caption ends up with the speaker's or with
 * straight ahead.
 */
using Mirevo.Dialogs.Captions;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.App.Tests.Dialogs;

/// <summary>Captions with a headset.</summary>
public sealed class CaptionsInRoomTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    /// <param name="aside">Metres from the middle of the view to whoever speaks, three metres away.</param>
    [Theory]
    [InlineData("Yes.", 3.6f, true)]
    [InlineData("In the snow, nobody asks why. They ask when.", 0.5f, true)]
    [InlineData("In the snow, nobody asks why. They ask when.", 3.6f, false)]
    [InlineData("In the snow, nobody asks why. They ask when.", -3.6f, false)]
    public void CaptionsStandBesideTheSpeakerWhereAllOfThemIsSeen(string text, float aside, bool isBeside)
    {
        AppSettings.Features.VR = true;
        var rig = new SceneObject("Managers").Add(new PlayerRigManager { AutoRecenter = false, AllowBounds = false }).ActiveRig;
        rig.Transform.Position = new Vector3(0, 1.2f, 0);
        var captions = new SceneObject(CaptionsTarget.DEFAULT_CAPTIONS_ID).Add<CaptionsTarget>();
        _app.RunFrame();
        var speaker = new Vector3(aside, 0, 3);
        captions.DisplayCaptions(text, speaker, isGeneric: false, "Anna");
        _app.Run(2);
        var eyes = rig.EyeTransform.Position;
        // Yaw from the eyes to the caption, 0 being straight ahead along Z. At 0.5 aside the long
        // text must stand at about 0.165 radians. At 3.6 the speaker is at about 0.876, where
        // "Yes." still goes but the long text must fall back to 0.
        float turned = MathF.Atan2(captions.Transform.Position.X - eyes.X, captions.Transform.Position.Z - eyes.Z);
        Assert.Equal(isBeside ? MathF.Atan2(aside, 3) : 0, turned, 0.01f);
    }
}
