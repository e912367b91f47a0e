using Mirevo.Accessibility;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;

namespace Mirevo.App.Tests.Accessibility;

/// <summary>What the screen reader says.</summary>
internal static class ReadAloud
{
    public static string? Heard =>
        ScreenReaderManager.Instance!.Object.Get<AudioSource>() is { IsPlaying: true, Clip.Name: var text } ? text : null;

    /// <summary>A second of silence for each text, in place of the archive. All other texts stay unread.</summary>
    public static void Record(TestApp app, params string[] texts)
    {
        string folder = Path.Combine(app.Folder, "data", "ScreenReader", ScreenReaderManager.Instance!.AppBank!.FileName, "en");
        Directory.CreateDirectory(folder);
        foreach (string text in texts)
        {
            string id = ScreenReaderHelpers.FindAudioClipIDByText(text)!.Value.ID;
            AudioFile.Save(Path.Combine(folder, $"{id.Replace('/', '-')}.wav"), AudioClip.Silent(text, 8000, 1, 8000));
        }
    }
}
