/*
 * Compares the state of the application with what the run has seen so far, and reports differences
 * to the diary. LookAround follows each turn, CheckBeginning runs when a unit starts, and Game
 * calls CheckKept, ForgetLearner and CheckAccounts around restarts. What was begun and finished is
 * remembered per learner, where null stands for somebody without an account; CheckFinished holds
 * the stored progress against it. The checks for pauses and darkness run the app while they wait,
 * so the state may have moved on when they return. CompareMenus needs the measurements of a whole
 * run and comes last.
 */
using Dapper;
using Microsoft.Data.Sqlite;
using Mirevo.Controls;
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Scenes;
using Mirevo.Menus.Hub;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Saving;
using Mirevo.Voice.Sounds;
using Mirevo.Voice.Surroundings;

namespace Mirevo.Monkey;

/// <summary>Whether all is well after a turn.</summary>
internal sealed class Inspection
{
    /// <summary>Seconds between two measurements of the menu.</summary>
    private const double MenuPause = 240;

    /// <summary>
    /// Bytes, so 30 MB.
    /// </summary>
    private const double MostGrowth = 30e6;
    private const int MostMoreObjects = 300;

    private readonly FastApp _app;
    private readonly Eyes _eyes;
    private readonly Troubles _troubles;
    private readonly Learner _learner;
    private readonly Diary _diary;
    /// <summary>
    /// Keyed by the ID of the profile, whereas _begun takes the account from Signature.
    /// </summary>
    private readonly HashSet<(string? Learner, string Unit)> _finished = [];
    private readonly HashSet<(string? Learner, string Unit)> _begun = [];
    /// <summary>
    /// In the order of played time, which CompareMenus relies on.
    /// </summary>
    private readonly List<(double Time, long Memory, int Objects)> _menus = [];

