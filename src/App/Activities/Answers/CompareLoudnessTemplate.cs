using System.Collections;
using Mirevo.Analysis.Takes;
using Mirevo.Engine;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Answers;

/// <summary>Leads on by how much louder one answer was than another, pauses aside: through "exit" if it was much louder.</summary>
public sealed class CompareLoudnessTemplate : StepTemplate
{
    /// <summary>Much louder.</summary>
    public const string Louder = "exit";
    public const string BitLouder = "bitLouder";
    public const string NotLouder = "notLouder";

    public RecordingData RecordingData { get; set; } = new();

    /// <summary>The answer to compare with.</summary>
    public string FirstTakeID { get; set; } = "";

    public string SecondTakeID { get; set; } = "";

    /// <summary>Decibels.</summary>
    public float MuchLouder { get; set; } = 6;

    /// <summary>Decibels.</summary>
    public float HardlyLouder { get; set; } = 2;

    public override IEnumerable<string> Ports => [BitLouder, NotLouder];

    public override void Build(SceneObject root) => root.Add(new CompareLoudnessSequence(this));
}

public sealed class CompareLoudnessSequence(CompareLoudnessTemplate settings) : Sequence
{
    /// <summary>Decibels below the loudest moment; what is quieter is a pause.</summary>
    private const float Pause = 25;

    /// <summary>Decibels of the moments in which somebody spoke.</summary>
    public static float LoudnessOf(VoiceMetadata voice)
    {
        if (voice.VolumeTimings.Count == 0)
            return float.MinValue;
        float loudest = voice.VolumeTimings.Max(static sample => sample.Value);
        return voice.VolumeTimings.Where(sample => sample.Value > loudest - Pause).Average(static sample => sample.Value);
    }

    protected override IEnumerator TimelineCR()
    {
        var takes = settings.RecordingData.RecordingTakeData;
        string port = CompareLoudnessTemplate.Louder; // Without a take there is nothing to find fault with.
        if (takes.GetRecording(settings.FirstTakeID)?.VoiceRecording is { } first
            && takes.GetRecording(settings.SecondTakeID)?.VoiceRecording is { } second)
        {
            float gain = LoudnessOf(second) - LoudnessOf(first);
            Log.Info("Answers", $"The second take is {gain:0.0} dB louder");
            port = gain >= settings.MuchLouder ? CompareLoudnessTemplate.Louder
                : gain >= settings.HardlyLouder ? CompareLoudnessTemplate.BitLouder
                : CompareLoudnessTemplate.NotLouder;
        }
        yield return null;
        NodeOwner?.OnExit(port);
    }
}
