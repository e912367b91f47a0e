/*
 * On entry this step hands its instruction to the camera director, does not wait for the view to
 * arrive, and leaves through "exit" once the delay is over; in VR it leaves at once.
 */
using Mirevo.Engine;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>Shows the room from another place. With a headset it does nothing.</summary>
public sealed class CameraDirectionNode : StepNode
{
    public CameraInstruction CameraInstruction { get; set; } = new();

    /// <summary>Seconds until the next step.</summary>
    public float WaitForSeconds { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        if (AppSettings.Features.VR)
        {
            Log.Warning("Camera", "CameraDirectionNode is not supported in VR mode. Skipping.");
            OnExit("exit");
            return;
        }
        CameraDirector.Instance?.PlayCameraInstruction(CameraInstruction);
        Visit.Run(LeaveLater);
    }

    private async Task LeaveLater(StepVisit visit)
    {
        // Seconds become whole milliseconds, so 1.25 waits 1250; zero or less leaves without a
        // delay.
        if (WaitForSeconds > 0)
            await MVAsyncUtilities.Delay((int)MathF.Round(WaitForSeconds * 1000), visit.Token);
        visit.OnExit("exit");
    }
}
