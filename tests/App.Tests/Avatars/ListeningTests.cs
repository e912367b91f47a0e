/*
 * Checks how an avatar listens and thinks: when she nods at a speaking learner, and which
 * interjections she hums. Speak replaces the world's microphone with one that plays a generated
 * tone, and starts it through the MVMicrophone that Meeting has added, so a meeting must exist
 * first. The tests then run single frames and note the clips that play.
 */
using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Avatars;

public sealed class ListeningTests : IDisposable
{
    private const int Rate = 16000;

    private readonly Meeting _meeting = new();
    private readonly Avatar _anna;

    public ListeningTests() => _anna = Meeting.Invite("anna", _meeting.Near);

    public void Dispose() => _meeting.Dispose();

    /// <summary>
    /// Three seconds of speech bring no nod within 30 seconds; eight bring one within 20, though
    /// not in the first five.
    /// </summary>
    [Theory]
    [InlineData(0, 30, false)]
    [InlineData(3, 30, false)]
    [InlineData(8, 20, true)]
    public void OnlyWhoSpeaksLongEnoughIsNoddedAt(float speech, float seconds, bool expected)
    {
        Speak(_meeting.App.World, speech);
        _anna.SetListeningToUserBehaviour(true);
        // Without a nod this value stays, so both checks at the end also hold for the silent
        // cases.
        double firstNod = double.MaxValue;
        double start = _meeting.App.World.Clock.Time;
        while (_meeting.App.World.Clock.Time < start + seconds)
        {
            _meeting.App.RunFrame();
            if (Meeting.ClipOf(_anna).Contains("nod", StringComparison.Ordinal))
                firstNod = Math.Min(firstNod, _meeting.App.World.Clock.Time - start);
        }
        Assert.Equal(expected, firstNod < seconds);
        Assert.True(firstNod > 5);
    }

    [Fact]
    public void WhoThinksHumsInTurnAndGoesOnWithAShorterList()
    {
        AudioClip[] hums = [Hum("anna_1"), Hum("anna_2"), Hum("anna_3")];
        _anna.Interjections = hums;
        _anna.SetThinkingBehaviour(true);
        var heard = new List<AudioClip>();
        // Setting the same list again after she began to think must not upset the order.
        _anna.Interjections = hums;
        while (heard.Count < 3)
            Note();
        Assert.Equal(hums, heard);

        _anna.Interjections = hums[..1];
        heard.Clear();
        _anna.Say(null);
        // The list of heard clips is empty, so a clip left over from the longer list would be
        // noted here and fail the check.
        while (heard.Count < 1)
            Note();
        Assert.Equal(hums[..1], heard);

        void Note()
        {
            _meeting.App.RunFrame();
            // A clip plays for many frames and is noted once, as long as it is the last one heard.
            if (_anna.VoiceSource!.Clip is { } clip && clip != heard.LastOrDefault())
                heard.Add(clip);
        }
    }

    [Fact]
    public void CharactersTakeTheirOwnSoundsInTheLearnersLanguage()
    {
        _anna.LoadInterjectionClips([new("de", [Hum("Anna_hm")]), new("en", [Hum("ANNA_mhm"), Hum("samuel_mhm"), Hum("joanna")])]);
        // Names match by containing "anna" in any case, so "joanna" counts too, while samuel's
        // clip and the German list are left out.
        Assert.Equal(["ANNA_mhm", "joanna"], _anna.Interjections.Select(static clip => clip.Name).Order(StringComparer.Ordinal));
    }

    private static AudioClip Hum(string name) => AudioClip.Silent(name, Rate, channels: 1, Rate);

    /// <summary>Lets the learner speak from now on, and then be silent.</summary>
    internal static void Speak(World world, float seconds)
    {
        // The extra last sample stays zero, so the tone ends in silence, and 0 seconds still give
        // a clip of one sample.
        var samples = new float[(int)(seconds * Rate) + 1];
        for (int i = 0; i < samples.Length - 1; i++)
            samples[i] = 0.3f * MathF.Sin(i * 0.1f);
        AudioRecorder.Of(world).Replace(new FileMicrophone(world.Clock, new AudioClip("desk", samples, 1, Rate)));
        MVMicrophone.Instance!.StartMicrophone();
    }
}
