using Mirevo.Core.Settings;
using Mirevo.Engine.Scenes;
using Mirevo.Menus.Hub;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Monkey;

/// <summary>Whether all is well after a turn.</summary>
internal sealed class Inspection
{
    /// <summary>Seconds between two measurements of the menu.</summary>
    private const double MenuPause = 240;

    private const double MostGrowth = 30e6;
    private const int MostMoreObjects = 300;

    private readonly FastApp _app;
    private readonly Eyes _eyes;
    private readonly Learner _learner;
    private readonly Diary _diary;
    private readonly HashSet<(string? Learner, string Unit)> _finished = [];
    private readonly List<(double Time, long Memory, int Objects)> _menus = [];

    public Inspection(FastApp app, Eyes eyes, Troubles troubles, Learner learner, Diary diary)
    {
        (_app, _eyes, _learner, _diary) = (app, eyes, learner, diary);
        app.ErrorShown += popup =>
        {
            if (!troubles.ExplainErrors)
                diary.Report("error without a cause", popup.Message.ReplaceLineEndings(" "));
        };
    }

    /// <summary>How many turns ended in each unit.</summary>
    public Dictionary<string, int> Units { get; } = [];

    public int FinishedUnits { get; private set; }

    /// <summary>Somebody new begins with nothing.</summary>
    public void ForgetLearner() => _finished.Clear();

    public void LookAround()
    {
        if (Eyes.IsInUnit && ScenarioManager.Instance?.CurrentUnitInfo is { } unit)
            Units[unit.ID] = Units.GetValueOrDefault(unit.ID) + 1;
        CheckPauses();
        CheckFinished();
        if (Eyes.IsInMenu && (_menus.Count == 0 || _app.Played - _menus[^1].Time > MenuPause))
            _menus.Add((_app.Played, GC.GetTotalMemory(forceFullCollection: true), _app.World.Scenes.FindAll<Component>(inactive: true).Count));
    }

    /// <summary>In the last third of all visits, the menu needs no more than in the second.</summary>
    public void CompareMenus()
    {
        int part = _menus.Count / 3;
        if (part < 3)
            return;
        var (second, last) = (_menus[part..(2 * part)], _menus[(2 * part)..]);
        long memory = last.Min(static one => one.Memory) - second.Min(static one => one.Memory);
        int objects = last.Min(static one => one.Objects) - second.Min(static one => one.Objects);
        if (memory > MostGrowth || objects > MostMoreObjects)
            _diary.Report("growth", $"{memory / 1e6:0} MB, {objects} components");
    }

    /// <summary>Whoever sees no panel must be able to go on.</summary>
    private void CheckPauses()
    {
        for (int i = 0; i < 3; i++)
        {
            if (IsPauseExplained())
                return;
            if (i == 1)
                _learner.EndPause();
            _app.Run(4);
        }
        _diary.Report("paused for nobody", Eyes.Step, _eyes.AllText);
    }

    private bool IsPauseExplained() =>
        !(AppSettings.SoftPaused || AppSettings.HardPaused) || _eyes.FindPanels().Count > 0 || SafeSpaceUI.Instance is { AlreadyActive: true }
        || _app.World.IsQuitting;

    /// <summary>What was finished stays so until the learner begins it anew.</summary>
    private void CheckFinished()
    {
        if (UserProfileManager.Instance?.UserProfile is not { } profile)
            return;
        if (profile.ID is not null || _learner.HasEnteredCode)
            _finished.RemoveWhere(static one => one.Learner is null);
        _learner.HasEnteredCode = false;
        foreach (string unit in _diary.TakeRestarted())
            _finished.Remove((profile.ID, unit));
        foreach (string? id in profile.ModuleProgression.GetStartedModules())
        {
            var unit = (profile.ID, id!);
            if (profile.ModuleProgression.HasCompletedAny(id!))
                FinishedUnits += _finished.Add(unit) ? 1 : 0;
            else if (_finished.Remove(unit))
                _diary.Report("no longer finished", id!);
        }
    }
}