    public Inspection(FastApp app, Eyes eyes, Troubles troubles, Learner learner, Diary diary)
    {
        (_app, _eyes, _troubles, _learner, _diary) = (app, eyes, troubles, learner, diary);
        // Comes from an event in the middle of a frame, so CheckBeginning must look without
        // running the app.
        app.UnitStarts += CheckBeginning;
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
    public void ForgetLearner()
    {
        // Both sets go together, since the stored progress they describe was deleted with the old
        // folder. Units and FinishedUnits stay, as they count over the whole run.
        _finished.Clear();
        _begun.Clear();
    }

    public void LookAround()
    {
        // Counted before the checks below, which may run the app on into another unit.
        if (Eyes.IsInUnit && ScenarioManager.Instance?.CurrentUnitInfo is { } unit)
            Units[unit.ID] = Units.GetValueOrDefault(unit.ID) + 1;
        CheckPauses();
        CheckDark();
        CheckFinished();
        // A full collection comes first, so that garbage does not count as growth. It is slow,
        // which is one more reason to measure only after a pause.
        if (Eyes.IsInMenu && (_menus.Count == 0 || _app.Played - _menus[^1].Time > MenuPause))
            _menus.Add((_app.Played, GC.GetTotalMemory(forceFullCollection: true), _app.World.Scenes.FindAll<Component>(inactive: true).Count));
    }

    /// <summary>In the last third of all visits, the menu needs no more than in the second.</summary>
    public void CompareMenus()
    {
        // With 10 measurements a part is 3: the first three are left out as warming up, 3 to 5 are
        // the second third, and 6 to 9 the last. Fewer than 9 are too few to compare.
        int part = _menus.Count / 3;
        if (part < 3)
            return;
        var (second, last) = (_menus[part..(2 * part)], _menus[(2 * part)..]);
        // The lowest value of each third counts, so a single peak is no growth.
        long memory = last.Min(static one => one.Memory) - second.Min(static one => one.Memory);
        int objects = last.Min(static one => one.Objects) - second.Min(static one => one.Objects);
        if (memory > MostGrowth || objects > MostMoreObjects)
            _diary.Report("growth", $"{memory / 1e6:0} MB, {objects} components");
    }

    /// <summary>Whatever has ended the application, what was reached in the unit is still there.</summary>
    /// <param name="before">What was played then, if anything.</param>
    public void CheckKept(Session? before)
    {
        // Progress is compared just for the same signed-in account on a computer that is not
        // shared; guests are left out.
        if (before is null || AppSettings.SharedDevice || UserProfileManager.Instance is not { UserProfile: { Type: not UserProfile.UserType.Guest } profile }
            || profile.ID != before.UserID)
            return; // They are signed out by now.
        // A session that is not found counts as 0 checkpoints, so it is reported if any had been
        // passed before.
        int kept = ScenarioManager.Instance?.GetSession(LocalSessionID.Of(before))?.PassedCheckpoints.Count ?? 0;
        if (kept < before.PassedCheckpoints.Count)
            _diary.Report("lost progress", $"{before.ScenarioID}: {kept} of {before.PassedCheckpoints.Count} checkpoints");
    }

    /// <summary>Whatever was played before, a unit begins as if it were the first.</summary>
    private void CheckBeginning()
    {
        // Noted before anything is checked, because CheckFinished takes progress in a unit that
        // was not begun here for somebody else's.
        _begun.Add((Signature.Account, ScenarioManager.Instance!.CurrentScenario!.ID));
        var mixer = AudioSystem.Of(_app.World).Mixer;
        // Whether speech can be expected to work. If so, typing instead of speaking must be off,
        // unless the learner or the computer has stored it as a choice.
        bool isHeard = _app.Microphone.IsPluggedIn && AppSettings.VoiceRecognitionAllowed && !_troubles.ExplainErrors
            && Localisation.Language == "en"; // Without a speech model.
        (string What, bool IsWell)[] all =
        [
            ("language of talks", ConfigManager.FindIn(Layer.Unit, Keys.RoleplayLanguage) is null),
            ("typing", !Keys.VoiceAlternativeInput.Value || !isHeard
                || ConfigManager.Get(Keys.VoiceAlternativeInput, layer: Layer.Persistent) == $"{true}"
                || ConfigManager.FindIn(Layer.Learner, Keys.VoiceAlternativeInput) == $"{true}"), // Their choice on a shared computer.
            ("pauses", _troubles.IsAway || IsPauseExplained()),
            ("menus", AppSettings.MenusAllowed),
            ("questions about oneself", AppSettings.AnalyticsEnabled),
            ("input", !UIInput.LockUIPresses && !LookLock.Of(_app.World).IsHeld),
            ("directions of sounds", !AudioSpatialization.Override),
            .. Enum.GetValues<Mixer.Group>().Select(group => ($"volume of {group}", mixer.TryGetVolume($"{group}", out float now)
                && MathF.Abs(now - Mixer.CalculateDBFromLinear(Mixer.GetConfigVolumeForGroup(group))) < 0.1f)),
        ];
        // Each failed entry gets a report of its own. A volume fails if the mixer does not know
        // the group, or if it is 0.1 dB or more from the configured one.
        foreach (var (what, _) in all.Where(static one => !one.IsWell))
            _diary.Report("left by what played before", what);
    }

    /// <summary>No account keeps what somebody else has typed.</summary>
    public void CheckAccounts()
    {
        if (!File.Exists(_app.Database))
            return;
        // Read-only, as the application may have the database open. Without pooling the file is
        // closed on disposal, so that a restart can delete the folder.
        using var connection = new SqliteConnection($"Data Source={_app.Database};Mode=ReadOnly;Pooling=False");
        // Saved sessions and submissions are read alike, each as an account and the text kept for
        // it.
        var kept = connection.Query<(string Account, string? Text)>(
            "SELECT User, Snapshot FROM Sessions UNION ALL SELECT Sender, Content FROM Submissions");
        foreach (var (account, text) in kept)
        {
            if (Signature.FindOther(text ?? "", account) is { } other)
                _diary.Report("kept for somebody else", $"what {other} typed, for {account}", text!);
        }
    }

    /// <summary>Whoever sees no panel must be able to go on.</summary>
    public void CheckPauses()
    {
        // Looks three times, four seconds apart, since a panel may still be opening or closing.
        for (int i = 0; i < 3; i++)
        {
            // A hard pause passes too: the learner ends that one with the pause button.
            if (IsPauseExplained() || PauseControl.IsHard)
                return;
            _app.Run(4);
        }
        _diary.Report("paused for nobody", Eyes.Step, _eyes.AllText);
    }

    /// <summary>Scenes change behind a dark view, which takes a moment.</summary>
    private void CheckDark()
    {
        for (int i = 0; i < 5; i++)
        {
            // A panel in front of the dark is fine, as the learner can act on it.
            if (ScreenFade.Active is not { Amount: > 0.9f } || _eyes.FindPanels().Count > 0 || _app.World.IsQuitting)
                return;
            _app.Run(4);
        }
        _diary.Report("dark", Eyes.Step, _eyes.AllText);
    }

    /// <summary>
    /// A soft pause needs something visible to end it: a panel or the safe space. Without a soft
    /// pause there is nothing to explain.
    /// </summary>
    private bool IsPauseExplained() =>
        !AppSettings.SoftPaused || _eyes.FindPanels().Count > 0 || SafeSpaceUI.Instance is { AlreadyActive: true }
        || _app.World.IsQuitting;

    /// <summary>What was finished stays so until the learner begins it anew.</summary>
    private void CheckFinished()
    {
        if (UserProfileManager.Instance?.UserProfile is not { } profile)
            return;
        // Signing in may move progress from nobody to an account, so what nobody had finished is
        // no longer expected. The flag is cleared below, so one entered code counts for one check.
        if (profile.ID is not null || _learner.HasEnteredCode)
            _finished.RemoveWhere(static one => one.Learner is null);
        _learner.HasEnteredCode = false;
        // An empty name stands for all units of this learner. These have to go before the loop
        // below, or a unit begun anew would be reported as no longer finished.
        foreach (string unit in _diary.TakeRestarted())
            _finished.RemoveWhere(one => one.Learner == profile.ID && (unit.Length == 0 || one.Unit == unit));
        foreach (string? id in profile.ModuleProgression.GetStartedModules())
        {
            var unit = (profile.ID, id!);
            // Progress begun without an account is accepted as well, since it may have been taken
            // along at sign-in.
            if (!_begun.Contains((Signature.Account, id!)) && !_begun.Contains((null, id!)))
                _diary.Report("somebody else's progress", $"{id} for {profile.ID}");
            // Add is true for a new entry only, so a unit found finished after five turns counts
            // once. It counts again if it was removed in between.
            if (profile.ModuleProgression.HasCompletedAny(id!))
                FinishedUnits += _finished.Add(unit) ? 1 : 0;
            else if (_finished.Remove(unit) && !AppSettings.SharedDevice)
                _diary.Report("no longer finished", id!);
        }
    }
}
