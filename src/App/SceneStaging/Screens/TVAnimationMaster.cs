using Mirevo.Engine;
using Mirevo.Engine.UI.Animation;
using Mirevo.Sessions;

namespace Mirevo.SceneStaging.Screens;

/// <summary>On the root of a screen in the room: plays animations of its parts by name.</summary>
public sealed class TVAnimationMaster : BoxComponent
{
    private const float WatermarkStrength = 0.5f;

    public List<TVAnimator> TVAnimators { get; private set; } = [];

    /// <summary>What moves the first part that knows the id, on the first screen of the room that has one.</summary>
    public static StateAnimator? FindOnScreens(string id) =>
        World.Current.Scenes.FindAll<TVAnimationMaster>().Select(screen => screen.FindAnimator(id)).FirstOrDefault(static found => found is not null);

    /// <summary>The same on this screen.</summary>
    public StateAnimator? FindAnimator(string id) =>
        TVAnimators.SelectMany(static part => part.AnimationData).FirstOrDefault(step => step.ID == id)?.Animator;

    /// <summary>Looks for the parts again, after some were added or replaced.</summary>
    public void FindAllTVAnimatorsInChildren() => TVAnimators = Object.FindAllInChildren<TVAnimator>();

    /// <summary>Parts that do not know the id stay as they are.</summary>
    public void StartAnimation(string id)
    {
        foreach (var animator in TVAnimators)
            animator.DoAnimation(id);
    }

    /// <summary>Puts a faint text into the lower corner.</summary>
    public void CreateWatermark(string watermarkText)
    {
        var watermark = this.AddText(watermarkText, TypeStyle.Small, Palette.TextSoft.Fade(WatermarkStrength));
        watermark.Pin(Anchor.BottomRight, Space.Normal, Space.Tiny).Box.IsFree = true;
    }

    protected override void OnCreate()
    {
        FindAllTVAnimatorsInChildren();
        if (ScenarioManager.Instance?.CurrentScenario?.SlideBank is { EnableWatermark: true } slides)
            CreateWatermark(slides.WatermarkText);
    }
}
