using Mirevo.UI;

namespace Mirevo.StepGraph.Nodes;

/// <summary>Shows the address of a website, which the learner may open elsewhere.</summary>
public sealed class WebsiteNode : StepNode
{
    public string WebsiteLink { get; set; } = "";

    public override void OnEnter()
    {
        base.OnEnter();
        var visit = Visit;
        WebsitePopupLoader.Show(WebsiteLink, _ => visit.OnExit("exit"));
    }
}
