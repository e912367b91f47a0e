/*
 * Pins a panel to the top left with a live text about the unit and a button for the language model
 * overlay. The nested Facts writes the text by overriding two members of DebugReportMode, while
 * Update here only decides whether the button shows.
 */
using System.Text;
using Mirevo.Activities.Observing;
using Mirevo.DevTools.Mode;
using Mirevo.Dialogs;
using Mirevo.Sessions;

namespace Mirevo.DevTools.Overlays;

/// <summary>Follows the unit while it plays.</summary>
public sealed class DebugInfoOverlay : BoxComponent
{
    private const float Width = 360;
    private const float Top = 84;

    private Button _languageModel = null!;

    protected override void Build()
    {
        var panel = this.Fill().AddPanel(Surface.Strip, Space.Small).Sized(Width).Pin(Anchor.TopLeft, Metrics.MarginX, Top);
        panel.AddChild<Facts>();
        _languageModel = panel.AddButton("Language model", static () => DebugModeController.Instance?.ToggleLLMOverlay())
            .Sized(height: Metrics.ButtonCompact);
    }

    /// <summary>
    /// With no manager or no current scenario the pattern fails, so the button hides just as it
    /// does where LlmAvailable is false.
    /// </summary>
    protected override void Update() =>
        _languageModel.Object.ActiveSelf = ScenarioManager.Instance?.CurrentScenario is { LlmAvailable: true };

    private sealed class Facts : DebugReportMode
    {
        /// <summary>
        /// Adds the play time to two decimals, so 1.234 shows as 1.23s. Without an AnimationManager
        /// the base supplies the line, with nothing after its label.
        /// </summary>
        protected override string SpeechID => AnimationManager.Instance is { } speech
            ? $"<b>Speech ID:</b> {StateManagement.GetStateString(speech.CurrentSpeechID)} ({speech.CurrentPlayTime:0.00}s)"
            : base.SpeechID;

        protected override void Describe(StringBuilder text)
        {
            text.AppendLine($"<b>Current Observation: </b>{World.Scenes.Find<ObservationSequence>()?.CurrentObservation?.Key}");
            base.Describe(text);
        }
    }
}
