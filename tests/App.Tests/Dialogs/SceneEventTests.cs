/*
 * Checks how a room answers a script: sounds that fade in and out on command, actions bound to a
 * named target, and a recording that follows the spoken lines. Each test builds its objects in its
 * own DialogApp, lets the app's time run by fixed amounts and then reads the audio source or a
 * list.
 */
using Mirevo.App.Tests.Voice;
using Mirevo.Dialogs.Hooks;
using Mirevo.Engine.Audio;
using Mirevo.SceneStaging.Triggers;

namespace Mirevo.App.Tests.Dialogs;

/// <summary>What rooms do when scripts ask for it, or just when a line begins.</summary>
public sealed class SceneEventTests : IDisposable
{
    private readonly DialogApp _app = new();

    [Fact]
    public void ASoundThatIsWantedAgainGoesOn()
    {
        var source = AddSource("Rain");
        var rain = source.Object.Add(new TargetableAudioObject { FadeInOutTime = 1 });
        _app.App.RunFrame();
        rain.SetCommand("PLAY");
        _app.App.Run(1.1);
        Assert.Equal(0.5f, source.Volume);
        rain.SetCommand("stop");
        _app.App.Run(0.5);
        rain.SetCommand("play");
        _app.App.Run(2);
        Assert.True(source.IsPlaying);
        Assert.Equal(0.5f, source.Volume);
        // The second play came 0.5 into a fade-out of 1, so playback never broke off: 1.1 + 0.5 +
        // 2 = 3.6. A restart would read about 2.
        Assert.InRange(source.Time, 3.5, 3.7);
        rain.SetCommand("stop");
        _app.App.Run(1.1);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void CommandsDoWhatTheRoomBindsToThem()
    {
        var done = new List<string>();
        var door = new SceneObject("Door 1").Add(new ScriptTargetCommands
        {
            ScriptTargetID = "Door",
            Commands = [new("open", () => done.Add("creak")), new("open", () => done.Add("open")), new("close", () => done.Add("close"))],
        });
        Assert.Same(door, ScriptTarget.Find("Door"));
        door.SetCommand("open");
        // Bindings of one word run in their order; the capitalised word adds nothing to the list.
        door.SetCommand("Open");
        Assert.Equal(["creak", "open"], done);
    }

    [Fact]
    public void ARecordingKeepsInStepWithTheScript()
    {
        var source = AddSource("Crowd");
        source.Object.Add(new ScriptSyncedAudioPlayerComponent { ScriptAudioTimings = [new("one", 2), new("three", 4)] });
        _app.Play(DialogApp.Line("one", 1), DialogApp.Line("two", 1), DialogApp.Line("three", 1));
        _app.App.Run(0.5);
        // Line one starts the recording at 2, so half a second in it reads 2.5. Line two has no
        // timing and is silent. Line three starts at 4, so it reads about 4.5.
        Assert.InRange(source.Time, 2.4, 2.6);
        _app.App.Run(1);
        Assert.False(source.IsPlaying);
        _app.App.Run(1);
        Assert.InRange(source.Time, 4.3, 4.6);
    }

    public void Dispose() => _app.Dispose();

    private static AudioSource AddSource(string name)
    {
        var source = new SceneObject(name).Add<AudioSource>();
        (source.Clip, source.Volume) = (SoundApp.Tone(name, 10), 0.5f);
        return source;
    }
}
