using Mirevo.Analysis.Local;

namespace Mirevo.Analysis.Panels;

/// <summary>
/// Shows one side of an answer that was judged on this device. Whoever hosts it calls <see cref="Init"/> once, makes its
/// button from what it tells then, and switches <see cref="PanelObject"/> on and off.
/// </summary>
public interface IAnalysisPanel
{
    /// <summary>Its name in the icon font, for the button.</summary>
    string Icon { get; }

    /// <summary>There is something to show.</summary>
    bool Ready { get; }

    SceneObject PanelObject { get; }

    ScoreCriteria.GradeType OverallScore { get; }

    /// <summary>The result in a few words, or why there is none.</summary>
    string Statistic { get; }

    /// <summary>What others notice, and what to try; empty where that needs the whole panel.</summary>
    string Summary => "";

    /// <summary>The result comes later, from a service.</summary>
    bool UsesWebResponse => false;

    void Init(AnalysisData analysisData, AnalysisPanel panel, AnalysisUIConfig analysisUIConfig);

    /// <param name="actAsAHomePage">Nothing lies behind the panel: its button leads on.</param>
    void SetCloseAction(Action action, bool actAsAHomePage);
}
