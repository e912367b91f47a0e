using Mirevo.Core.Content;

namespace Mirevo.StepGraph.Files;

/// <summary>Every step graph can be loaded, and every way out of its steps leads somewhere.</summary>
public sealed class GraphsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        var terms = TermsCheck.ReadTerms(report);
        foreach (string file in report.Files("graphs"))
            GraphReader.Check(report, file, terms);
    }
}
