using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Swap;

/// <summary>
/// A ball of light that closes around somebody's head and opens again. From within, it closes from the edges of the view to
/// its middle.
/// </summary>
public sealed class MirevoVfx : Component
{
    /// <summary>Seconds.</summary>
    public const float Length = 1.9f;

    private const float ClosingTime = 0.85f;
    private const float OpeningTime = 0.8f;

    /// <summary>Metres: the eyes of whom it surrounds are well within.</summary>
    private const float Radius = 0.55f;

    private MeshRenderer _light = null!;
    private ITween? _move;

    public enum ViewMode
    {
        /// <summary>Around whom the learner leaves.</summary>
        FirstPerson,

        /// <summary>Around whom they enter.</summary>
        ThirdPerson,
    }

    public event Action<ViewMode>? OnEffectStarted;

    /// <summary>Nothing can be seen through it for a moment.</summary>
    public event Action<ViewMode>? OnSphereFullyOpaque;

    public event Action<ViewMode>? OnEffectFinished;

    /// <summary>To be made below the person.</summary>
    public static Template Template { get; } = new("Change of body", static root => root.Add<MirevoVfx>());

    public ViewMode CurrentViewMode { get; private set; }

    public bool IsPlaying => _move is { IsDone: false };

    public void PlayEffect(ViewMode viewMode)
    {
        _move?.Kill();
        CurrentViewMode = viewMode;
        OnEffectStarted?.Invoke(viewMode);
        _move = Tween.Float(0, 1, ClosingTime, Close).Ease(Ease.SineInOut).For(this).Then(() =>
        {
            OnSphereFullyOpaque?.Invoke(viewMode);
            _move = Tween.Float(1, 0, OpeningTime, Close).Ease(Ease.SineInOut).Delay(Length - ClosingTime - OpeningTime)
                .For(this).Then(() => OnEffectFinished?.Invoke(viewMode));
        });
    }

    protected override void OnCreate()
    {
        _light = Veil.AddTo(Object, Radius);
        Close(0);
    }

    private void Close(float share) => Veil.Close(_light, share);
}
