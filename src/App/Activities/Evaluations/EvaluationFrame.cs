using Mirevo.Engine.Timing;
using Mirevo.UI;

namespace Mirevo.Activities.Evaluations;

/// <summary>The surface that stays while the panels of a quiz or a questionnaire come and go; it grows and shrinks with them.</summary>
public sealed class EvaluationFrame : DialogUI
{
    public const float PaddingTop = 28;

    private const float ResizeSeconds = 0.2f;
    private const float FadeSeconds = 0.5f;
    private const float SpinnerSize = 40;

    private static readonly Vector2 _padding = new(2 * Space.Huge, PaddingTop + Space.Large);
    private static readonly Vector2 _empty = new(240, 2 * SpinnerSize);

    private Group _waitSpinner = null!;

    /// <summary>The highest that a panel can be.</summary>
    public static float Room => Metrics.ScreenHeight - 2 * Metrics.MarginY - _padding.Y;

    public ITween FadeSpinner(float opacity) => Tween
        .Float(_waitSpinner.Opacity, opacity, FadeSeconds, share => _waitSpinner.Opacity = share).Unscaled().For(_waitSpinner);

    /// <summary>Takes the size of a panel.</summary>
    public void Resize(Vector2 panel)
    {
        World.Tweens.Kill(this);
        Tween.Vector(Box.Size, panel + _padding, ResizeSeconds, SetSize).Ease(Ease.SineOut).Unscaled().For(this);
    }

    protected override void Build()
    {
        base.Build();
        (RoomView, Stage) = (RoomView.Veiled, Object.FindInParents<DialogStage>(inactive: true));
        Object.Add<Background>().Surface = Surface.Dialog;
        _waitSpinner = this.AddChild<Group>("WaitSpinner").Pin(Anchor.Centre).Sized(SpinnerSize, SpinnerSize);
        _waitSpinner.AddChild<Spinner>().Fill();
        _waitSpinner.Opacity = 0;
        SetSize(_empty);
    }

    private void SetSize(Vector2 size) => this.Sized(size.X, size.Y);
}
