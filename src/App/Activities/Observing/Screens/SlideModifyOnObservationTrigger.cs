using Mirevo.Engine;
using Mirevo.SceneStaging.Screens;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Observing.Screens;

/// <summary>Lets the behaviour that is seen during a flag stand out on a screen of the room, whether the flag was right or not.</summary>
public sealed class SlideModifyOnObservationTrigger : StepAddon
{
    private ObservationSequence? _sequence;

    public enum ActionType
    {
        /// <summary>The behaviour's text gets bold wherever the screen shows it.</summary>
        BoldSearchAndReplace,

        /// <summary>The screen has a list (<see cref="ListWithHighlightableElementsUI"/>) with the behaviour's key in it.</summary>
        HighlightList,
    }

    /// <summary>The name of the screen, such as "TV".</summary>
    public string TargetTVID { get; set; } = "";

    public ActionType Action { get; set; }

    /// <summary>The term above the texts of the behaviours.</summary>
    public string RootLocaleID { get; set; } = "observation";

    /// <summary>Null if the room has none of that name.</summary>
    public WorldSpaceDisplayScreen? TargetScreen { get; private set; }

    protected override void OnStart()
    {
        _sequence = Object.FindInParents<ObservationSequence>();
        if (_sequence is null)
        {
            Log.Error("Observation", "There is no observation sequence in the scene.");
            return;
        }
        _sequence.OnUserTrigger += Show;
        TargetScreen = ScriptTarget.Find(TargetTVID) as WorldSpaceDisplayScreen;
        if (TargetScreen is null)
            Log.Error("Observation", "Cannot find TV or it is not a WorldSpaceDisplayScreen.");
    }

    protected override void OnDestroy() => _sequence?.OnUserTrigger -= Show;

    private void Show(Observation? one)
    {
        if (one is null || !TargetScreen.Exists())
            return;
        if (Action == ActionType.HighlightList)
            TargetScreen.Object.FindInChildren<ListWithHighlightableElementsUI>()?.SetHighlight(one.Key, state: true);
        else if (Localisation.GetText($"{RootLocaleID}/{one.Key}") is { Length: > 0 } text)
            TargetScreen.SearchAndReplaceTextOnScreen(text, $"<b>{text}</b>");
    }
}
