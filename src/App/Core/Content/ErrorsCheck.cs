/*
 * Compares the IDs in errors.json with the constants of ErrorConsts, and reports each ID that is
 * listed more than once and each constant without an entry.
 */
using Mirevo.Core.Errors;

namespace Mirevo.Core.Content;

/// <summary>Every code that the application raises is in the error bank.</summary>
public sealed class ErrorsCheck : ContentCheck
{
    private const string Name = "errors.json";

    public override void Run(ContentReport report)
    {
        var errors = report.ReadList<ErrorBank.Error>(Name);
        foreach (var repeated in errors.CountBy(static error => error.ID).Where(static count => count.Value > 1))
            report.Add(Name, 0, $"{repeated.Key} stands here {repeated.Value} times");
        foreach (string missing in Codes().Except(errors.Select(static error => error.ID)))
            report.Add(Name, 0, $"{missing} is missing");
    }

    /// <summary>
    /// Reads the constants by reflection; GetRawConstantValue and the cast need each public field
    /// there to be a string constant.
    /// </summary>
    private static IEnumerable<string> Codes() =>
        typeof(ErrorConsts).GetFields().Select(static field => (string)field.GetRawConstantValue()!);
}
