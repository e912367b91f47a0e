/*
 * Lets a TVAutocue scroll a text of height 1100 in a view of height 100 and checks how far and how
 * fast it goes. The constructor builds the view for both tests; one drives it through the
 * recording moments of the world, the other through a stick whose position the test sets.
 */
using System.Globalization;
using Mirevo.Activities.Teleprompter;
using Mirevo.Controls;

namespace Mirevo.App.Tests.Activities;

public sealed class TeleprompterTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TVAutocue _text;

    public TeleprompterTests()
    {
        var panel = new SceneObject("Screen").Add<Canvas>().AddChild<ScrollView>().Sized(300, 100);
        panel.Content.AddChild<Box>().Sized(300, 1100);
        _text = panel.Object.Add(new TVAutocue { ScrollView = panel, DefaultSpeed = 0.1f, MaxSpeed = 0.2f, SpeedChange = 0.1f });
        _app.RunFrame();
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TheTextMovesOnlyWhileTheLearnerSpeaks()
    {
        var moments = RecordingMoments.Of(_app.World);
        _app.Run(1);
        Assert.Equal(0, _text.ScrollView.Offset);
        moments.RaiseStarted();
        _app.Run(2);
        // The way is 1100 - 100 = 1000 long, and a speed of 0.1 covers a tenth of it each second.
        Assert.Equal(200, _text.ScrollView.Offset, tolerance: 5);
        // An open panel holds the text although the recording goes on.
        SomePanel.Open();
        _app.Run(2);
        SomePanel.Close();
        moments.RaiseStopped();
        _app.Run(2);
        Assert.Equal(200, _text.ScrollView.Offset, tolerance: 5);
        moments.RaiseStarted();
        _app.Run(20);
        // Twenty seconds would be enough for 2000 more, but the text stops at its end.
        Assert.Equal(1000, _text.ScrollView.Offset);
    }

    /// <param name="pushes">Where the stick is, each for a second.</param>
    /// <param name="expected">The speed after that; it begins with 0.1.</param>
    [Theory]
    [InlineData("0.8 0.8", 0.2)]
    [InlineData("0.8 0.1 0.8", 0.2)] // It goes no faster.
    [InlineData("0.8 0.1 -0.8", 0.1)]
    [InlineData("0.8 -0.8", 0.2)] // It was not let go between.
    [InlineData("0.3", 0.1)]
    public void APushOfTheStickIsOneCommand(string pushes, float expected)
    {
        AppSettings.Features.VR = true;
        var stick = _text.Object.Add<Stick>();
        // A push changes the speed by 0.1 once, and the next counts after the stick has been near
        // the middle: "0.8 0.1 -0.8" goes to 0.2 and back to 0.1.
        _text.Object.Add<AutocueController>();
        foreach (string push in pushes.Split(' '))
        {
            stick.Push = float.Parse(push, CultureInfo.InvariantCulture);
            _app.Run(1);
        }
        Assert.Equal(expected, _text.CurrentSpeed, tolerance: 0.001);
    }

    private sealed class Stick : MVInput
    {
        public float Push { get; set; }

        public override Vector2 GetAxis(ButtonType button, HandType hand) => new(0, Push);
    }
}
