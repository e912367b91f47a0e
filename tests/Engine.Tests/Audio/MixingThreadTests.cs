using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;

namespace Mirevo.Engine.Tests.Audio;

/// <summary>The device asks for sound on a thread of its own, while the main thread starts, moves and ends sources.</summary>
public sealed class MixingThreadTests : IDisposable
{
    private readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void TheMixingThreadNeverAllocatesAndNeverPlaysHalfOfAChange()
    {
        var device = new ThreadedOutput();
        _test.World.Services.Add(new AudioSystem(_test.World, device));
        var crowd = new Crowd();
        while (device.Seconds < 20)
        {
            crowd.ChangeSome();
            _test.Frame();
        }
        device.Dispose();

        // A collection counts the unused rest of the thread's allocation block, 8 kB at most, as allocated. Anything that
        // is allocated with each of the 2,000 blocks of sound is more.
        Assert.InRange(device.Allocated, 0, 8192);
        Assert.InRange(device.LargestStep, 1e-3f, 0.03f);
    }

    private sealed class ThreadedOutput : IAudioOutput
    {
        private readonly float[] _block = new float[2 * 480];
        private Thread? _thread;
        private volatile bool _stops;
        private float _last;
        private long _blocks;

        public long Allocated { get; private set; }

        public float LargestStep { get; private set; }

        public double Seconds => Interlocked.Read(ref _blocks) / 100.0;

        public void Start(Render render)
        {
            _thread = new Thread(() => Run(render));
            _thread.Start();
        }

        public void Advance(double seconds)
        {
        }

        public void Dispose()
        {
            _stops = true;
            _thread?.Join();
        }

        private void Run(Render render)
        {
            Listen(render);
            long before = GC.GetAllocatedBytesForCurrentThread();
            while (!_stops)
                Listen(render);
            Allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        }

        private void Listen(Render render)
        {
            render(_block);
            for (int i = 0; i < _block.Length; i += 2)
            {
                LargestStep = Math.Max(LargestStep, Math.Abs(_block[i] - _last));
                _last = _block[i];
            }
            Interlocked.Increment(ref _blocks);
        }
    }
}
