using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.Dialogs;

namespace Mirevo.Benchmarks;

/// <summary>A frame while one of three people speaks a script, with captions. See people-frame for what people cost.</summary>
public sealed class DialogueFrame : Benchmark
{
    public override string Name => "dialogue-frame";

    public override double Measure()
    {
        var time = new ManualTime();
        using var host = new Host(new WindowOptions { Offscreen = true }, time);
        var scene = new InterviewScene();
        scene.Build(host.World);
        while (!scene.IsReady)
            Run();
        scene.Speak();
        return Median.Of(100, Run);

        void Run()
        {
            time.Advance(1 / 60.0);
            host.RunFrame();
        }
    }
}
