namespace Mirevo.Benchmarks;

/// <summary>A frame of the meeting room as the learner sees it.</summary>
public sealed class RoomFrame : Benchmark
{
    public override string Name => "room-frame";

    public override double Measure()
    {
        using var room = new MeetingRoom();
        return Median.Of(100, room.RunFrame);
    }
}
