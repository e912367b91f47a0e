using System.Runtime.CompilerServices;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Environments;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.Benchmarks;

/// <summary>The whole application, in which units are begun from the menu and left again.</summary>
internal sealed class UnitsInTurn : IDisposable
{
    private const double Megabyte = 1 << 20;

    /// <summary>Long enough for whatever loads. The application does not wait for it, as the time is its own.</summary>
    private const int MostFrames = 20_000;

    private readonly OpenMenu _menu = new(new ManualTime());

    /// <summary>What the operating system says that all of it takes.</summary>
    public static double Memory => Environment.WorkingSet / Megabyte;

    /// <summary>Plays a unit until everybody is in its first room, and a little longer. It must not ask anything before.</summary>
    public void Begin(string unit)
    {
        var choice = LaunchedApplication.Choose(unit);
        RunUntil(() => choice.IsCompleted);
        StepSequencer.Instance!.CurrentStep!.OnExit("exit"); // As the menu does after a choice.
        RunUntil(static () => EnvironmentManager.Instance?.CurrentStaging is not null);
        Run(frames: 60);
    }

    /// <summary>Goes back to the menu.</summary>
    public void Leave()
    {
        End();
        RunUntil(() => EnvironmentManager.Instance?.CurrentStaging is null && _menu.IsOpen);
        Run(frames: 60);
    }

    public void Dispose() => _menu.Dispose();

    /// <summary>A method of its own: one that goes on may keep the manager on its stack, and with it the old room.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void End()
    {
        ScenarioManager.Instance!.LeaveCurrentSession(sessionCompleted: false);
        ApplicationRestart.Run();
    }

    private void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
            _menu.RunFrame(1 / 30.0);
    }

    private void RunUntil(Func<bool> condition)
    {
        for (int i = 0; !condition(); i++)
        {
            if (i == MostFrames)
                throw new TimeoutException($"{StepSequencer.Instance?.CurrentStep} does not end.");
            _menu.RunFrame(1 / 20.0);
        }
    }
}
