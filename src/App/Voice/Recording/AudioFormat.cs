namespace Mirevo.Voice.Recording;

public enum AudioCodec
{
    PCM,
    Opus,
    MP3,
    AAC,
}

/// <summary>How a stream of sound is written.</summary>
/// <param name="SampleRate">Samples a second in each channel.</param>
/// <param name="BitDepth">Bits of a sample.</param>
public sealed record AudioFormat(int SampleRate, int BitDepth, int Channels, AudioCodec Codec)
{
    /// <summary>What speech recognition hears.</summary>
    public static AudioFormat AzureStandard { get; } = new(16000, 16, 1, AudioCodec.PCM);

    public static AudioFormat HighQuality { get; } = new(48000, 16, 1, AudioCodec.PCM);

    public static AudioFormat CDQuality { get; } = new(44100, 16, 2, AudioCodec.PCM);

    public int BytesPerSample => BitDepth / 8;

    public int BytesPerSecond => SampleRate * Channels * BytesPerSample;

    /// <returns>Seconds.</returns>
    public double CalculateDuration(int bytes) => bytes / (double)BytesPerSecond;

    public int CalculateBytes(double durationSeconds) => (int)(BytesPerSecond * durationSeconds);

    public override string ToString()
    {
        string channels = Channels switch { 1 => "Mono", 2 => "Stereo", _ => $"{Channels}ch" };
        return $"{SampleRate}Hz, {BitDepth}-bit, {channels}, {Codec}";
    }
}
