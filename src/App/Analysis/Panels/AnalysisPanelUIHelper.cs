/*
 * Picks the text for a missing result, testing needed VR first, then needed internet, and falling
 * back to insufficient data when neither applies.
 */
namespace Mirevo.Analysis.Panels;

public static class AnalysisPanelUIHelper
{
    /// <summary>Why a panel has no result.</summary>
    public static string SetErrorStatusText(bool requiresInternet, bool requiresVR) => Localisation.GetText(
        requiresVR && !AppSettings.Features.VR ? "dialog/analysis/notAvailable/noVR"
        : requiresInternet && !AppSettings.Features.Internet ? "dialog/analysis/notAvailable/noInternet"
        : "dialog/analysis/notAvailable/insufficentData");
}
