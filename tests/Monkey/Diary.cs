using System.Text.RegularExpressions;
using Mirevo.Engine;

namespace Mirevo.Monkey;

/// <summary>What was done and logged lately, on whatever thread, and what was found.</summary>
internal sealed class Diary(bool isVerbose)
{
    /// <summary>Lines that a finding shows.</summary>
    private const int TrailLength = 260;

    private const int LongestLine = 700;

    private static readonly Regex _restart = new("unitInfo: ([^,]+),.*restartUnit: True|Removing sessions");

    private readonly Lock _lock = new();
    private readonly Queue<string> _trail = [];
    private readonly List<string> _findings = [];
    private readonly List<string> _restarted = [];

    /// <summary>Each kind once, without its numbers.</summary>
    public IReadOnlyList<string> Findings
    {
        get
        {
            lock (_lock)
                return [.. _findings];
        }
    }

    /// <summary>The units that the learner has chosen to begin anew since this was last asked. An empty one stands for all: they have gone.</summary>
    public string[] TakeRestarted()
    {
        lock (_lock)
        {
            string[] taken = [.. _restarted];
            _restarted.Clear();
            return taken;
        }
    }

    /// <summary>Nobody presses anything now, so that nothing may be chosen.</summary>
    public bool ExpectsNoChoice { get; set; }

    public void Write(string line)
    {
        lock (_lock)
        {
            _trail.Enqueue(line.Length > LongestLine ? line[..LongestLine] : line);
            if (_trail.Count > TrailLength)
                _trail.Dequeue();
        }
        if (isVerbose)
            Console.WriteLine(line);
    }

    public void Read(LogLine line)
    {
        Write($"    {line.Message}");
        if (_restart.Match(line.Text) is { Success: true } match)
        {
            lock (_lock)
                _restarted.Add(match.Groups[1].Value);
        }
        if (ExpectsNoChoice && line.Text.Contains("User selected option"))
            Report("chosen by nobody", line.Text);
        if (line.Text.Contains("Transcript updated") && line.Text.Contains(Voice.WordAside))
            Report("took what was said aside for an answer", line.Text);
        if (line.Error is { } error)
            Report("exception", $"{line.Message}: {error.GetType().Name}: {error.Message}{FindPlace(error)}", $"{error}");
    }

    public void Report(string kind, string text, string details = "")
    {
        string finding = $"{kind}: {string.Concat(text.Where(static one => !char.IsDigit(one)))}";
        string trail;
        lock (_lock)
        {
            if (_findings.Contains(finding))
                return;
            _findings.Add(finding);
            trail = string.Join('\n', _trail);
        }
        Console.WriteLine($"FINDING {kind}: {text}\n{details}\n{trail}\nEND");
    }

    private static string FindPlace(Exception error) =>
        error.StackTrace?.Split('\n').FirstOrDefault(static one => one.Contains("Mirevo", StringComparison.Ordinal))?.Split(" in ")[0] ?? "";
}
