using System.Globalization;
using Mirevo.Activities.Answers;
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Takes;
using Mirevo.Engine.Audio;
using Mirevo.Voice.Sounds;

namespace Mirevo.App.Tests.Activities;

public sealed class TakesTests
{
    /// <param name="first">The peak of the take "first", whose sound has 0.5.</param>
    /// <param name="second">The same for 0.25.</param>
    [Theory]
    [InlineData(NormalizeMode.None, 0.5, 0.25)]
    [InlineData(NormalizeMode.Single, 1, 1)]
    [InlineData(NormalizeMode.Group, 1, 0.5)]
    public async Task TakesAreAsLoudAsTheyShallBe(NormalizeMode mode, double first, double second)
    {
        var takes = new RecordingTakes();
        await takes.AddRecordingAsync(Take("second", 0.9f), mode);
        await takes.AddRecordingAsync(Take("silent", 0), mode);
        await takes.AddRecordingAsync(Take("second", 0.25f), mode); // Takes the place of the loud one.
        await takes.AddRecordingAsync(Take("first", 0.5f), mode);
        Assert.Equal(["second", "silent", "first"], takes.Recordings.Select(static take => take.ID));
        Assert.Equal([first, second], new[] { "first", "second" }.Select(id => Math.Round(AudioUtility.GetPeak(takes.GetAudio(id)), 2)));
        Assert.Equal(0, AudioUtility.GetPeak(takes.GetAudio("silent")));
    }

    /// <param name="volumes">Decibels of the takes "a", "b" and "c"; a dot where nothing was heard.</param>
    [Theory]
    [InlineData("-30 -12 -20", "b")]
    [InlineData("-12 -12 -20", "a")]
    [InlineData(". -40 .", "b")]
    [InlineData(". . .", "a")]
    [InlineData("", "")]
    public void TheLoudestTakeIsFound(string volumes, string loudest)
    {
        var data = new RecordingData();
        string[] figures = volumes.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < figures.Length; i++)
        {
            var voice = new VoiceMetadata();
            if (figures[i] != ".")
                voice.AddVolumeSample(float.Parse(figures[i], CultureInfo.InvariantCulture), 0);
            data.RecordingTakeData.AddRecording(new RecordingTake { ID = $"{(char)('a' + i)}", VoiceRecording = voice });
        }
        Assert.Equal(loudest, CompareRecordingTakesSequence.FindLoudest(data.RecordingTakeData, ["a", "b", "c"]));
    }

    /// <summary>Who is as loud as the card for loudness calls excellent has arrived, however loud the first take was.</summary>
    /// <param name="second">Decibels; the first take has -40. Both have a pause.</param>
    [Theory]
    [InlineData(-39, "notLouder")]
    [InlineData(-37, "bitLouder")]
    [InlineData(-33.5f, "exit")]
    [InlineData(-10, "exit")]
    public void AVoiceHasArrivedIfItIsExcellentOrMuchLouder(float second, string port)
    {
        var loudness = new ScoreCriteria
        {
            ID = "loudness",
            Type = ScoreCriteriaType.MicrophoneVolumeAverage,
            GradeThresholds = [-45, -34, -18],
            GradeTypesInOrder = [ScoreCriteria.GradeType.PayAttention, ScoreCriteria.GradeType.Good, ScoreCriteria.GradeType.Optimal, ScoreCriteria.GradeType.Good],
        };
        var settings = new CompareLoudnessTemplate { MuchLouder = 60, AnalysisUIConfig = new AnalysisUIConfig { ID = "voice", ScoreCriterias = [loudness] } };
        Assert.Equal(port, CompareLoudnessSequence.Compare(settings, Voice(-40), Voice(second)));

        static VoiceMetadata Voice(float decibels) => new() { VolumeTimings = [new(decibels, 0), new(-90, 1), new(decibels, 2)] };
    }

    private static RecordingTake Take(string id, float peak) =>
        new() { ID = id, AudioRecording = new AudioClip(id, [0, -peak, peak / 2], channels: 1, rate: 16000) };
}
