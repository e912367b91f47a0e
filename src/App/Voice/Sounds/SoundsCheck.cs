using System.Reflection;
using Mirevo.Core.Content;

namespace Mirevo.Voice.Sounds;

/// <summary>The application's bank has a clip for every sound of the interface.</summary>
public sealed class SoundsCheck : ContentCheck
{
    private const string File = "sounds/bank.json";

    public override void Run(ContentReport report)
    {
        var clips = new AudioClipConverter(report.PathOf("sounds"));
        var sounds = report.ReadList<Sound>(File, clips);
        foreach (string missing in UINames().Except(sounds.Select(static sound => sound.Name)))
            report.Add(File, 0, $"\"{missing}\" is missing");
    }

    private static IEnumerable<string> UINames() =>
        typeof(UISounds).GetFields(BindingFlags.Public | BindingFlags.Static).Select(static field => (string)field.GetRawConstantValue()!);
}
