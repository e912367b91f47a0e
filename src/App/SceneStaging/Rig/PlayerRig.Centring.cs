using Mirevo.UI.Recording;

namespace Mirevo.SceneStaging.Rig;

/// <content>With a headset, the learner's head may wander from its place in the room.</content>
public sealed partial class PlayerRig
{
    /// <summary>Metres before the limit at which the view begins to darken.</summary>
    private const float WarningBand = 0.1f;

    /// <summary>Metres that the head may be off while the application starts.</summary>
    private const float LaunchRadius = 0.4f;

    /// <summary>Seconds in the dark until the view is centred again.</summary>
    private const float Patience = 3;

    private float _outOfBoundsTimer;

    /// <summary>How far the head may move from the root, in metres: ahead, back, and up or down.</summary>
    public (float Forward, float Back, float Vertical) BoundRadius { get; private set; } = (0.5f, 0.3f, 0.3f);

    public bool BoundEnabled { get; private set; }

    /// <summary>Tells who stands in the dark how long that lasts.</summary>
    public CountdownUI? Countdown { get; init; }

    /// <summary>Centres the view behind a fade.</summary>
    /// <param name="affectAudio">The sound fades with the picture.</param>
    public void Recenter(bool affectAudio)
    {
        if (ScreenFade.Active is not { } fade)
        {
            PerformRecenter();
            return;
        }
        fade.FadeOut(FadeSeconds, Clear, affectAudio);

        void Clear()
        {
            PerformRecenter();
            fade.FadeIn(FadeSeconds, null, affectAudio);
        }
    }

    /// <summary>Brings the eyes onto the root, looking its way. Without a headset they never leave it.</summary>
    public void PerformRecenter()
    {
        if (!AppSettings.Features.VR || EyeTarget.Parent is not { } space)
            return;
        float turn = Transform.EulerAngles.Y - EyeTransform.EulerAngles.Y;
        space.Transform.LocalRotation *= Angles.FromEuler(0, turn, 0);
        space.Transform.Position += Transform.Position - EyeTransform.Position;
        OnRecenter?.Invoke();
    }

    public void SetHeadMovementBoundsFromCurrentPosition(float radiusHorizontalForward, float radiusHorizontalBack, float radiusVertical)
    {
        BoundRadius = (radiusHorizontalForward, radiusHorizontalBack, radiusVertical);
        BoundEnabled = true;
    }

    public void DisableBounds() => BoundEnabled = false;

    /// <summary>Darkens the view of who walks away from their place, and brings it back to them in the end. Call it once a frame.</summary>
    public void CheckBounds()
    {
        if (AppSettings.DisableBoundChecks)
            return;
        var way = EyeTransform.Position - Transform.Position;
        float distance = way.Length();
        if (AppSettings.AppIsLaunching)
        {
            if (distance > LaunchRadius && ScreenFade.Active is not { Fading: true })
                Recenter(affectAudio: true);
            return;
        }
        float radius = RadiusTowards(way);
        float dark = Math.Clamp((distance - radius + WarningBand) / WarningBand, 0, 1);
        Darken(dark);
        if (distance <= radius)
        {
            _outOfBoundsTimer = 0;
            Countdown?.StopCountdown();
            return;
        }
        _outOfBoundsTimer += World.Clock.Delta;
        Countdown?.StartCountdown();
        if (_outOfBoundsTimer <= Patience)
            return;
        _outOfBoundsTimer = 0;
        Recenter(affectAudio: false);
    }

    private float RadiusTowards(Vector3 way)
    {
        if (MathF.Abs(way.Y) > new Vector2(way.X, way.Z).Length())
            return BoundRadius.Vertical;
        return Vector3.Dot(Transform.Forward, way) < 0 ? BoundRadius.Back : BoundRadius.Forward;
    }

    private static void Darken(float share)
    {
        if (ScreenFade.Active is not { } fade)
            return;
        fade.FadeAdd = share;
        if (!fade.Fading)
            fade.AffectAudio = share == 0;
    }
}
