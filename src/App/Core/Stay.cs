using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>
/// The time that a learner spends at this computer, and that in a unit. Settings in the layer of that name last as long, and so does
/// what is kept here: nobody has to take it back, on whichever way the learner goes.
/// </summary>
public sealed class Stay
{
    private readonly Dictionary<Type, object> _kept = [];
    private readonly Layer _settings;
    private readonly Stay? _within;

    private Stay(Layer settings, Stay? within = null) => (_settings, _within) = (settings, within);

    /// <summary>Until they sign out, or somebody else signs in.</summary>
    public static Stay OfLearner => Both.Current.OfLearner;

    /// <summary>
    /// From when they have chosen a unit until they are out of it, with an introduction that comes before. Whoever goes on from a
    /// checkpoint begins a new one, as if they had just come.
    /// </summary>
    public static Stay InUnit => Both.Current.InUnit;

    /// <summary>The one that is kept of a kind, new when it is asked for first.</summary>
    public T Get<T>() where T : class, new() => _kept.TryGetValue(typeof(T), out object? known) ? (T)known : Keep(new T());

    /// <summary>Keeps something in place of the last of its kind.</summary>
    public T Keep<T>(T item) where T : class
    {
        _kept[typeof(T)] = item;
        return item;
    }

    public void End()
    {
        _within?.End();
        foreach (var work in _kept.Values.OfType<IDisposable>().ToList())
            work.Dispose();
        _kept.Clear();
        ConfigManager.Reset(_settings);
    }

    private sealed class Both
    {
        public Both() => OfLearner = new Stay(Layer.Learner, InUnit);

        public static Both Current => World.Current.Services.Find<Both>() ?? World.Current.Services.Add(new Both());

        public Stay OfLearner { get; }

        public Stay InUnit { get; } = new(Layer.Unit);
    }
}
