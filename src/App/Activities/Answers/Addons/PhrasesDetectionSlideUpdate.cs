using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Screens;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>While the learner speaks, each phrase of a set fills its gauge on the screen in the room a little more.</summary>
public sealed class PhrasesDetectionSlideUpdate : AnswerAddon
{
    private const float Seconds = 0.5f;

    private List<PhrasesSetInfo> _sets = [];

    /// <summary>Begins the terms with the phrases of each set.</summary>
    public string LocalisationID { get; set; } = "";

    /// <summary>The number that gauges show. With "_" and the id of a set behind it, it is the id of the gauge.</summary>
    public string AnimationID { get; set; } = "";

    /// <summary>How many phrases leave a gauge empty, and how many fill it.</summary>
    public float MinWords { get; set; }

    public float MaxWords { get; set; } = 5;

    protected override void OnStart()
    {
        base.OnStart();
        _sets = PhrasesSetInfo.FindAll(LocalisationID);
    }

    protected override void OnPhrase(string phrase, bool isClear)
    {
        if (!isClear)
            return;
        foreach (var set in _sets)
        {
            int before = set.Score;
            set.Add(set.CountIn(phrase));
            if (set.Score > before && World.Scenes.Find<TVAnimationMaster>()?.FindAnimator($"{AnimationID}_{set.ID}") is { } gauge)
            {
                Tween.Float(ShareOf(before), ShareOf(set.Score), Seconds, share => gauge.SetNumber(AnimationID, share))
                    .Ease(Ease.QuarticInOut).For(this);
            }
        }
    }

    private float ShareOf(int words) => (words - MinWords) / (MaxWords - MinWords);
}
