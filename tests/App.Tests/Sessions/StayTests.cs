/*
 * Plays one unit, sets up state around it, leaves by one of five ways and checks what remains. The
 * setting in the unit layer, the microphone listener and the analysis configuration must be gone
 * in all five cases, while the language in the learner layer survives all but signing out. A
 * listener count of 1 before the exit shows that there was something to clean up.
 */
using Mirevo.Accounts;
using Mirevo.Analysis.Local;
using Mirevo.Selection;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Sessions;

/// <summary>Nobody takes anything back here: what belongs to a unit ends with it, and what belongs to a learner when they go.</summary>
public sealed class StayTests : IDisposable
{
    private readonly UnitApp _app = new("talk");

    public void Dispose() => _app.Dispose();

    /// <param name="language">That of the learner afterwards.</param>
    [Theory]
    [InlineData("leaves", "fr")]
    [InlineData("finishes", "fr")]
    [InlineData("begins another one", "fr")]
    [InlineData("goes back to a checkpoint", "fr")]
    [InlineData("signs out", "en")]
    public void NothingOfAUnitIsLeftOnWhicheverWayTheLearnerGoes(string way, string language)
    {
        Keys.LanguageCode.Set("fr", Layer.Learner);
        _app.Play("talk");
        PerformanceAnalysisManager.Instance!.CallAnalysisAction(AnalysisActionType.Start, new() { ID = "talk", TrackParticipation = true });
        Assert.Equal(1, MVMicrophone.Instance!.ListenersCount);
        Keys.VoiceAlternativeInput.Set(true, Layer.Unit);

        switch (way)
        {
            case "leaves":
                UnitApp.Units.LeaveModule();
                break;
            case "finishes":
                UnitApp.Units.LeaveCurrentSession(sessionCompleted: true);
                break;
            case "begins another one":
                // Played again without leaving first, so beginning a unit has to end the running
                // one by itself.
                _app.Play("talk");
                break;
            case "goes back to a checkpoint":
                CheckpointMenu.PlayFrom(UnitApp.Units.CurrentScenario!.FindCheckpoint("intro")!);
                break;
            default:
                LicenseManager.SignOut();
                break;
        }
        Assert.False(Keys.VoiceAlternativeInput.Value);
        Assert.Equal(language, AppSettings.CurrentLanguageCode);
        Assert.Equal(0, MVMicrophone.Instance.ListenersCount);
        // Started without a configuration this time, so one remembered from the first start would
        // show up here.
        PerformanceAnalysisManager.Instance.CallAnalysisAction(AnalysisActionType.Start);
        Assert.Null(PerformanceAnalysisManager.Instance.CurrentAnalysisUIConfig);
    }
}
