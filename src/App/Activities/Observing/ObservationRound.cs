using Mirevo.Engine.Packs.Assets;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Activities.Observing;

/// <summary>
/// One look at the scene, and what there is to notice. What the learner noticed stays here until the round is played again.
/// </summary>
public sealed record ObservationRound : DataRecord
{
    public enum PopupDisplayOptions
    {
        Icon,
        Text,
    }

    /// <summary>What follows when the learner wants to see a behaviour again.</summary>
    public enum ReplayResponses
    {
        /// <summary>Only the explanation.</summary>
        Popup,

        /// <summary>Only the moment.</summary>
        Script,

        /// <summary>The moment, then the explanation.</summary>
        ScriptAndPopup,
    }

    /// <summary>The learner tells positive behaviour, on the left, from negative.</summary>
    public bool Categorised { get; init; }

    /// <summary>The results of such a round stand in two columns.</summary>
    public bool CategorisedAnalysis { get; init; } = true;

    /// <summary>There is one button, and all behaviours are neutral.</summary>
    public bool ShowNeutralButton { get; init; }

    /// <summary>Flags run out; those of a categorised round always do.</summary>
    public bool UseLives { get; init; }

    /// <summary>How many flags there are; 0 leaves what the round before has left.</summary>
    public int RoundLives { get; init; }

    /// <summary>For whoever edits it.</summary>
    public bool CorrectAfterRewatch { get; init; }

    /// <summary>A table of the behaviours on a screen in the room shows them from the start.</summary>
    public bool VisibleOnScreen { get; init; }

    /// <summary>The learner may go on without seeing the results.</summary>
    public bool PreAnalysisPopup { get; init; }

    public CategorisedOption CategorisedOptions { get; init; } = new();

    public List<Observation> Observations { get; init; } = [];

    public ReplayResponses ReplayResponse { get; init; }

    /// <summary>After a moment was seen from elsewhere, the view shows everybody again.</summary>
    public bool ReframeAvatarsAfterReplay { get; init; } = true;

    /// <summary>How many behaviours the learner noticed for what they are.</summary>
    public int CurrentScore => Observations.Count(static one => one.UserCorrectlyObserved);

    public int MaxScore => Observations.Count;

    /// <summary>Flags can run out.</summary>
    internal bool CountsFlags => UseLives || Categorised;

    /// <summary>Null if there is none; of several, the first.</summary>
    public Observation? GetObservation(string id) => Observations.Find(one => one.Key == id);

    internal IEnumerable<string> FindProblems(ScriptSection scene)
    {
        if (CountsFlags && RoundLives > 0 && RoundLives < MaxScore)
            yield return $"a round has {MaxScore} behaviours, but only {RoundLives} flags";
        foreach (var one in Observations)
        {
            foreach (string part in one.SpeechPartIDs.Where(part => scene.GetIndexByID(part) < 0))
                yield return $"behaviour \"{one.Key}\": there is no line \"{part}\" in the scene";
            if (one.SpeechPartIDs.Count == 0)
                yield return $"behaviour \"{one.Key}\" has no line";
            else if (scene.Parts.Count > 0 && one.SpeechPartIDs.Contains(scene.Parts[^1].Id))
                yield return $"behaviour \"{one.Key}\" is in the last line, so nobody has time to notice it";
            int first = scene.GetIndexByID(one.SpeechPartIDs.FirstOrDefault(""));
            if (first > 0 && Observations.Find(other => other != one && other.SpeechPartIDs.Contains(scene.Parts[first - 1].Id)) is { } before)
                yield return $"behaviour \"{one.Key}\" follows \"{before.Key}\" without an ordinary line between them";
        }
    }

    /// <summary>What stands on the buttons of a categorised round.</summary>
    /// <param name="LeftIcon">Names an icon of the interface.</param>
    public sealed record CategorisedOption(
        PopupDisplayOptions PopupDisplayOptions = PopupDisplayOptions.Icon, string LeftIcon = "", string RightIcon = "");
}
