/*
 * Feeds the left channel of a clip to whoever reads the microphone, resampled to the rate asked
 * for. Each stream notes the clock's time when it is made, and Read hands out what has fallen due
 * since then, so the amount follows the clock and not the number of calls.
 */
using Mirevo.Engine.Audio.Mixing;
using Mirevo.Engine.Timing;

namespace Mirevo.Engine.Audio.Devices;

/// <summary>
/// Hears a clip in place of a person: from its beginning each time it is opened, then silence. It keeps the time of the
/// world's clock.
/// </summary>
public sealed class FileMicrophone(Clock clock, AudioClip clip) : IAudioInput
{
    public bool IsPluggedIn { get; set; } = true;

    public IReadOnlyList<string> FindNames() => IsPluggedIn ? [clip.Name] : [];

    public IAudioInputStream? Open(string name, int rate) =>
        IsPluggedIn && (name.Length == 0 || name == clip.Name) ? new Stream(this, clock, clip, rate) : null;

    public void Dispose()
    {
    }

    private sealed class Stream(FileMicrophone owner, Clock clock, AudioClip clip, int rate) : IAudioInputStream
    {
        private readonly ClipReader _reader = new();
        private readonly double _start = clock.UnscaledTime;
        private long _count;

        public bool IsConnected => owner.IsPluggedIn;

        public int Read(Span<float> target)
        {
            // All samples due since opening, less those handed out: 0.5 s at 48000 with 20000 read
            // leaves 4000. The 1e-3 saves a sample when the time falls just short of a whole
            // number.
            long due = (long)((clock.UnscaledTime - _start) * rate + 1e-3) - _count;
            int count = (int)Math.Min(due, target.Length);
            double step = clip.Rate / (double)rate;
            for (int done = 0; done < count; done += StereoBlock.Length)
            {
                var piece = target[done..Math.Min(done + StereoBlock.Length, count)];
                _reader.Read(clip, (_count + done) * step, step, loops: false, piece.Length);
                _reader.Block.Left.AsSpan(0, piece.Length).CopyTo(piece);
            }
            // What did not fit the target stays due for the next call.
            _count += count;
            return count;
        }

        public void Dispose()
        {
        }
    }
}
