/*
 * Tests the tools with which the movements of a speaker are placed along a spoken line. The first
 * tests use PartDirections on its own: Part builds a line from a list of times and Describe turns
 * the result back into such a list. The dropdown is tried with a hand-made set of animations. The
 * last tests put the whole editor into a running application, once over a unit that is playing and
 * once without one.
 */
using System.Globalization;
using Mirevo.App.Tests.Dialogs;
using Mirevo.DevTools.Animations;
using Mirevo.Dialogs.Watching;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;

namespace Mirevo.App.Tests.DevTools;

public sealed class AnimationEditorTests : IDisposable
{
    private readonly DialogApp _app = new();

    private ScriptAnimEditor Editor => _app.App.World.Scenes.Find<ScriptAnimEditor>()!;

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// A new direction is selected, so the second Add starts from the first one's result. After the
    /// last direction the end of the line counts as the next: (2 + 5) / 2 = 3.5, then (3.5 + 5) / 2
    /// = 4.25. In the other row 2 is the next time: 1.5, then 1.75.
    /// </summary>
    [Theory]
    [InlineData("2", "2 3.5 4.25")]
    [InlineData("1 2", "1 1.5 1.75 2")]
    public void NewDirectionsStandHalfwayToWhatFollows(string before, string after)
    {
        var directions = new PartDirections(Part(before), length: 5);
        directions.Add();
        directions.Add();
        Assert.Equal(after, Describe(directions));
        Assert.Equal(2, directions.Index);
        // The subject is the character of the line in lower case.
        Assert.Equal("anna", directions.Current.Subject);
    }

    /// <summary>
    /// The share is taken of a length of 5 seconds and rounded to tenths: 0.27 gives 1.35 and so
    /// 1.4. At 0.5 the first direction lands on 2.5, behind the one at 2, and the list is sorted
    /// again.
    /// </summary>
    [Theory]
    [InlineData(0.02, "0 2 3")] // 0.1 s means the start.
    [InlineData(0.25, "1.2 2 3")] // Halves go to the even tenth.
    [InlineData(0.27, "1.4 2 3")]
    [InlineData(0.5, "2 2.5 3")]
    [InlineData(1, "2 3 5")]
    public void AMovedDirectionKeepsTheOrderInWhichAllArePlayed(float share, string after)
    {
        var directions = new PartDirections(Part("1 2 3"), length: 5);
        // Marks the moved direction, so that the last check shows the selection following it to
        // its new place.
        directions.Current = directions.Current with { Animation = "nod" };
        directions.MoveTo(directions.TimeAt(share));
        Assert.Equal(after, Describe(directions));
        Assert.Equal("nod", directions.Current.Animation);
    }

    [Fact]
    public void OneDirectionAlwaysStays()
    {
        // A line without directions gets an idle one for its speaker.
        var directions = new PartDirections(Part(""), length: 5);
        Assert.Equal(("idle", "anna"), (directions.Current.Animation, directions.Current.Subject));
        directions.Add();
        directions.Select(0);
        directions.Delete();
        // The added direction stood halfway between 0 and 5, so 2.5 shows that the first one was
        // deleted. The next Delete has no effect, as one direction has to remain.
        Assert.Equal(2.5f, directions.Current.TimeCode);
        directions.Delete();
        Assert.Single(directions.Directions);
    }

    [Fact]
    public void MovementsAreListedOnceByTagAndStance()
    {
        var picker = new SceneObject("Screen").Add<Canvas>().AddChild<AnimationDropdown>();
        // The tags are lists parted by commas. "Nod" occurs in both and is listed once, while
        // "wave" and "Wave" differ in case and both stay.
        picker.AnimationSet =
        [
            new AvatarAnimation { Clip = "a", Tags = "Nod,Wave", Stances = [Stances.Neutral] },
            new AvatarAnimation { Clip = "b", Tags = "wave,Nod", Stances = [Stances.Stand_Neutral] },
        ];
        var options = picker.Object.Get<Dropdown>();
        Assert.Equal(["Nod", "wave", "Wave"], options.Options);
        picker.StanceFilter = Stances.Neutral;
        Assert.Equal(["Nod", "Wave"], options.Options);
        // NoChange leaves the same options as Neutral did before it, not the full list.
        picker.StanceFilter = Stances.NoChange;
        Assert.Equal(["Nod", "Wave"], options.Options);
    }

    [Fact]
    public void ALineIsTriedOutWhileItsUnitWaitsAndGoesOnAfterwards()
    {
        var script = new Script { Locale = "en", Sections = [DialogApp.Section("talk", DialogApp.Line("first", 2), DialogApp.Line("second", 1))] };
        _app.Play(new WatchNode { Script = script, Section = "talk", ShowProgressControls = false });
        // Opens the editor in the middle of the first line, which lasts 2 seconds, so there is a
        // line to hold.
        _app.App.RunUntil(() => _app.Speech.CurrentPlayTime > 1);
        new SceneObject("Editor").Add<ScriptAnimEditor>();
        _app.App.Run(3);
        Assert.True(AppSettings.SoftPaused);
        Assert.Equal("first", Editor.CurrentPart!.Id);
        Assert.Equal("first", _app.Begun[^1].ID);

        _app.App.Press("Play");
        // Trying a line out counts as another beginning. The voice is awaited too, since it may
        // start later than the line is reported.
        _app.App.RunUntil(() => _app.Begun.Count == 2 && _app.Voice.IsPlaying);
        Assert.False(AppSettings.SoftPaused);
        _app.App.RunUntil(static () => AppSettings.SoftPaused);
        _app.App.Run(2);
        // Two seconds after the trial no further line has begun, so the unit is still held.
        Assert.Equal(["first", "first"], _app.Begun.Select(static line => line.ID));

        _app.App.Press("Go on");
        // The held line is played again from its start before the second follows, which accounts
        // for the third "first" in the final list.
        _app.App.RunUntil(() => _app.Begun[^1].ID == "second");
        _app.App.Run(0.5);
        Assert.NotNull(_app.App.World.Scenes.FindAll<Text>().Find(static text => text.Value.StartsWith("second, 1.0 secs")));

        // Closing the editor must let the section run to its end and leave no pause behind.
        Editor.Object.Destroy();
        _app.App.RunUntil(() => _app.Ends == 1);
        Assert.False(AppSettings.SoftPaused);
        Assert.Equal(["first", "first", "first", "second"], _app.Begun.Select(static line => line.ID));
    }

    [Fact]
    public void AloneItLightsTheRoom()
    {
        // Set by hand, so that the change to false can be put down to the editor.
        AppSettings.AppIsLaunching = true;
        new SceneObject("Editor").Add(new ScriptAnimEditor { InExperience = false, Unit = new UnitInfo() });
        _app.App.World.StopsOnErrors = false; // There is no such unit.
        _app.App.Run(0.1);
        Assert.False(AppSettings.AppIsLaunching);
    }

    /// <summary>
    /// An empty string yields no directions, because empty entries are removed before parsing. The
    /// invariant culture keeps "2.5" readable on any machine.
    /// </summary>
    private static SpeechPart Part(string times) => new()
    {
        Character = "Anna",
        Animations = [.. times.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static time => new AvatarDirection { TimeCode = float.Parse(time, CultureInfo.InvariantCulture) })],
    };

    private static string Describe(PartDirections directions) =>
        string.Join(' ', directions.Directions.Select(static direction => direction.TimeCode.ToString("0.##", CultureInfo.InvariantCulture)));
}
