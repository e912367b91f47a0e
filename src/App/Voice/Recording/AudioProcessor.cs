using System.Buffers.Binary;
using Mirevo.Engine;
using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Recording;

/// <summary>Turns samples into what speech services want, and cuts recordings.</summary>
public static class AudioProcessor
{
    /// <summary>By straight lines between the samples; the array itself if the rates are equal.</summary>
    public static float[] Resample(float[] input, int inputSampleRate, int outputSampleRate)
    {
        ArgumentNullException.ThrowIfNull(input);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(inputSampleRate);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(outputSampleRate);
        if (inputSampleRate == outputSampleRate)
            return input;
        float ratio = inputSampleRate / (float)outputSampleRate;
        float[] output = new float[(int)(input.Length / ratio)];
        for (int i = 0; i < output.Length; i++)
        {
            float place = ratio * i;
            int before = Math.Min((int)place, input.Length - 1);
            int after = Math.Min(before + 1, input.Length - 1);
            output[i] = float.Lerp(input[before], input[after], place - before);
        }
        return output;
    }

    /// <summary>Two bytes a sample, the low one first.</summary>
    public static byte[] ConvertToInt16Bytes(ReadOnlySpan<float> samples)
    {
        byte[] bytes = new byte[samples.Length * 2];
        for (int i = 0; i < samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(bytes.AsSpan(i * 2), (short)(Math.Clamp(samples[i], -1, 1) * 32767));
        return bytes;
    }

    /// <summary>A shorter copy; the clip itself if nothing, or everything, is to go.</summary>
    /// <param name="trimDuration">Seconds.</param>
    public static AudioClip TrimEnd(AudioClip clip, float trimDuration)
    {
        ArgumentNullException.ThrowIfNull(clip);
        if (trimDuration <= 0)
            return clip;
        if (trimDuration >= clip.Seconds)
        {
            Log.Warning("AudioProcessor", $"Cannot trim {trimDuration}s from {clip.Seconds}s clip - would remove all audio");
            return clip;
        }
        float[] kept = new float[(int)MathF.Round((clip.Seconds - trimDuration) * clip.Rate) * clip.Channels];
        clip.Read(kept);
        return new AudioClip($"{clip.Name}_trimmed", kept, clip.Channels, clip.Rate);
    }
}
