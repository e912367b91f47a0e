using Mirevo.SceneStaging.Screens;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>
/// After each answer, the set with the most phrases in it gets a point; of equals, the first. Words that were heard badly do not
/// count, so the first set should be one that nobody can say. The screen in the room then
/// plays the animation of its id and score, such as "open_2".
/// </summary>
public class PhrasesAnalysisAddon : AnswerAddon
{
    private List<PhrasesSetInfo> _sets = [];

    /// <summary>Begins the terms with the phrases of each set.</summary>
    public string LocalisationID { get; set; } = "";

    public bool ShouldAnimate { get; set; } = true;

    protected override void OnStart()
    {
        base.OnStart();
        _sets = PhrasesSetInfo.FindAll(LocalisationID);
    }

    protected sealed override void OnAnswer()
    {
        if (_sets.Count == 0)
            return;
        var winner = Judge(_sets);
        if (ShouldAnimate)
            World.Scenes.Find<TVAnimationMaster>()?.StartAnimation($"{winner.ID}_{winner.Score}");
    }

    protected virtual PhrasesSetInfo Judge(IReadOnlyList<PhrasesSetInfo> sets)
    {
        var winner = sets.MaxBy(set => set.CountIn(ClearTranscript))!;
        winner.Add(1);
        return winner;
    }
}

/// <summary>The same without a screen.</summary>
public sealed class PhrasesCounterAddon : PhrasesAnalysisAddon
{
    public PhrasesCounterAddon() => ShouldAnimate = false;
}

/// <summary>The same, and a flag in the session's state tells which sets have won.</summary>
public class ZEL_PhrasesAnalysisAddon : PhrasesAnalysisAddon
{
    protected override PhrasesSetInfo Judge(IReadOnlyList<PhrasesSetInfo> sets)
    {
        var winner = base.Judge(sets);
        winner.SetFlag();
        return winner;
    }
}

/// <inheritdoc/>
public sealed class KOVA_M2_PhrasesAnalysisAddon : ZEL_PhrasesAnalysisAddon;
