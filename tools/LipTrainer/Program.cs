// Teaches the engine's lip movement from sentences that Debian's "flite" speaks, because it tells when each sound begins:
//   dotnet run --project tools/LipTrainer -c Release -- src/Engine/LipSync/Voices.json
using System.Globalization;
using Mirevo.Engine.LipSync;
using Mirevo.LipTrainer;
using Newtonsoft.Json;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
string[] sentences = File.ReadAllLines(Path.Combine(Path.GetDirectoryName(typeof(Recording).Assembly.Location)!, "sentences.txt"));
string[] speakers = ["slt", "rms", "awb", "kal16"];
var recordings = speakers.AsParallel().AsOrdered()
    .SelectMany(speaker => sentences.Select(sentence => Recording.Speak(speaker, sentence)))
    .ToList();

var profiles = new List<VoiceProfile>();
foreach (var voice in Enum.GetValues<VoiceType>())
{
    foreach (var accuracy in Enum.GetValues<Accuracy>())
    {
        var lesson = new Lesson(voice, accuracy);
        foreach (var (recording, number) in recordings.Select(static (recording, number) => (recording, number)))
            lesson.Add(recording, isTest: number % 5 == 0);
        profiles.Add(lesson.Learn());
        Console.WriteLine($"{voice} {accuracy}: {lesson.Test(profiles[^1]):0%} of unheard moments right");
    }
}
File.WriteAllText(args[0], JsonConvert.SerializeObject(profiles).Replace("},{", "},\n{") + "\n");
