using Mirevo.Engine.UI.Theme;
using Mirevo.Sessions.Units;
using SkiaSharp;

namespace Mirevo.Sessions.Choosing;

/// <summary>What a card says about its unit.</summary>
internal readonly record struct UnitStatus(string Icon, string Text, SKColor Colour)
{
    public static UnitStatus Of(UnitInfo unit)
    {
        if (unit.IsDownloading())
            return new("download", $"{unit.DownloadPercentage:P0}", Palette.Text);
        if (unit.UpdateAvailable)
            return Named("sync", "update", Palette.Warning);
        if (!unit.IsDownloaded())
            return Named("download", "download", Palette.Accent);
        return UserProfileManager.Instance?.UserProfile.ModuleProgression.Get(unit.ID, null, null) switch
        {
            >= 100 => Named("check_circle", "completed", Palette.Positive),
            > 0 => Named("play_arrow", "continue", Palette.Accent),
            _ => Named("play_arrow", "play", Palette.Accent),
        };
    }

    private static UnitStatus Named(string icon, string term, SKColor colour) =>
        new(icon, Localisation.GetText($"unitList/status/{term}"), colour);
}
