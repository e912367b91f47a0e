/*
 * Tests small, independent components, each on objects that the test builds in an empty app. A
 * test adds the component, lets time pass where it matters and compares the state before and
 * after; the clock's angles are computed without a scene.
 */
using System.Globalization;
using Mirevo.App.Tests.Voice;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Menus.Behaviours;
using Mirevo.SceneStaging.Props;
using Mirevo.UI.Meters;
using Mirevo.Voice.Surroundings;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class SmallComponentsTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AThingComesBackWithTheSettingThatHidIt()
    {
        var item = new SceneObject("Mirror");
        // Reversed, the object is there while the setting is off, and also before it has been set
        // at all.
        item.Add(new ConfigModeGameObjectActivator { Key = "calm", Reverse = true });
        _app.RunFrame();
        Assert.True(item.ActiveSelf);
        foreach (bool isCalm in new[] { true, false })
        {
            // The check follows without a frame in between. The component has to react to the
            // change itself, even while its own object is inactive.
            ConfigManager.Set("calm", $"{isCalm}");
            Assert.Equal(!isCalm, item.ActiveSelf);
        }
    }

    [Fact]
    public void SoundsOfARoomWaitInSilenceForWhoFadesThemIn()
    {
        var room = new SceneObject("Room");
        var rain = new SceneObject("Rain", room).Add(new AudioSource { Clip = SoundApp.Tone("rain", 10), Volume = 0.4f });
        // Added after the rain, so that the source is already among the room's children. It is
        // silenced at once, and its volume of 0.4 is remembered as the goal of the fade, in place
        // of full volume.
        var fader = room.Add<GroupAudioFader>();
        Assert.Equal(0, rain.Volume);
        fader.FadeIn();
        _app.Run(0.6);
        Assert.Equal((true, 0.4f), (rain.IsPlaying, rain.Volume));
        fader.FadeOut();
        _app.Run(0.6);
        Assert.False(rain.IsPlaying);
    }

    [Fact]
    public void WhatIsOnlyThereForAMomentGoes()
    {
        var spark = new SceneObject("Spark").Add<AutoDestroy>();
        // Without settings the object lives about a second: it is still there after 0.9 and gone
        // after 1.1.
        _app.Run(0.9);
        Assert.True(spark.Exists());
        _app.Run(0.2);
        Assert.False(spark.Exists());
    }

    [Fact]
    public void ABodyGetsTheLearnersArmsAndShoulders()
    {
        var body = ModelFile.Load(ContentFolder.PathOf("people/samuel.glb")).Instantiate();
        var skeleton = body.Get<Skeleton>();
        // Measured before the component is added, because the checks compare lengths as ratios of
        // the model's own.
        var (shoulders, arm, hand) = Measure();
        // Shoulders of 50 against 40 give the factor 1.25. The arm grows by a factor of its own,
        // while the hand must keep its size although it hangs from the longer arm.
        body.Add(new RescaleVR { AvatarHeight = 181.5f, PlayerShouldersDistance = 50, AvatarShouldersDistance = 40 });
        _app.Run(1);
        var (newShoulders, newArm, newHand) = Measure();
        Assert.Equal((1.25f, 1.15f, 1), (MathF.Round(newShoulders / shoulders, 3), MathF.Round(newArm / arm, 3), MathF.Round(newHand / hand, 3)));

        (float Shoulders, float Arm, float Hand) Measure() => (
            Distance("LeftShoulder", "RightShoulder"), Distance("RightUpperArm", "RightHand"), Distance("RightHand", "RightIndex1"));
        float Distance(string one, string other) => Vector3.Distance(skeleton[one].Position, skeleton[other].Position);
    }

    /// <summary>
    /// Hands move on between their marks. At 15:30 the hour hand is at 3.5 times 30, or 105
    /// degrees; 15 seconds move the minute hand by a quarter of 6 degrees, or 1.5, and the hour
    /// hand by 0.125.
    /// </summary>
    [Theory]
    [InlineData("15:30:00", 105, 180, 0)]
    [InlineData("00:00:15", 0.125f, 1.5f, 90)]
    public void HandsOfAClockPointAtTheTime(string time, float hour, float minute, float second) =>
        Assert.Equal((hour, minute, second), AnalogueClock.AnglesAt(TimeSpan.Parse(time, CultureInfo.InvariantCulture)));
}
