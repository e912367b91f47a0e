using Mirevo.Core.Errors;
using Mirevo.Selection.Cards;
using Mirevo.Sessions;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection;

/// <summary>A course that the learner may open.</summary>
public sealed record CourseOffer(Course Course) : IOffer
{
    public UnitInfo? Unit => null;

    public string Title => TextUtils.AsLiteral(Localisation.GetLocalised(Course.Title));

    /// <summary>How much there is to do, in words.</summary>
    public string Summary
    {
        get
        {
            int count = Course.GetUnitCount();
            return $"{count} {Localisation.GetText(count == 1 ? "UNIT" : "UNITS")}, {Duration} {Localisation.GetText("MINUTES")}";
        }
    }

    /// <summary>Courses have no picture of their own: they show that of their first unit.</summary>
    public string? Image => Units.Select(static unit => InfoOf(unit)?.PreviewImagePath).FirstOrDefault(static path => path is not null);

    public StatusUI.Status Status => Course.IsPathwayEmpty() ? StatusUI.Status.NullOrEmpty
        : Course.IsInManifest() ? StatusUI.Status.Play
        : StatusUI.Status.UpdateRequired;

    public bool IsDone => Course.IsDone();

    private IReadOnlyList<Unit> Units => Course.Units ?? [];

    private int Duration => Course.Duration > 0 ? Course.Duration : Units.Sum(MinutesOf);

    /// <summary>The backend may leave it to the unit how long it takes.</summary>
    public static int MinutesOf(Unit unit) => unit.Duration > 0 ? unit.Duration : InfoOf(unit)?.Duration ?? 0;

    public static UnitInfo? InfoOf(Unit unit) => ScenarioManager.Instance!.GetUnitInfoByID(unit.ContentId ?? "");

    public UnitDescription Describe() => new()
    {
        Title = Title,
        Description = Course.Note is null ? Summary : TextUtils.AsLiteral(TextUtils.StripHtmlTagsWithBasicFormatting(Localisation.GetLocalised(Course.Note))),
        Image = Image,
        Duration = Duration,
    };

    /// <summary>Units that the learner left out keep no course from being completed.</summary>
    public UnitState GetState() => IsDone && Status == StatusUI.Status.Play
        ? new(StatusUI.Status.Complete, 100)
        : new(Status, Course.GetUserProgress());

    /// <returns>False if it has nothing to play; the learner reads why.</returns>
    public bool CheckPlayable()
    {
        string? error = Status switch
        {
            StatusUI.Status.NullOrEmpty => ErrorConsts.COURSE_UNAVAILABLE_EMPTY,
            StatusUI.Status.UpdateRequired => ErrorConsts.COURSE_UNAVAILABLE_UPDATE_REQUIRED,
            _ => null,
        };
        if (error is not null)
            ErrorHandlingManager.Instance?.HandleError(error, "", static () => { }, hardpause: false);
        return error is null;
    }
}
