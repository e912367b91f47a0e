using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Mirevo.LocalServices.Speech;

/// <summary>
/// Finds the phrases in what a microphone hears. Hearing never waits: the looks that understand a phrase go on beside it, one after
/// the other. The one at a pause is the answer if the phrase ends there.
/// </summary>
/// <param name="takeRecogniser">Asked for each phrase, so that a better one may come while somebody speaks.</param>
internal sealed class PhraseListener(IVoiceDetector detector, Func<IRecogniser> takeRecogniser) : IAsyncDisposable
{
    public const int Rate = 16000;

    /// <summary>Samples that are a voice or not as one.</summary>
    public const int Window = 512;

    /// <summary>Shorter sounds are no voice.</summary>
    private const int ShortestVoice = 5 * Window;

    /// <summary>Words begin softer than they are, so a phrase begins before its first voice.</summary>
    private const int Lead = Rate * 3 / 10;

    /// <summary>After a quarter of a second the phrase may be over, and after twice that it is.</summary>
    private const int Pause = 8 * Window;
    private const int LongestPause = 2 * Pause;

    private const int LongestPhrase = 20 * Rate;

    /// <summary>Of the time, at most one part in so many goes into looks at phrases that go on.</summary>
    private const int ShareOfLooks = 2;

    private readonly List<short> _incomplete = [];
    private readonly List<short> _phrase = [];
    private long _position;
    private int _voice;
    private int _silence;

    /// <summary>The last look at this phrase, and how much there was of it.</summary>
    private Task<HeardPhrase> _look = Task.FromResult(HeardPhrase.Nothing);
    private int _lookedAt;
    private CancellationTokenSource? _late;

    /// <summary>All that is to be understood and told. Only this uses what follows.</summary>
    private Task _told = Task.CompletedTask;
    private IRecogniser? _recogniser;
    private string _text = "";

    /// <summary>Samples that came during the last look.</summary>
    private volatile int _duration = Rate / 2;

    /// <summary>A phrase goes on: with its start in seconds, and what was understood so far. When it begins, that is nothing.</summary>
    public event Func<double, string, Task>? Understood;

    /// <summary>A phrase has ended: with its start and its end in seconds.</summary>
    public event Func<double, double, HeardPhrase, Task>? Ended;

    /// <summary>What will probably be said.</summary>
    public IReadOnlyList<string> Hints { get; set; } = [];

    public bool IsInPhrase { get; private set; }

    private double Start => Seconds(_position - _phrase.Count);

    /// <summary>The longer somebody speaks, the shorter a pause will do, so that nobody is cut in a word.</summary>
    private int EndingPause => Math.Min(LongestPause, (LongestPhrase - _phrase.Count) / 20);

    /// <returns>Fails if understanding what came before has failed.</returns>
    public Task Hear(ReadOnlySpan<short> samples)
    {
        _incomplete.AddRange(samples);
        int done = 0;
        for (; _incomplete.Count - done >= Window; done += Window)
            Add(CollectionsMarshal.AsSpan(_incomplete).Slice(done, Window));
        _incomplete.RemoveRange(0, done);
        return _told.IsFaulted ? _told : Task.CompletedTask;
    }

    /// <summary>Nothing more comes that belongs to the phrase. Afterwards, all has been told.</summary>
    public Task End()
    {
        if (IsInPhrase)
            EndPhrase();
        return _told;
    }

    /// <summary>Another recording begins, and with it the time.</summary>
    public void Restart()
    {
        _incomplete.Clear();
        _phrase.Clear();
        _position = 0;
    }

    /// <summary>Nobody listens any longer.</summary>
    public async ValueTask DisposeAsync()
    {
        _late?.Cancel();
        await _told.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        _recogniser?.Dispose();
    }

    private static double Seconds(long samples) => samples / (double)Rate;

    private void Add(ReadOnlySpan<short> window)
    {
        _phrase.AddRange(window);
        _position += Window;
        bool isVoice = detector.Hears(window);
        _voice = isVoice ? _voice + Window : 0;
        _silence = isVoice ? 0 : _silence + Window;
        if (!IsInPhrase)
        {
            _phrase.RemoveRange(0, Math.Max(0, _phrase.Count - _voice - Lead));
            IsInPhrase = _voice >= ShortestVoice;
            if (IsInPhrase)
                _told = TellBeginning(_told, Start);
        }
        else if (_silence >= EndingPause)
        {
            EndPhrase();
        }
        else if (_silence == Pause)
        {
            Look(isPause: true);
        }
        else if (isVoice && _told.IsCompleted && _phrase.Count - _lookedAt >= ShareOfLooks * _duration)
        {
            Look(isPause: false);
        }
    }

    private async Task TellBeginning(Task before, double start)
    {
        await before;
        await Understood!(start, "");
    }

    private void EndPhrase()
    {
        if (_lookedAt <= _phrase.Count - _silence) // Nobody has looked since the last voice.
            Look(isPause: true);
        _told = Tell(_look, Start, Seconds(_position));
        (_late, _lookedAt, _voice, IsInPhrase) = (null, 0, 0, false);
        _phrase.RemoveRange(0, _phrase.Count - _silence); // The next one may begin softly in it.
    }

    /// <summary>An older look at the phrase that still goes on is late.</summary>
    private void Look(bool isPause)
    {
        _late?.Cancel();
        _late = new CancellationTokenSource();
        _lookedAt = _phrase.Count;
        var (before, phrase, start, hints, late) = (_told, _phrase.ToArray(), Start, Hints, _late.Token);
        _told = _look = Task.Run(async () =>
        {
            await before;
            return await Understand(phrase, isPause, start, hints, late);
        });
    }

    private async Task<HeardPhrase> Understand(short[] phrase, bool isPause, double start, IReadOnlyList<string> hints, CancellationToken late)
    {
        if (late.IsCancellationRequested)
            return HeardPhrase.Nothing;
        _recogniser ??= takeRecogniser();
        long begun = Stopwatch.GetTimestamp();
        HeardPhrase heard;
        try
        {
            heard = await _recogniser.Look(phrase, isPause, hints, late);
        }
        catch (OperationCanceledException) when (late.IsCancellationRequested)
        {
            return HeardPhrase.Nothing;
        }
        _duration = (int)(Rate * Stopwatch.GetElapsedTime(begun).TotalSeconds);
        if (heard.Text.Length > 0 && heard.Text != _text)
            await Understood!(start, _text = heard.Text);
        return heard;
    }

    private async Task Tell(Task<HeardPhrase> look, double start, double end)
    {
        var heard = await look;
        _recogniser?.Dispose();
        (_recogniser, _text) = (null, "");
        await Ended!(start, end, heard);
    }
}
