using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;

namespace Mirevo.Core;

/// <summary>Covers what its camera sees with a colour, and takes the sound along. Changes of place hide behind it.</summary>
public sealed class ScreenFade : ScriptTarget
{
    /// <summary>Panels with a higher order stay readable above it.</summary>
    public const int DrawingOrder = 500;

    private int _newest;

    /// <summary>The fade of the camera that shows the learner's view.</summary>
    public static ScreenFade? Active => ActiveFade.Of(World.Current).Fade is { } fade && fade.Exists() ? fade : null;

    /// <summary>0 is clear, 1 is covered.</summary>
    public float Amount { get; set; }

    /// <summary>More of it, from those who darken the view for a reason of their own.</summary>
    public float FadeAdd { get; set; }

    public Vector4 Color { get; set; } = new(0, 0, 0, 1);

    /// <summary>Begins covered and clears within <see cref="FadeTime"/>.</summary>
    public bool FadeOnStart { get; set; } = true;

    /// <summary>Seconds.</summary>
    public float FadeTime { get; set; } = 2;

    /// <summary>Takes the loudness of everything in decibels.</summary>
    public Action<float>? SetVolume { get; set; }

    public bool AffectAudio { get; set; } = true;

    public bool Fading { get; private set; }

    public void FadeIn(float duration = 0.5f, Action? onComplete = null, bool affectAudio = true) =>
        Fade(0, duration, onComplete, affectAudio);

    public void FadeOut(float duration = 0.5f, Action? onComplete = null, bool affectAudio = true) =>
        Fade(1, duration, onComplete, affectAudio);

    /// <summary>Goes on while game time stands still.</summary>
    public void FadeIn_PF(float duration = 0.5f, Action? onComplete = null, bool affectAudio = true) =>
        Fade(0, duration, onComplete, affectAudio).Unscaled();

    /// <summary>Goes on while game time stands still.</summary>
    public void FadeOut_PF(float duration = 0.5f, Action? onComplete = null, bool affectAudio = true) =>
        Fade(1, duration, onComplete, affectAudio).Unscaled();

    public IEnumerator FadeInCR(float fadeTime = 0.5f, bool affectAudio = true)
    {
        yield return Fade(0, fadeTime, null, affectAudio);
    }

    public IEnumerator FadeOutCR(float fadeTime = 0.5f, bool affectAudio = true)
    {
        yield return Fade(1, fadeTime, null, affectAudio);
    }

    public override void SetCommand(string command)
    {
        if (command == "fadein")
            FadeIn();
        else if (command == "fadeout")
            FadeOut();
    }

    protected override void OnCreate()
    {
        if (FadeOnStart)
            Amount = 1;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ActiveFade.Of(World).Fade = this;
    }

    protected override void OnStart()
    {
        if (FadeOnStart)
            FadeIn(FadeTime);
    }

    protected override void LateUpdate()
    {
        TakeOver();
        float amount = Amount + FadeAdd;
        if (amount > 0)
            World.Services.Find<Renderer>()?.Overlay.Cover(Color with { W = amount }, DrawingOrder);
        if (AffectAudio)
            SetVolume?.Invoke(Decibels(amount));
    }

    private static float Decibels(float amount) => amount > 0.9999f ? -80 : -30 * Math.Max(amount, 0);

    /// <summary>The newest fade owns the screen; older ones only call back on time.</summary>
    private Tween<float> Fade(float end, float duration, Action? onComplete, bool affectAudio)
    {
        int number = ++_newest;
        AffectAudio = affectAudio;
        Fading = true;
        return Tween.Float(Amount, end, duration, amount => Show(amount, number)).For(this).Then(() =>
        {
            Fading &= number != _newest;
            onComplete?.Invoke();
        });
    }

    private void Show(float amount, int number)
    {
        if (number == _newest)
            Amount = amount;
    }

    /// <summary>The main camera's fade is the active one, whatever was enabled since.</summary>
    private void TakeOver()
    {
        if (Object.Tag == Camera.MainTag && Object.Find<Camera>() is { IsRunning: true })
            ActiveFade.Of(World).Fade = this;
    }

    private sealed class ActiveFade
    {
        public ScreenFade? Fade { get; set; }

        public static ActiveFade Of(World world) =>
            world.Services.Find<ActiveFade>() ?? world.Services.Add(new ActiveFade());
    }
}
