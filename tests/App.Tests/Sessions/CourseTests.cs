/*
 * Checks how a course unlocks its units and measures progress, and how assignments and available
 * content decide what may be played. Each test launches a fresh application first, because
 * progress, settings and profile are reached through static accessors. The tests write through
 * those accessors and then ask the course, the unit or the profile manager for the outcome.
 */
using System.Globalization;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Units;
using Newtonsoft.Json;

namespace Mirevo.App.Tests.Sessions;

public sealed class CourseTests : IDisposable
{
    /// <summary>
    /// Units a and b share the content "talk", so only progress kept by unit ID as well can tell
    /// them apart. The assignment ID must match the "class-1" under which progress is recorded
    /// below.
    /// </summary>
    private static readonly Course _course = JsonConvert.DeserializeObject<Course>("""
        {
            "id": "first", "title": "Your first interview", "enforceOrder": true, "assignmentID": "class-1",
            "units": [{ "id": "a", "contentId": "talk" }, { "id": "b", "contentId": "talk" }, { "id": "c", "contentId": "end" }]
        }
        """)!;

    private readonly TestApp _app = new();

    public CourseTests() => _app.Launch();

    private static ModuleProgression Progress => UserProfileManager.Instance!.UserProfile.ModuleProgression;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void UnitsOpenWhenThoseBeforeThemAreDoneOrLeftOut()
    {
        Assert.Equal("a", _course.GetFirstUnplayedUnitID());
        // Unit b is still locked behind a, and having no next unit is told by an empty string, not
        // by null.
        Assert.Equal("", _course.GetNextPlayableUnitID("a"));

        Progress.Set("talk", "a", "class-1", 100, isSkipped: false);
        Assert.False(_course.IsUnitLocked("b"));
        Assert.True(_course.IsUnitLocked("c"));
        Assert.True(_course.IsUnitLocked("unknown"));

        Progress.Set("talk", "b", "class-1", 0, isSkipped: true);
        Assert.Equal("c", _course.GetFirstUnplayedUnitID());
        // Leaving b out opens c but earns nothing: (100 + 0 + 0) / 3 is about 33.33, so the
        // skipped unit still counts in the divisor.
        Assert.Equal(100 / 3f, _course.GetUserProgress(), 0.01f);
    }

    [Fact]
    public void APlainTitleIsTheEnglishOne() => Assert.Equal("Your first interview", Localisation.GetLocalised(_course.Title));

    [Fact]
    public void ACourseWithoutUnitsStandsAtZero()
    {
        Assert.Equal(0, new Course().GetUserProgress());
        Assert.Equal(0, new Course().GetUserProgressViaLockedUnits());
    }

    /// <summary>
    /// ISO dates must be read independently of the culture, as the Thai calendar would take 2031
    /// for the year 1488. A date in the country's own form counts too, and text that is no date
    /// locks nothing.
    /// </summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("2031-05-01", true)]
    [InlineData("2031-05-01T08:00", true, "th-TH")]
    [InlineData("2029-05-01", false)]
    [InlineData("1.5.2031", true, "de-DE")]
    [InlineData("soon", false)]
    public void AUnitCanWaitForADate(string date, bool expected, string country = "en-GB")
    {
        CultureInfo.CurrentCulture = new CultureInfo(country);
        Assert.Equal(expected, _course.HasFutureUnlockDate(date));
    }

    /// <summary>
    /// The content ID of a quiz or questionnaire outweighs the type: a hidden quiz is still a quiz,
    /// and a questionnaire needs no unit info.
    /// </summary>
    [Theory]
    [InlineData("talk", UnitType.Exercise, UnitMenuType.Exercise)]
    [InlineData("talk", UnitType.Hidden, UnitMenuType.Unknown)]
    [InlineData(Unit.QUIZ_CONTENT_ID, UnitType.Hidden, UnitMenuType.Quiz)]
    [InlineData(Unit.QUESTIONNAIRE_CONTENT_ID, null, UnitMenuType.Questionnaire)]
    public void MenusTellUnitsAndQuizzesApart(string contentID, UnitType? type, UnitMenuType expected) => Assert.Equal(
        expected,
        Unit.GetMenuType(new Unit { ContentId = contentID }, type is { } known ? new UnitInfo { Type = known } : null));

    [Fact]
    public void AssignmentsAddToWhatMayBePlayed()
    {
        var config = UserSessionConfig.Current!;
        config.SetAvailableContent("unitA(cp1,cp2),unitB");
        config.SetCourses(
        [
            Give("module", "X", "custom"),
            Give("roleplay", "unitB", null),
            new Assignment { ID = "p", Type = "pathway", Course = _course },
        ]);

        // Commas inside brackets separate checkpoints, not units. X is appended, unitB is not
        // repeated, and the pathway's own units are not added.
        Assert.Equal("unitA(cp1,cp2),unitB,X", config.AvailableModules);
        Assert.Equal(["cp1", "cp2"], UserProfileManager.Instance!.GetUnlockedCheckpointsForModule("unitA"));
        Assert.Equal("custom", config.GetCustomisationIDForModule("X"));
        Assert.Equal("p", config.GetCourseByID("p")!.AssignmentID);
    }

    [Theory]
    [InlineData("unitA", "UNITa", false)]
    [InlineData("*", "any", false)]
    [InlineData("unitA", "unitB", true)]
    public void AStarAdmitsEveryUnit(string content, string unit, bool expected)
    {
        UserSessionConfig.Current!.SetAvailableContent(content);
        Assert.Equal(expected, UserProfileManager.Instance!.IsUnitLocked(unit));
    }

    /// <summary>
    /// 80 + 30 is capped at 100. An absolute value replaces the old one even if it is lower, as 70
    /// becomes 50, but a unit already at 100 stays there.
    /// </summary>
    [Theory]
    [InlineData(80, 30, PercentageType.Relative, 100)]
    [InlineData(70, 50, PercentageType.Absolute, 50)]
    [InlineData(100, 10, PercentageType.Absolute, 100)]
    [InlineData(0, 150, PercentageType.Absolute, 100)]
    public void CheckpointsAdvanceTheProgressOfTheirUnit(float before, float value, PercentageType type, float expected)
    {
        Progress.Set("talk", null, null, before, isSkipped: false);
        Assert.Equal(expected, Progress.Update("talk", null, null, value, type));
    }

    private static Assignment Give(string type, string unit, string? customisation) =>
        new() { Type = type, Module = new AssignmentModule { ContentId = unit, CustomisationId = customisation } };
}
