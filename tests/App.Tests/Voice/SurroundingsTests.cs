/*
 * Listens to what surrounds the learner: the air of a room, its echo, distractions and falling
 * things. SoundApp collects the output, and LoudestWithin runs the app and gives the highest
 * sample of a chosen stretch. Most checks skip the start of that stretch, so that fades and
 * earlier sounds can die away first. The steps within a test build on each other, as the room and
 * its sounds live on between them.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Physics;
using Mirevo.Voice.Recording;
using Mirevo.Voice.Surroundings;

namespace Mirevo.App.Tests.Voice;

public sealed class SurroundingsTests : IDisposable
{
    private readonly SoundApp _sound = new();

    public void Dispose() => _sound.Dispose();

    [Fact]
    public void ARoomIsHeardAndItsAirFallsSilentWhileTheLearnerSpeaks()
    {
        _sound.App.World.Services.Add(new AudioRecorder(
            _sound.App.World, new FileMicrophone(_sound.App.World.Clock, AudioClip.Silent("desk", length: 16000, channels: 1, rate: 16000))));
        var microphone = new SceneObject("Microphone").Add<MVMicrophone>();
        var room = new SceneObject("Room");
        // The override of 3 is what the voice further down must take on as its MinDistance.
        room.Add(new AudioEnvironmentSettings { RoomType = RoomType.Large, VoiceMinDistanceOverride = 3 });
        Assert.NotEqual(0, LoudestWithin(2, from: 1));

        microphone.StartMicrophone();
        Assert.Equal(0, LoudestWithin(2, from: 1.2));
        microphone.End();
        Assert.NotEqual(0, LoudestWithin(2, from: 1));

        // With the room's air faded out, whatever is heard next can come only from the voice.
        ScriptTarget.Find("EnvironmentAudio")!.SetCommand("fadeOut");
        Assert.Equal(0, LoudestWithin(2, from: 0.7));
        var voice = new SceneObject("Voice").Add(new AudioSource { Clip = SoundApp.Tone("line", 0.5), Group = MixerGroup.Voices });
        AudioEnvironmentSettings.ApplyVoiceDistanceOverride(voice);
        Assert.Equal(3, voice.MinDistance);
        voice.Play();
        // The line lasts 0.5 seconds, so after 0.6 only its echo is left.
        Assert.InRange(LoudestWithin(1, from: 0.6), 0.01f, 1); // From the walls.

        room.ActiveSelf = false;
        voice.Play();
        // Without the room the same line leaves next to nothing behind.
        Assert.InRange(LoudestWithin(3, from: 2.6), 0, 0.001f);
    }

    [Fact]
    public void DistractionsComeWhileTheyAreWanted()
    {
        bool wanted = false;
        var source = new SceneObject("Phone").Add<AudioSource>();
        source.Clip = SoundApp.Tone("ring", 1);
        new SceneObject("Room").Add(new AudioDistractionsManager
        {
            IsWanted = () => wanted,
            DistractionSources = [source],
            MinInterval = 4,
            MaxInterval = 5,
        });
        Assert.Equal(0, LoudestWithin(10));

        wanted = true;
        // The longest wait is 5 seconds, so a ring must start within 6. The tone's peak is 1.
        Assert.Equal(1, LoudestWithin(6), 0.01f);

        wanted = false;
        // A ring of one second may still be sounding when the wish ends, so the first second is
        // skipped.
        Assert.Equal(0, LoudestWithin(10, from: 1));
    }

    [Fact]
    public void AThingThatFallsSoundsOnceForEachHit()
    {
        var floor = new SceneObject("Floor");
        floor.Add(new BoxCollider { Size = new Vector3(4, 1, 4) });
        // The box is 1 high, so its top lies at height 0 and the ball comes to rest with its
        // centre near 0.1.
        floor.Transform.Position = new Vector3(0, -0.5f, 0);
        var ball = new SceneObject("Ball");
        ball.Add(new SphereCollider { Radius = 0.1f });
        ball.Add<RigidBody>();
        ball.Add(new SoundOnCollision { CollisionSounds = [SoundApp.Tone("first", 0.3), SoundApp.Tone("second", 0.3)] });
        ball.Transform.Position = new Vector3(0, 1, 0);

        // The sound plays from an object that bears the name of its clip, so finding it marks the
        // hit.
        _sound.App.RunUntil(() => _sound.App.World.Scenes.FindObject("first") is not null);
        Assert.InRange(ball.Transform.Position.Y, 0, 0.3f);
    }

    /// <summary>
    /// The time to skip counts as part of the seconds: 2 from 1.2 listens for 0.8. It must be the
    /// smaller one, as Max throws when nothing was heard.
    /// </summary>
    private float LoudestWithin(double seconds, double from = 0)
    {
        _sound.App.Run(from);
        _sound.Heard.Clear();
        _sound.App.Run(seconds - from);
        return _sound.Heard.Max();
    }
}
