namespace Mirevo.Core.Settings;

/// <summary>Where a configuration value comes from; the later ones win.</summary>
public enum Layer
{
    /// <summary>The deployment option.</summary>
    Static,

    /// <summary>Device settings and choices that are kept.</summary>
    Persistent,

    /// <summary>This run only.</summary>
    Volatile,

    /// <summary>All of them, seen from above. Nothing is stored here.</summary>
    Combined,

    /// <summary>The part of the volatile one that ends with <see cref="Stay.OfLearner"/>.</summary>
    Learner,

    /// <summary>The part that ends with <see cref="Stay.InUnit"/>, before the others.</summary>
    Unit,

    /// <summary>
    /// Where people's own choices are set: on a shared computer they end with whoever is signed in, else they hold for all, and from
    /// now on.
    /// </summary>
    Own,
}
