/*
 * Shows the sample report on a page and works it as a learner would, by pressing its buttons.
 * BuildParts fills the page before showing it, and the steps then search below _page for what they
 * press.
 */
using Mirevo.Analysis.Panels;
using Mirevo.Analysis.Steps;
using Mirevo.Engine;
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.Analysis;

public sealed class ReportScene : ApplicationScene
{
    private ReportPage _page = null!;

    public override string Name => "report";

    public override string About => "What comes back when answers were handed in: cards, panels and the transcript.";

    /// <summary>
    /// An index of [^1] takes the last button: in the panel the one for the transcript, in the tab
    /// bar the second answer. The transcript step needs an open panel, so a card comes first. The
    /// last step fills the same page again with the first section only.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Open the first card", () => Choose("DynamicAnalysisButton")),
        new("Read the transcript", () => _page.Object.FindInChildren<DynamicAnalysisPanel>()!.Object.FindAllInChildren<Button>()[^1].OnSubmit()),
        new("The other answer", () => _page.Object.FindInChildren<TabBar>()!.Object.FindAllInChildren<Button>()[^1].OnSubmit()),
        new("What was not measured", () => _page.Object.FindInChildren<Pagination>()!.Next()),
        new("One answer", () => _page.Fill(SampleReports.TwoAnswers, SampleReports.TwoAnswers.Sections![..1])),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        _page = new SceneObject("Screen").Add<Canvas>().AddChild<ReportPage>().Fill();
        _page.Fill(SampleReports.TwoAnswers, SampleReports.TwoAnswers.Sections!);
        _page.Show();
    }

    /// <summary>
    /// Presses the first button with exactly this name, and throws if there is none.
    /// </summary>
    private void Choose(string name) => _page.Object.FindAllInChildren<Button>().Find(button => button.Object.Name == name)!.OnSubmit();
}
