/*
 * Plays the application at random until it has been played for the minutes asked for, checking it
 * after each turn. Play loops over TakeTurn, or BeginSomething when just starts are wanted, then
 * has the inspection look around. Both end in GetOn, which reports a learner who is stuck and
 * restarts. The helpers share one app, one diary and one seeded Random, so an added or moved draw
 * changes what a given seed plays from there on. Restarts in here go through Restart, which keeps
 * the checks in step with the app.
 */
using Mirevo.Menus.Hub;
using Mirevo.Sessions;

namespace Mirevo.Monkey;

/// <summary>Plays in turns: a while of anything, then a while as somebody who wants to get on. Looks after each whether all is well.</summary>
internal sealed class Game : IDisposable
{
    /// <summary>
    /// English stands here twice, so that about half of the new learners get it.
    /// </summary>
    private static readonly string[] _languages = ["en", "en", "fr", "de"];

    /// <summary>
    /// Seconds per frame, from 60 frames a second down to fewer than two.
    /// </summary>
    private static readonly double[] _frameTimes = [1 / 60.0, FastApp.UsualFrame, 0.15, 0.6];

    private readonly Options _options;
    private readonly Random _random;
    private readonly Diary _diary;
    private readonly FastApp _app;
    private readonly Eyes _eyes;
    private readonly Troubles _troubles;
    private readonly Mischief _mischief;
    private readonly Learner _learner;
    private readonly Errands _errands;
    private readonly Inspection _inspection;
    /// <summary>
    /// Counts restarts; the start in the constructor of FastApp is not among them.
    /// </summary>
    private int _starts;

    public Game(Options options)
    {
        _options = options;
        _random = new Random(options.Seed);
        _diary = new Diary(options.IsVerbose);
        _app = new FastApp(_diary, options.Speaks);
        _eyes = new Eyes(_app);
        _troubles = new Troubles(_app);
        _mischief = new Mischief(_app, _eyes, _troubles, _diary, _random);
        _learner = new Learner(_app, _eyes, _diary, _random);
        _errands = new Errands(_app, _eyes, _troubles, _learner, _diary, _random);
        _inspection = new Inspection(_app, _eyes, _troubles, _learner, _diary);
        var haste = new Haste(_app, _learner, _diary, _random);
        // Raised from within the learner's own play, so both calls run the app further before the
        // learner goes on.
        _learner.Distracted += () =>
        {
            haste.DoOne();
            _inspection.CheckPauses();
        };
    }

    public IReadOnlyList<string> Findings => _diary.Findings;

    public string Summary =>
        $"{_app.Played / 3600:0.0} h with {_starts} starts, {_inspection.FinishedUnits} units finished, {Findings.Count} findings; "
        + $"turns in {string.Join(", ", _inspection.Units.Select(static one => $"{one.Key} {one.Value}"))}";

    public void Play()
    {
        while (_app.Played < _options.Minutes * 60)
        {
            // FastApp.Run returns at once in a world that is quitting, so a turn needs a new one.
            if (_app.World.IsQuitting)
                Restart(isNew: false);
            if (_options.OnlyStarts)
                BeginSomething();
            else
                TakeTurn();
            if (!_app.World.IsQuitting)
                _inspection.LookAround();
        }
        _inspection.CheckAccounts();
        _inspection.CompareMenus();
    }

    public void Dispose() => _app.Dispose();

    private void TakeTurn()
    {
        // The slow frames last through the mischief at most: Restart and GetOn both set the usual
        // ones again.
        _app.FrameTime = _options.IsSlow || _random.Next(6) == 0 ? 0.4 : FastApp.UsualFrame;
        // Chaos is a probability: 0.25 brings mischief in about a quarter of the turns.
        if (_random.NextDouble() < _options.Chaos)
            _mischief.Do(_random.Next(1, 25), longestWait: 4);
        // One turn in twelve restarts, and a third of those, one in 36, as somebody new.
        if (_random.Next(12) == 0)
            Restart(isNew: _random.Next(3) == 0);
        GetOn(_random.Next(20, 120));
        if (_random.Next(2) == 0 && !_app.World.IsQuitting)
            _errands.DoOne();
    }

    /// <summary>Somebody new begins a unit, and odd things happen while it starts.</summary>
    private void BeginSomething()
    {
        Restart(isNew: true);
        // First into the menu, then out of it into a unit. Each wait gives up after 90 played
        // seconds, so neither place is certain.
        _learner.GoesOnWhile(static () => !Eyes.IsInMenu);
        _learner.GoesOnWhile(static () => Eyes.IsInMenu);
        _app.FrameTime = _random.Pick(_frameTimes);
        _app.Run(_random.NextDouble() * 3);
        _mischief.Do(_random.Next(1, 12), longestWait: 0.5);
        GetOn(10);
    }

    private void GetOn(double seconds)
    {
        if (_app.World.IsQuitting)
            return;
        _app.FrameTime = FastApp.UsualFrame;
        // Troubles end before the learner is timed, so that "stuck" is not put down to them.
        _troubles.End();
        // Also true when the application quits meanwhile; Play then restarts it.
        if (_learner.GoesOn(seconds))
            return;
        _diary.Report("stuck", Eyes.Step, _eyes.AllText);
        if (!_learner.Leaves())
            _diary.Report("cannot leave", Eyes.Step);
        Restart(isNew: false);
    }

    /// <summary>As after a kill.</summary>
    private void Restart(bool isNew)
    {
        _starts++;
        _diary.Write($"  {_app.Played:0.0} start{(isNew ? " as somebody new" : "")}");
        _app.FrameTime = FastApp.UsualFrame;
        _troubles.Forget();
        // Accounts and session have to be read before the app restarts: that disposes of the world
        // and, for somebody new, deletes the folder with the database.
        _inspection.CheckAccounts();
        var session = ScenarioManager.Instance?.CurrentSession;
        if (isNew)
        {
            (_app.Language, _app.AsksForCode) = (_random.Pick(_languages), _random.Next(4) == 0);
            _app.Usage = _random.Pick(SettingsChoices.UsageModeOptions);
        }
        _app.Restart(isNew);
        if (isNew)
            _inspection.ForgetLearner();
        else
            _inspection.CheckKept(session);
    }
}
