/*
 * Reads comma-separated scores from the session's state when the command "Replay" comes, and fills
 * one bar for each through ScoreBars. Scores belong to Categories by position, so both must keep
 * the same order; the shorter of the two ends the pairing.
 */
using System.Globalization;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Shows on "Replay" how the bars of an earlier conversation ended.</summary>
public sealed class ReplayBarsBasedOnCategory : ScriptTarget
{
    /// <summary>Holds pictures that appear with the bars.</summary>
    private const string Images = "ShowImages";

    public string TargetName { get; init; } = "QEN_Bars";

    public string TvAnimatorID { get; init; } = "FillLevel";

    public string AnimationTriggerID { get; init; } = "FillLevel";

    public float Min { get; set; }

    public float Max { get; set; } = 5;

    public List<string> Categories { get; init; } = ["A", "B", "C"];

    public bool Sparks { get; init; }

    public string SaveStateKey { get; init; } = UpdateBarsBasedOnCategory.Results;

    public override string GetName() => TargetName;

    public override void SetCommand(string command)
    {
        if (command == "Replay")
            Replay();
    }

    private void Replay()
    {
        string[] scores = ScenarioManager.Instance?.CurrentSession?.GetState(SaveStateKey)?.Split(',', StringSplitOptions.RemoveEmptyEntries) ?? [];
        // New for each replay, so bars fill from 0 again. With the defaults, "3,1,4" fills
        // FillLevelA to 0.6, FillLevelB to 0.2 and FillLevelC to 0.8.
        var bars = new ScoreBars(this, AnimationTriggerID, Min, Max);
        foreach (var (category, text) in Categories.Zip(scores))
        {
            // Text that is no whole number ends the replay here: later bars and the pictures are
            // left as they are.
            if (!int.TryParse(text, CultureInfo.InvariantCulture, out int score))
                return;
            bars.Fill($"{TvAnimatorID}{category}", score, Sparks);
        }
        if (scores.Length > 0 && TVAnimationMaster.FindOnScreens(Images) is { } images)
            images.Object.Children.ToList().ForEach(static image => image.ActiveSelf = true);
    }
}
