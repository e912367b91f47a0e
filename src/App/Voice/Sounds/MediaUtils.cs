/*
 * Loads clips from disk on a pool thread and duplicates clips in memory; for the failures they
 * expect, both methods log and return null, so callers must check the result.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;

namespace Mirevo.Voice.Sounds;

public static class MediaUtils
{
    /// <summary>Null for a file that cannot be read; the log says why.</summary>
    public static async Task<AudioClip?> LoadAudioClip(string filepath)
    {
        // Exceptions of other types still reach whoever awaits the task.
        try
        {
            return await Task.Run(() => AudioFile.Load(filepath));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warning("Sounds", $"Failed to load audio file {filepath}, {error.Message}");
            return null;
        }
    }

    public static AudioClip? CopyAudioClip(AudioClip? clip)
    {
        if (clip is null)
        {
            Log.Error("Sounds", "Source AudioClip is null!");
            return null;
        }
        // Length counts the samples of one channel, so 1,000 in stereo need 2,000 floats.
        float[] samples = new float[clip.Length * clip.Channels];
        clip.Read(samples);
        return new AudioClip($"{clip.Name}_copy", samples, clip.Channels, clip.Rate);
    }
}
