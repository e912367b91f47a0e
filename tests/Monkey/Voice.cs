using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;

namespace Mirevo.Monkey;

/// <summary>A microphone before somebody who speaks, mostly to the people in the unit.</summary>
internal sealed class Voice(Clock clock) : IAudioInput
{
    /// <summary>Is said aside, is always understood, and comes in no answer.</summary>
    public const string WordAside = "chalk";

    private const string Folder = "units/other-side/speech/en";

    /// <summary>Anybody's words do. This one has much to say.</summary>
    private static readonly Lazy<AudioClip> _answer = new(static () => AudioFile.Load(
        Directory.EnumerateFiles(ContentFolder.PathOf(Folder), "*.ogg").MaxBy(static file => new FileInfo(file).Length)!));

    private static readonly Lazy<AudioClip> _aside = new(static () => AudioFile.Load(ContentFolder.PathOf($"{Folder}/deaf-1.ogg")));

    private readonly FileMicrophone _answering = new(clock, _answer.Value);
    private readonly FileMicrophone _murmuring = new(clock, _aside.Value);

    public bool IsPluggedIn { get => _answering.IsPluggedIn; set => _answering.IsPluggedIn = value; }

    /// <summary>They speak to somebody else in the room.</summary>
    public bool IsAside { get; set; }

    public IReadOnlyList<string> FindNames() => _answering.FindNames();

    public IAudioInputStream? Open(string name, int rate) => _answering.Open(name, rate) is { } stream ? new Stream(this, stream, rate) : null;

    public void Dispose() => _answering.Dispose();

    private sealed class Stream(Voice voice, IAudioInputStream answer, int rate) : IAudioInputStream
    {
        private IAudioInputStream? _murmur;

        public bool IsConnected => answer.IsConnected;

        public int Read(Span<float> target)
        {
            int count = answer.Read(target);
            _murmur = voice.IsAside ? _murmur ?? voice._murmuring.Open("", rate) : null;
            _murmur?.Read(target[..count]);
            return count;
        }

        public void Dispose() => answer.Dispose();
    }
}
