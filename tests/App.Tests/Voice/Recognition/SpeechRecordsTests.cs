/*
 * Checks the parts of speech recognition that need neither sound nor a connection: the choice of
 * language, the state machine and the telemetry. Each test builds its object afresh and reads the
 * outcome from return values or from text made by string interpolation. The state machine and the
 * telemetry take their time from a shared manual clock that no test moves, so each stamp reads
 * 09:00:00.000.
 */
using Mirevo.Engine.Timing;
using Mirevo.Voice.Recognition;
using static Mirevo.Voice.Recognition.RecognitionState;

namespace Mirevo.App.Tests.Voice.Recognition;

public sealed class SpeechRecordsTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly ManualTime _time = new();

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// The rows show the order of choice: case does not count (en-GB meets EN-gb), a bare language
    /// takes its regions (fr-CA meets fr), and the star takes the rest.
    /// </summary>
    [Theory]
    [InlineData("en-GB", null, "en-GB")]
    [InlineData("fr-CA", null, "fr-FR")]
    [InlineData("de", null, "en-US")]
    [InlineData("en-GB", "fr", "fr-FR")]
    public void TheFirstRowThatMatchesGivesTheLanguage(string language, string? instead, string expected)
    {
        Keys.LanguageCode.Set(language);
        var configuration = new SpeechConfiguration([new("EN-gb", "en-GB"), new("fr", "fr-FR"), new("*", "en-US")])
        {
            OverrideLanguageCode = instead,
        };
        Assert.Equal(expected, configuration.GetAzureLanguageCode());
        Assert.Equal(["EN-gb", "fr"], configuration.GetAvailableLanguageCodes());
    }

    [Fact]
    public void OnlySensibleStepsChangeTheState()
    {
        var machine = new RecognitionStateMachine(_time);
        Assert.False(machine.Transition(Connecting));
        Assert.All([Initializing, Ready, Connecting, Recording], state => Assert.True(machine.Transition(state)));
        Assert.False(machine.Transition(Idle));
        Assert.True(machine.Transition(Error, "no answer"));
        machine.ForceState(Idle, "session ended");

        // Three accepted steps come before these, and Skip(3) passes over just those, so the
        // refused ones left no entry.
        Assert.Equal(
            ["09:00:00.000 Connecting -> Recording", "09:00:00.000 Recording -> Error (no answer)", "09:00:00.000 Error -> Idle [FORCED] (session ended)"],
            machine.TransitionHistory.Skip(3).Select(static change => $"{change}"));
    }

    [Fact]
    public void TheReportSumsUpWhatHappened()
    {
        var telemetry = new SpeechRecognitionTelemetry(maxEvents: 2, _time);
        foreach (string name in new[] { "Opened", "Heard", "Heard", "Closed" })
            telemetry.RecordEvent(name);
        telemetry.RecordEvent("Failed", ("error", "gone"), ("status", "1011"));
        telemetry.RecordMetric("Confidence", 0.5);
        telemetry.RecordMetric("Confidence", 1);

        Assert.Equal("09:00:00.000 Failed (error=gone, status=1011)", $"{telemetry.Events.Last()}");
        // Five events came in but two are kept, while the counters still cover all five.
        Assert.Equal(
            """
            === Diagnostics Report (2030-01-01 09:00:00) ===
            Total Events: 2

            Counters:
              Heard: 2
              Opened: 1
              Closed: 1
              Failed: 1

            Metrics:
              Confidence: Count=2, Min=0.50, Max=1.00, Avg=0.75, Latest=1.00
            """,
            $"{telemetry.GetDiagnostics()}");
    }
}
