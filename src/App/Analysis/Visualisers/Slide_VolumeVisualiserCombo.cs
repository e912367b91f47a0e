/*
 * Takes commands by name through SetCommand and passes them on to a graph and a spectrum, which
 * start and stop together, while triggers switch the animation. A take runs from Begin to End. The
 * stats of a take that set the scale are kept as JSON in the session, and Restore applies them at
 * a later start. Without a session nothing is kept or restored, but the graphs still run.
 */
using Mirevo.Engine.UI.Animation;
using Mirevo.Sessions;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Analysis.Visualisers;

/// <summary>Lets scripts run a graph and a spectrum of the voice. The first take sets the scale for all that follow in the unit.</summary>
public sealed class Slide_VolumeVisualiserCombo : ScriptTarget
{
    public const string CommandStop = "stop";
    public const string CommandStart = "start";
    public const string CommandStartCalibrate = "startCalibrate";
    public const string CommandClear = "clear";
    public const string CommandListen = "listen";

    private const string ProsodyStatsKeyRoot = "prosody_";

    /// <summary>
    /// Writing and reading share these settings, so that the property names match.
    /// </summary>
    private static readonly JsonSerializerSettings _format = new() { ContractResolver = new CamelCasePropertyNamesContractResolver() };

    private bool _recording;
    private bool _calibrated;
    private bool _restoreStats = true;

    public required AudioVisualiserUI VolumeVisualiserUI { get; init; }

    public required AudioFFTVisualiserUI FFTVisualiserUI { get; init; }

    public bool ShowHistoryOnStop { get; init; } = true;

    /// <summary>Graphs with the same one share their scale.</summary>
    public string AnalyticsID { get; init; } = "volume";

    /// <summary>Empty for the name of the object.</summary>
    public string ScriptTargetID { get; init; } = "";

    private string SessionStateKey => ProsodyStatsKeyRoot + AnalyticsID;

    private static Session? Session => ScenarioManager.Instance?.CurrentSession;

    public override string GetName() => ScriptTargetID.Length > 0 ? ScriptTargetID : base.GetName();

    public override void SetCommand(string command)
    {
        switch (command)
        {
            case CommandStartCalibrate:
                // Ends a take that may still run; otherwise Listen would ignore the new one and
                // its calibration.
                VolumeVisualiserUI.Clear();
                Begin(calibrate: true);
                break;
            // Until a clear, a start takes over the stored scale, including one that another graph
            // with the same AnalyticsID has stored since. After a clear nothing is restored, and
            // the takes calibrate until one has a voice in it.
            case CommandStart:
                if (_restoreStats)
                {
                    Restore();
                    _calibrated = true;
                }
                Begin(calibrate: !_calibrated);
                break;
            // A stop without a running take is ignored, so it neither redraws the history nor
            // triggers the reveal.
            case CommandStop when _recording:
                End();
                break;
            case CommandClear:
                VolumeVisualiserUI.Clear();
                (_calibrated, _restoreStats) = (false, false);
                Animate("listen");
                break;
            case CommandListen:
                _recording = false;
                Animate("listen");
                break;
        }
    }

    private void Begin(bool calibrate)
    {
        _recording = true;
        VolumeVisualiserUI.Listen(calibrate);
        FFTVisualiserUI.StartListening();
        Animate("speak");
    }

    private void End()
    {
        _recording = false;
        // Has to come before ShowHistory and SetState: it fits the range by which the history is
        // drawn, and fills in the average and deviation that are stored.
        VolumeVisualiserUI.Stop();
        if (ShowHistoryOnStop)
            VolumeVisualiserUI.ShowHistory();
        FFTVisualiserUI.StopListening();
        Animate("reveal");
        // A silent take is not stored and doesn't count as calibrated, so it can't set a scale
        // that no voice fits.
        if (_calibrated || !VolumeVisualiserUI.HasVoice)
            return;
        _calibrated = true;
        Session?.SetState(SessionStateKey, JsonConvert.SerializeObject(VolumeVisualiserUI.Stats, _format));
    }

    private void Restore()
    {
        // With nothing stored, the graph keeps the range it has.
        if (Session?.GetState(SessionStateKey) is { Length: > 0 } stored)
            VolumeVisualiserUI.UpdateGuidesAndRangeFromStats(JsonConvert.DeserializeObject<Stats>(stored, _format));
    }

    private void Animate(string trigger) => Object.Find<StateAnimator>()?.SetTrigger(trigger);
}
