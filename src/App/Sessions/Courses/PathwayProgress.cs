using Mirevo.Sessions.Profiles;

namespace Mirevo.Sessions.Courses;

public static class PathwayProgress
{
    /// <summary>Every unit of the course is completed, for its own assignment. A course without units is.</summary>
    public static bool IsPathwayCompleted(Course course, ModuleProgression progress) =>
        (course.Units ?? []).All(unit => progress.HasCompleted(unit.ContentId, unit.Id, course.AssignmentID));
}
