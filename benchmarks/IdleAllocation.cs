namespace Mirevo.Benchmarks;

/// <summary>What a frame leaves to the garbage collector while nothing happens.</summary>
public sealed class IdleAllocation : Benchmark
{
    private const int Frames = 100;

    public override string Name => "idle-allocation";

    public override string Unit => "bytes";

    public override double Measure()
    {
        using var room = new MeetingRoom();
        Run(room); // Compiles, and fills what is kept.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run(room);
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)Frames;
    }

    private static void Run(MeetingRoom room)
    {
        for (int i = 0; i < Frames; i++)
            room.RunFrame();
    }
}
