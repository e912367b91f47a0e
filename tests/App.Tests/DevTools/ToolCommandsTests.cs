/*
 * Tries developer tools that are reached through the console, and the listing that voice analysis
 * writes for debugging. The application is launched first, since the commands are typed into its
 * console service. The listing is computed directly from hand-made timings.
 */
using System.Globalization;
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Takes;
using Mirevo.DevTools;
using Mirevo.DevTools.Overlays;
using Mirevo.Voice.Recognition;

namespace Mirevo.App.Tests.DevTools;

public sealed class ToolCommandsTests : IDisposable
{
    private readonly TestApp _app = new();

    public ToolCommandsTests()
    {
        _app.Launch();
        _app.RunFrame();
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TheConsoleShowsToolsAndTakesThemAwayAgain()
    {
        // The same commands run in both rounds: the first adds the tools and the second removes
        // them.
        foreach (bool isThere in new[] { true, false })
        {
            Type("VoiceDebugUI");
            Type("DebugFilmMode");
            _app.RunFrame();
            Assert.Equal((isThere, isThere), (_app.World.Scenes.Find<VoiceDebugUI>() is not null, _app.World.Scenes.Find<DebugFilmMode>() is not null));
        }
        Type("GetDiagnostics");
        Assert.Contains(_app.Lines, static line => line.Text.Contains("=== Diagnostics Report ("));
    }

    [Fact]
    public void EachWordIsListedWithItsTimeAndSound()
    {
        CultureInfo.CurrentCulture = new CultureInfo("de-DE"); // Whose commas would part the figures.
        // The word lasts from 1 to 1.9. The pitches at 1.2 and 1.5 belong to it, the one exactly
        // at its start and the one at 2 do not. A blank line closes the entry.
        var voice = new VoiceMetadata
        {
            WordTimings = [new WordTiming("well", 1, 1.9f)],
            PitchTimings = [new(90, 1), new(110, 1.2f), new(120, 1.5f), new(130, 2)],
            VolumeTimings = [new(-20, 1.1f)],
        };
        string end = Environment.NewLine;
        Assert.Equal($"well{end}1,1.9{end}Pitch,110,120{end}DB,-20{end}{end}", PerformanceAnalysisHelper.GetDebugOutput(voice));
    }

    private void Type(string line) => _app.World.Services.Get<DeveloperConsole>().Execute(line);
}
