using Mirevo.Core.Content;

namespace Mirevo.Voice.Sounds;

/// <summary>The application's bank has a clip for every sound of the interface.</summary>
public sealed class SoundsCheck : ContentCheck
{
    private const string Name = "sounds/bank.json";

    public override void Run(ContentReport report)
    {
        var sounds = report.ReadList<Sound>(Name, new AudioClipConverter(report.PathOf("sounds")));
        foreach (string missing in UISounds.All.Except(sounds.Select(static sound => sound.Name)))
            report.Add(Name, 0, $"\"{missing}\" is missing");
    }
}
