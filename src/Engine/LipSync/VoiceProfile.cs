using Newtonsoft.Json;

namespace Mirevo.Engine.LipSync;

public enum VoiceType
{
    Male,
    Female,
}

/// <summary>How finely speech is told apart.</summary>
public enum Accuracy
{
    Low,
    Medium,
    High,
}

/// <summary>What the sounds of speech have in common from speaker to speaker, as tools/LipTrainer learnt it.</summary>
public sealed record VoiceProfile
{
    public const string FileName = "Voices.json";

    private static readonly Lazy<VoiceProfile[]> _all = new(Read);

    public required VoiceType Voice { get; init; }

    public required Accuracy Accuracy { get; init; }

    /// <summary>A speaker's usual sound, band by band, until the analyser knows this one's.</summary>
    public required float[] Average { get; init; }

    /// <summary>For each viseme what each feature tells for or against it.</summary>
    public required float[][] Weights { get; init; }

    public static VoiceProfile Get(VoiceType voice, Accuracy accuracy) =>
        _all.Value.First(profile => profile.Voice == voice && profile.Accuracy == accuracy);

    private static VoiceProfile[] Read()
    {
        using var stream = typeof(VoiceProfile).Assembly.GetManifestResourceStream(FileName)!;
        using var reader = new StreamReader(stream);
        return JsonConvert.DeserializeObject<VoiceProfile[]>(reader.ReadToEnd())!;
    }
}
