/*
 * Condenses a unit's state into three values that can be compared, and turns them into the icon,
 * text and colour of a card's label.
 */
using Mirevo.Engine.UI.Theme;
using Mirevo.Sessions.Units;
using SkiaSharp;

namespace Mirevo.Sessions.Choosing;

/// <summary>What a card says about its unit.</summary>
/// <param name="Downloaded">The share that is here, 0 to 1.</param>
/// <param name="Progress">Percent that the learner has played.</param>
internal readonly record struct UnitStatus(float Downloaded, bool IsOutdated, float Progress)
{
    /// <summary>
    /// Without a user profile the progress counts as 0.
    /// </summary>
    public static UnitStatus Of(UnitInfo unit) => new(
        unit.DownloadPercentage,
        unit.UpdateAvailable,
        UserProfileManager.Instance?.UserProfile.ModuleProgression.Get(unit.ID, null, null) ?? 0);

    /// <summary>
    /// The first match wins, so an update goes before everything else. A share of 0.4 shows as a
    /// percentage whatever the progress; only at 1 does progress decide, where 100 gives
    /// "completed", 30 "continue" and 0 "play".
    /// </summary>
    public (string Icon, string Text, SKColor Colour) Describe() => this switch
    {
        { IsOutdated: true } => Named("sync", "update", Palette.Warning),
        { Downloaded: 0 } => Named("download", "download", Palette.Accent),
        { Downloaded: < 1 } => ("download", $"{Downloaded:P0}", Palette.Text),
        { Progress: >= 100 } => Named("check_circle", "completed", Palette.Positive),
        { Progress: > 0 } => Named("play_arrow", "continue", Palette.Accent),
        _ => Named("play_arrow", "play", Palette.Accent),
    };

    private static (string Icon, string Text, SKColor Colour) Named(string icon, string term, SKColor colour) =>
        (icon, Localisation.GetText($"unitList/status/{term}"), colour);
}
