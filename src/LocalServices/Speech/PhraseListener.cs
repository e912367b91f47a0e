using System.Runtime.InteropServices;

namespace Mirevo.LocalServices.Speech;

/// <summary>Finds the phrases in what a microphone hears: half a second of silence ends one.</summary>
internal sealed class PhraseListener(IRecogniser recogniser)
{
    public const int Rate = 16000;

    /// <summary>Samples that are voice or silence as one.</summary>
    private const int Window = Rate / 50;

    /// <summary>Samples that are understood as one.</summary>
    private const int Portion = Rate / 10;

    private const int EndingSilence = Rate / 2;
    private const int LongestPhrase = 25 * Rate;

    /// <summary>Words begin softer than they are, so a phrase begins before its first voice.</summary>
    private const int Lead = Rate * 3 / 10;

    /// <summary>Shorter noises are no voice.</summary>
    private const int ShortestVoice = 3 * Window;

    private readonly VoiceDetector _detector = new();
    private readonly List<short> _incomplete = [];
    private readonly List<short> _next = [];
    private long _position;
    private long _start;
    private int _voice;
    private int _silence;
    private string _text = "";

    /// <summary>A phrase goes on: with its start in seconds, and what was understood so far.</summary>
    public event Func<double, string, Task>? Understood;

    /// <summary>A phrase has ended: with its start and its end in seconds.</summary>
    public event Func<double, double, HeardPhrase, Task>? Ended;

    /// <summary>What will probably be said.</summary>
    public IReadOnlyList<string> Hints { get; set; } = [];

    public bool IsInPhrase { get; private set; }

    public async Task Hear(short[] samples)
    {
        _incomplete.AddRange(samples);
        int done = 0;
        for (; _incomplete.Count - done >= Window; done += Window)
        {
            Add(CollectionsMarshal.AsSpan(_incomplete).Slice(done, Window));
            if (IsInPhrase && _next.Count >= Portion)
                await Understand();
            if (IsInPhrase && (_silence >= EndingSilence || _position - _start >= LongestPhrase))
                await End();
        }
        _incomplete.RemoveRange(0, done);
    }

    /// <summary>Nothing more comes that belongs to the phrase.</summary>
    public async Task End()
    {
        if (!IsInPhrase)
            return;
        await Understand();
        var phrase = await recogniser.Finish(Hints);
        IsInPhrase = false;
        _text = "";
        _voice = 0;
        await Ended!(Seconds(_start), Seconds(_position), phrase);
    }

    /// <summary>Another recording begins, and with it the time.</summary>
    public void Restart()
    {
        _incomplete.Clear();
        _next.Clear();
        _position = 0;
    }

    private static double Seconds(long samples) => samples / (double)Rate;

    private void Add(ReadOnlySpan<short> window)
    {
        _next.AddRange(window);
        _position += Window;
        bool isVoice = _detector.Hears(window);
        _voice = isVoice ? _voice + Window : 0;
        _silence = isVoice ? 0 : _silence + Window;
        if (IsInPhrase)
            return;
        _next.RemoveRange(0, Math.Max(0, _next.Count - Lead));
        _start = _position - _next.Count;
        IsInPhrase = _voice >= ShortestVoice;
    }

    private async Task Understand()
    {
        string text = await recogniser.Hear(_next.ToArray());
        _next.Clear();
        if (text.Length == 0 || text == _text)
            return;
        _text = text;
        await Understood!(Seconds(_start), text);
    }
}
