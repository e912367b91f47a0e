namespace Mirevo.Benchmarks;

/// <summary>From the start of a program until it has shown the first frame of the meeting room.</summary>
public sealed class FirstFrame : LoneBenchmark
{
    public override string Name => "first-frame";

    protected override double MeasureAlone()
    {
        using var room = new MeetingRoom();
        room.RunFrame();
        return MillisecondsSinceStart;
    }
}
