using Mirevo.Engine;

namespace Mirevo.Sessions.Reporting;

/// <summary>Gives the reporting handlers their turn in each frame, and keeps what waits when the application may end.</summary>
public sealed class ReportingUpdater : Component
{
    protected override void Update()
    {
        if (!World.IsQuitting) // What waits is kept already.
            ReportingManager.Handler.Update();
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            World.Services.Get<MRXReporting>().Keep();
    }

    protected override void OnQuit() => World.Services.Get<MRXReporting>().KeepAll();
}
