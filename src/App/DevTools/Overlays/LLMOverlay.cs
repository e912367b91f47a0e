/*
 * Lists the current unit's language model requests in a panel at the top right, one line each with
 * its ID and response status, and reads them afresh on every Update.
 */
using Mirevo.Sessions;

namespace Mirevo.DevTools.Overlays;

/// <summary>What the unit asks a language model, and how far each answer is.</summary>
public sealed class LLMOverlay : BoxComponent
{
    private const float Width = 320;
    private const float Top = 84;

    private Text _text = null!;

    protected override void Build()
    {
        var panel = this.Fill().AddPanel(Surface.Strip, Space.Small).Sized(Width).Pin(Anchor.TopRight, Metrics.MarginX, Top);
        panel.AddText("Language model", TypeStyle.Heading);
        _text = panel.AddText("", TypeStyle.Small);
        _text.IsLiteral = true;
    }

    protected override void Update()
    {
        // A missing manager, scenario or request data counts as an empty list, so each of them
        // leads to the same sentence as a unit without requests.
        var requests = ScenarioManager.Instance?.CurrentScenario?.LlmRequestsData?.Requests ?? [];
        _text.Value = requests.Count == 0
            ? "This unit asks nothing."
            : string.Join('\n', requests.Select(static request => $"{request.RequestID}: {request.Response.Status}"));
    }
}
