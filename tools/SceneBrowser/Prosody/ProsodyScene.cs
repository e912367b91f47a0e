/*
 * Analyses a recorded line, draws its pitches as dots and lays a row of bars below, one for each
 * slice of time. The bars show pitch or loudness as a share from 0 to 1, and a press on one plays
 * its slice. BuildParts fills _samples and _words first, since the bars are worked out from both.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.People;
using Mirevo.Voice.Recognition;

namespace Mirevo.SceneBrowser.Prosody;

public sealed class ProsodyScene : ApplicationScene
{
    /// <summary>Seconds; the line has no timings of its own.</summary>
    private const float WordSeconds = 0.4f;

    /// <summary>Hz between which people speak.</summary>
    private const float LowestPitch = 80;
    private const float HighestPitch = 250;

    /// <summary>
    /// Used with a minus sign: -80 dB gives an empty bar, 0 dB a full one.
    /// </summary>
    private const float QuietestDecibels = 80;

    private List<VoiceSample> _samples = [];
    private List<WordTiming> _words = [];
    private WordTimingsGraphOverlay _overlay = null!;
    private AudioSource _player = null!;
    private Routine? _playing;

    public override string Name => "prosody";

    public override string About => "How high and how loud each part of a recorded line is. A press on a bar plays it.";

    /// <summary>
    /// The third word exists only if the line lasts about 1.2 s or longer.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps => [new("Pitch", ShowPitch), new("Loudness", ShowLoudness), new("Play the third", () => Play(_words[2]))];

    protected override void BuildParts(World world)
    {
        var clip = Guests.Line("samuel_greeting");
        _player = new SceneObject("Player").Add<AudioSource>();
        _player.Clip = clip;
        var panel = ProsodyPage.Add("A recorded line");
        var pitch = ProsodyPage.AddGraph<PitchGraph>(panel, 160);
        pitch.MaxDuration = clip.Seconds;
        _samples = VoiceSample.Analyse(clip);
        pitch.Plot(_samples);
        pitch.FinalizeGraph();
        // FinalizeGraph writes the summary, so it is read only now; without any voiced pitch it
        // stays empty.
        panel.AddText(pitch.Summary, colour: Palette.TextSoft);
        _overlay = panel.AddChild<WordTimingsGraphOverlay>().Sized(height: 120);
        _overlay.MaxDuration = clip.Seconds;
        // A clip of 2.5 s gives 6 words, and the last 0.1 s has no bar. The third runs from 0.8 to
        // 1.18 s, which leaves a small gap before the fourth.
        _words = [.. Enumerable.Range(0, (int)(clip.Seconds / WordSeconds)).Select(static i =>
            new WordTiming($"{i + 1}", i * WordSeconds, (i + 0.95f) * WordSeconds))];
        _overlay.Populate(_words);
        _overlay.Clicked.Add(Play);
        ShowPitch();
    }

    /// <summary>
    /// Pitches of 80 Hz or less are left out, so silence does not pull the mean down. A mean of 125
    /// Hz gives 0.5, no pitch at all gives 0, and more than 250 Hz is cut to 1.
    /// </summary>
    private void ShowPitch() => _overlay.SetOverlayValues([.. _words.Select(word => During(word)
        .Select(static sample => sample.Pitch).Where(static pitch => pitch > LowestPitch).DefaultIfEmpty().Average() / HighestPitch).Select(static share => Math.Min(1, share))]);

    /// <summary>
    /// A mean of -20 dB gives 1 - 20 / 80 = 0.75. A word without samples counts as -80 dB and gives
    /// 0.
    /// </summary>
    private void ShowLoudness() => _overlay.SetOverlayValues([.. _words.Select(word => Math.Clamp(
        1 + During(word).Select(static sample => sample.Decibels).DefaultIfEmpty(-QuietestDecibels).Average() / QuietestDecibels, 0, 1))]);

    /// <summary>
    /// The end is left out, so a sample on the border never counts for two words.
    /// </summary>
    private IEnumerable<VoiceSample> During(WordTiming word) =>
        _samples.Where(sample => word.StartTime <= sample.Time && sample.Time < word.EndTime);

    private void Play(WordTiming word)
    {
        // Otherwise the earlier routine would wake up and stop the player in the middle of the new
        // word.
        _playing?.Stop();
        _playing = _player.StartRoutine(PlayCR(word));
    }

    private System.Collections.IEnumerator PlayCR(WordTiming word)
    {
        _player.Play();
        _player.Time = word.StartTime;
        yield return Wait.Seconds(word.EndTime - word.StartTime);
        _player.Stop();
    }
}
