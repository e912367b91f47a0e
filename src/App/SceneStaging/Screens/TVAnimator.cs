using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Animation;

namespace Mirevo.SceneStaging.Screens;

/// <summary>A part of a screen in the room that moves when the screen's <see cref="TVAnimationMaster"/> says so.</summary>
public sealed class TVAnimator : BoxComponent
{
    public enum AnimationType
    {
        None,
        Fade,
        Move,
        Scale,
        Animator,
    }

    public List<AnimationClass> AnimationData { get; init; } = [];

    /// <summary>Changes the texts of this name on all screens.</summary>
    public static void ChangeText(string id, string newText)
    {
        foreach (var part in World.Current.Scenes.FindAll<TVAnimator>())
        {
            if (part.Object.Name == id)
                part.Object.Find<Text>()?.Value = newText;
        }
    }

    /// <summary>Begins all steps with this id, each after its own delay.</summary>
    public void DoAnimation(string id)
    {
        foreach (var step in AnimationData)
        {
            if (step.ID == id)
                Begin(step);
        }
    }

    private void Begin(AnimationClass step)
    {
        switch (step.AnimationType)
        {
            case AnimationType.Fade:
                var group = Object.GetOrAdd<Group>();
                Run(step, new(step.FadeStart), new(step.FadeEnd), value => group.Opacity = value.X);
                break;
            case AnimationType.Move:
                Run(step, step.StartPos, step.EndPos, value => Box.Position = value);
                break;
            case AnimationType.Scale:
                Run(step, step.StartScale, step.EndScale, value => Transform.LocalScale = new Vector3(value, 1));
                break;
            case AnimationType.Animator:
                step.Animator?.SetTrigger(step.ID);
                break;
        }
    }

    private void Run(AnimationClass step, Vector2 from, Vector2 to, Action<Vector2> set)
    {
        set(from); // At once, however long the delay is.
        Tween.Vector(from, to, step.Duration, set).Delay(step.Delay).Unscaled().For(this);
    }

    public sealed record AnimationClass
    {
        public required string ID { get; set; }

        public AnimationType AnimationType { get; init; }

        public float FadeStart { get; init; }

        public float FadeEnd { get; init; } = 1;

        /// <summary>Reference pixels from the place that the layout gives, y up.</summary>
        public Vector2 StartPos { get; init; }

        public Vector2 EndPos { get; init; }

        public Vector2 StartScale { get; init; }

        public Vector2 EndScale { get; init; }

        /// <summary>Gets the id as a trigger.</summary>
        public StateAnimator? Animator { get; init; }

        /// <summary>Seconds.</summary>
        public float Duration { get; init; } = 1;

        public float Delay { get; init; }
    }
}
