using Mirevo.Engine;

namespace Mirevo.Activities.Observing.Screens;

/// <summary>Lists the behaviours of the first round on the screen, in its two columns, and marks each.</summary>
public sealed class DisplayObservationSlideTable : ObservationAddon
{
    /// <summary>The names of the columns.</summary>
    public const string LeftColumn = "Observations_Left";
    public const string RightColumn = "Observations_Right";

    private const int MostObservations = 10;

    private bool _populated;

    /// <summary>Behaviours of one kind fill the left column up to <see cref="MaxPerColumnOverride"/>, not half of them.</summary>
    public bool OverrideMaxPerColumnSingleCategory { get; set; }

    public int MaxPerColumnOverride { get; set; }

    /// <summary>Only what was noticed is listed, and the rest stays open until the learner sees the results.</summary>
    public bool HidesMissed { get; set; }

    /// <summary>The rows are on the screen already.</summary>
    public bool PrePopulated { get; set; }

    protected override void OnRound()
    {
        if (_populated || PrePopulated || Sequence.ObservationData.Rounds.FirstOrDefault() is not { } round)
            return;
        if (FindProblem(round) is { } problem)
        {
            Log.Error("Observation", problem);
            return;
        }
        var (left, right) = (World.Scenes.FindObject(LeftColumn), World.Scenes.FindObject(RightColumn));
        if (left is null || right is null)
        {
            Log.Error("Observation", $"The screen has no \"{(left is null ? LeftColumn : RightColumn)}\"");
            return;
        }
        Fill(round, left, right);
        Screen?.FindAllTVAnimatorsInChildren();
        _populated = true;
    }

    protected override void OnNoticed(Observation one) => Mark(one, ObservationRow.Guessed);

    protected override void OnComplete(Observation? one)
    {
        if (one is { Detected: false })
            Mark(one, ObservationRow.Missed);
    }

    private static string? FindProblem(ObservationRound round) => round.Observations.Select(static one => one.Category).Distinct().Count() switch
    {
        _ when round.MaxScore > MostObservations => "Too many observations to display correctly on the TV",
        0 => "There is no categories in the observation round. Are the observations missing in the observation round asset file?",
        > 2 => "There might be more than 2 categories in the observation and there is no space to display all of them on the TV slide. "
            + "Please check the observation round asset file.",
        _ => null,
    };

    private void Fill(ObservationRound round, SceneObject left, SceneObject right)
    {
        foreach (var earlier in left.FindAllInChildren<ObservationRow>().Concat(right.FindAllInChildren<ObservationRow>()))
            earlier.Object.DestroyNow();
        var groups = round.Observations.GroupBy(static one => one.Category).ToList();
        int most = OverrideMaxPerColumnSingleCategory ? MaxPerColumnOverride : (round.MaxScore + 1) / 2;
        foreach (var one in groups.SelectMany(static group => group))
        {
            bool isLeft = groups.Count == 1 ? left.Children.Count < most : one.Category == Observation.CategoryEnum.Positive;
            var row = new SceneObject(one.Key, isLeft ? left : right).Add<ObservationRow>();
            row.Show(one.Key, Localisation.GetText($"{Sequence.ObservationData.ID}/{one.Key}"), round.VisibleOnScreen, HidesMissed);
        }
        right.Get<Box>().Grow = right.Children.Count > 0 ? 1 : 0; // Alone, the left column may be as wide as both.
    }
}
