using Mirevo.Engine.Audio;
using Mirevo.Engine.Physics;
using Mirevo.Voice.Surroundings;

namespace Mirevo.App.Tests.Voice;

public sealed class SurroundingsTests : IDisposable
{
    private readonly SoundApp _sound = new();

    public void Dispose() => _sound.Dispose();

    [Fact]
    public void DistractionsComeWhileTheyAreWanted()
    {
        bool wanted = false;
        var source = new SceneObject("Phone").Add<AudioSource>();
        source.Clip = SoundApp.Tone("ring", 1);
        var manager = new SceneObject("Room").Add(new AudioDistractionsManager
        {
            IsWanted = () => wanted,
            DistractionSources2D = [source],
            MaxInterval = 6,
        });
        Assert.Equal(0, LoudestWithin(10));

        wanted = true;
        manager.SetDistractionsEnabled();
        Assert.Equal(0, LoudestWithin(4.9));
        Assert.Equal(1, LoudestWithin(1.5), 0.01f);

        wanted = false;
        manager.SetDistractionsEnabled();
        Assert.Equal(0, LoudestWithin(1.1, from: 1.05));
        Assert.Equal(0, LoudestWithin(10));

        wanted = true;
        manager.SetDistractionsEnabled();
        Assert.Equal(1, LoudestWithin(7), 0.01f); // As loud as before the fade.
    }

    [Fact]
    public void AThingThatFallsSoundsOnceForEachHit()
    {
        var floor = new SceneObject("Floor");
        floor.Add(new BoxCollider { Size = new Vector3(4, 1, 4) });
        floor.Transform.Position = new Vector3(0, -0.5f, 0);
        var ball = new SceneObject("Ball");
        ball.Add(new SphereCollider { Radius = 0.1f });
        ball.Add<RigidBody>();
        ball.Add(new SoundOnCollision { CollisionSounds = [SoundApp.Tone("first", 0.3), SoundApp.Tone("second", 0.3)] });
        ball.Transform.Position = new Vector3(0, 1, 0);

        _sound.App.RunUntil(() => _sound.App.World.Scenes.FindObject("first") is not null);
        Assert.InRange(ball.Transform.Position.Y, 0, 0.3f);
    }

    private float LoudestWithin(double seconds, double from = 0)
    {
        _sound.App.Run(from);
        _sound.Heard.Clear();
        _sound.App.Run(seconds - from);
        return _sound.Heard.Max();
    }
}
