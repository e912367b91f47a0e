/*
 * Checks that a newcomer with a headset sees the "Your controllers" panel before "Before you
 * begin", and that people without a headset, or with onboarding behind them, do not. The tests go
 * through Start, which sets the VR feature, launches the application and connects the backend
 * last. Whatever the launch reads has to be in place before that call, while the user profile can
 * be changed only after it.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.StartUp;
using Mirevo.UI;

namespace Mirevo.App.Tests.StartUp;

/// <summary>What learners with a headset see at the start, and others do not.</summary>
public sealed class HeadsetStartTests : IDisposable
{
    private const string Panel = "Your controllers";

    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    public HeadsetStartTests() => _backend = new TestBackend(_app, ContentFolder.Root);

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    /// <summary>
    /// A model name that contains "Pico Neo 3" gives the picture Pico_Neo3; a name that matches
    /// nothing falls back to Pico_4.
    /// </summary>
    [Theory]
    [InlineData("Pico Pico Neo 3", "Pico_Neo3")]
    [InlineData("Another headset", "Pico_4")]
    public void NewcomersSeeTheirOwnControllersAfterTheLogo(string headset, string picture)
    {
        _app.World.Services.Add(new InputState(_app.World)).Headset = new SimulatedHeadset { Model = headset };
        Start(hasHeadset: true);
        _app.WaitFor(Panel);
        Assert.Equal(picture, Assert.Single(_app.World.Scenes.FindAll<ControllerPicture>()).Object.Name);
        _app.Run(1);
        _app.Press("Continue");
        _app.WaitFor("Before you begin");
        Assert.Null(_app.Find(Panel));
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void NobodyElseDoes(bool hasHeadset, bool hasCompletedOnboarding)
    {
        Start(hasHeadset);
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = hasCompletedOnboarding;
        // The assertion sits inside the condition, so a panel that appears only for a while on the
        // way also fails the test.
        _app.RunUntil(() =>
        {
            Assert.Null(_app.Find(Panel));
            return _app.Find("Before you begin") is not null;
        });
    }

    /// <summary>The first scene comes anew after each unit.</summary>
    [Fact]
    public void ThingsStayAsFineAfterThreeUnits()
    {
        for (int i = 0; i < 3; i++)
        {
            Start(hasHeadset: true);
            _app.RunFrame();
            // Set anew in each round, because the new scene brings its own camera. A bias that
            // built up from one unit to the next would leave the tolerance in the second round.
            Camera.Main!.FieldOfView = 100;
            _app.Run(1.5);
            Assert.Equal(2.064f, DetailLevels.GetBias(_app.World), 0.002f);
        }
    }

    private void Start(bool hasHeadset)
    {
        AppSettings.Features.VR = hasHeadset;
        _app.Launch();
        RunMemory.Current.Note(PermissionCheckSequence.Asked);
        _backend.Connect();
    }
}
