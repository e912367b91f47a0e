using Mirevo.Core.Settings;
using Mirevo.Engine.UI;
using Mirevo.LocalServices;

namespace Mirevo.Monkey;

/// <summary>What learners can lose for a while: network, microphone, the window. An error then has a cause.</summary>
internal sealed class Troubles(FastApp app)
{
    private static readonly Fault _noNetwork = new() { Path = "", Calls = 500, Cut = true };

    private double _end;
    private bool _isOffline;

    /// <summary>Somewhere else than at the window, which may pause.</summary>
    public bool IsAway { get; private set; }

    public bool ExplainErrors => _isOffline || app.Played < _end;

    public string SwitchNetwork()
    {
        _isOffline = !_isOffline;
        AppSettings.Features.Internet = !_isOffline;
        app.Backend.Faults?.Clear();
        if (_isOffline)
            app.Backend.Faults?.Add(_noNetwork);
        Last(60);
        return _isOffline ? "network goes" : "network comes";
    }

    public string FailCalls(int calls)
    {
        app.Backend.Faults?.Add(new Fault { Path = "", Calls = calls, Status = 503 });
        Last(60);
        return $"{calls} calls fail";
    }

    public string SwitchMicrophone()
    {
        app.Microphone.IsPluggedIn = !app.Microphone.IsPluggedIn;
        Last(30);
        return $"microphone {(app.Microphone.IsPluggedIn ? "in" : "out")}";
    }

    public string SwitchWindow(bool isMinimised)
    {
        IsAway = !IsAway;
        app.World.SetFocus(!IsAway);
        app.World.SetPaused(IsAway && isMinimised);
        return $"{(IsAway ? "away from" : "back at")} the window{(IsAway && isMinimised ? ", minimised" : "")}";
    }

    /// <summary>All that was taken away is there again, but for the microphone.</summary>
    public void End()
    {
        app.Hands.LetGo();
        if (IsAway)
            SwitchWindow(isMinimised: false);
        if (_isOffline)
            SwitchNetwork();
        app.Backend.Faults?.Clear();
        UserInterface.Of(app.World).OtherScreenSize = null;
        app.Run(1);
    }

    /// <summary>Whoever starts again has network and window.</summary>
    public void Forget()
    {
        (_isOffline, IsAway) = (false, false);
        Last(20);
    }

    private void Last(double seconds) => _end = Math.Max(_end, app.Played + seconds);
}
