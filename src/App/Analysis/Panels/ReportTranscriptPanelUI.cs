/*
 * Puts a back button and a title above the pages of a conversation. Build must come before
 * DisplayPanel, which hooks the caller's action to the button and fills the pages from the
 * transcript.
 */
using Mirevo.Analysis.Reports;

namespace Mirevo.Analysis.Panels;

/// <summary>What was said in one answer of a report.</summary>
public sealed class ReportTranscriptPanelUI : BoxComponent
{
    private ChatPages _chat = null!;

    public Button Back { get; private set; } = null!;

    /// <param name="transcript">Null leaves only the way back.</param>
    public void DisplayPanel(Transcript? transcript, Action closeAction)
    {
        // Comes before the null check, so the button works without a transcript too.
        Back.Clicked.Add(closeAction);
        if (transcript is null)
            MVLogger.Error("Analysis", "Transcript is null. Cannot initialize panel.");
        else
            _chat.Fill(transcript.Parts.Select(part => (transcript.GetSpeakerName(part.SpeakerId), part.Text)));
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Normal;
        var header = this.AddRow(Space.Small);
        // Does nothing by itself; DisplayPanel adds the real action.
        Back = header.AddIconButton("arrow_back", "steps/back", static () => { });
        header.AddText(Localisation.GetText("analytics/whatWasSaid"), TypeStyle.Title);
        _chat = this.AddChild<ChatPages>().Grow();
    }
}
