/*
 * A single number, Amount, drives the look: scripts and code ask for an end state, and Apply
 * writes it into the meshes below the object. Vanishing and glowing share that number, and
 * _vanishes tells which of them it stands for. Show, Hide and the Embody calls go through
 * SetTransitionEffect, which tweens Amount or, in Fade mode, swaps behind a dark screen. The
 * Instant calls go through Switch, which spares the learner's own body unless told otherwise; the
 * Prep calls go straight to Apply.
 */
using System.Collections;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Triggers;

namespace Mirevo.Avatars;

/// <summary>
/// Lets somebody or something come, go, or glow while the learner enters it. Where effects are unwanted, the view goes dark
/// for that.
/// </summary>
public sealed class Reveal : ScriptTarget
{
    /// <summary>Seconds for each way through the dark.</summary>
    private const float FadeSeconds = 0.6f;

    /// <summary>
    /// Gathered in Apply when a change starts from 0 and kept until Amount is back at 0, so meshes
    /// added in between are not touched.
    /// </summary>
    private MeshRenderer[] _renderers = [];
    private bool _vanishes;

    /// <summary>From 0, as usual, to 1: gone, or glowing.</summary>
    public float Amount { get; private set; }

    /// <summary>Seconds.</summary>
    public float TransitionDuration { get; init; } = 3;

    /// <summary>What scripts call it.</summary>
    public string Path { get; init; } = "";

    /// <summary>The object's name and "/" stand before the path.</summary>
    public bool AddGameObjectNameToPath { get; init; }

    public bool HideOnStart { get; init; }

    public override string GetName() => AddGameObjectNameToPath ? $"{Object.Name}/{Path}" : Path;

    public override void SetCommand(string command)
    {
        switch (command)
        {
            case "show":
                Show();
                break;
            case "hide":
                Hide();
                break;
            case "embodyIn":
                EmbodyIn();
                break;
            case "embodyOut":
                EmbodyOut();
                break;
            case "instantShow" or "instantShowUser":
                InstantShow(isUser: command.EndsWith("User", StringComparison.Ordinal));
                break;
            case "instantHide" or "instantHideUser":
                InstantHide(isUser: command.EndsWith("User", StringComparison.Ordinal));
                break;
        }
    }

    public void Show(bool skipFading = false) => SetTransitionEffect(vanishes: true, 0, skipFading, isShown: true);

    public void Hide(bool skipFading = false) => SetTransitionEffect(vanishes: true, 1, skipFading, isShown: false);

    /// <summary>The learner enters this body.</summary>
    public void EmbodyIn() => SetTransitionEffect(vanishes: false, 1, skipFading: true, isShown: true);

    public void EmbodyOut() => SetTransitionEffect(vanishes: false, 0, skipFading: true, isShown: true);

    /// <summary>
    /// Waits by the clock and not for the tween, so it lasts as long in Fade mode, where EmbodyIn
    /// changes nothing.
    /// </summary>
    public IEnumerator EmbodyInCR()
    {
        EmbodyIn();
        yield return Wait.Seconds(TransitionDuration);
    }

    public IEnumerator EmbodyOutCR()
    {
        EmbodyOut();
        yield return Wait.Seconds(TransitionDuration);
    }

    /// <summary>Makes it ready for <see cref="EmbodyIn"/>.</summary>
    public void PrepEmbodyIn() => Apply(vanishes: false, 0);

    public void PrepEmbodyOut() => Apply(vanishes: false, 1);

    /// <param name="isUser">Also if the learner is in this body.</param>
    public void InstantShow(bool isUser) => Switch(0, isUser);

    public void InstantHide(bool isUser) => Switch(1, isUser);

    protected override void OnStart()
    {
        if (HideOnStart)
            InstantHide(isUser: false);
    }

    /// <summary>
    /// Without isUser, a body that the learner is in stays as it is; an object with no Avatar is
    /// changed either way.
    /// </summary>
    private void Switch(float amount, bool isUser)
    {
        if (isUser || Object.Find<Avatar>() is not { EmbodiedByUser: true })
            Apply(vanishes: true, amount);
    }

    private void SetTransitionEffect(bool vanishes, float end, bool skipFading, bool isShown)
    {
        // Starts from the present Amount and takes the full duration whatever the distance: 0.5 to
        // 1 also lasts 3 s by default. skipFading has no say here.
        if (TransitionManager.Type != TransitionManager.TransitionType.Fade)
            Tween.Float(Amount, end, TransitionDuration, amount => Apply(vanishes, amount)).Ease(Ease.Linear).For(this);
        else if (!skipFading && ScreenFade.Active is { } fade)
            fade.FadeOut(FadeSeconds, affectAudio: false, onComplete: () =>
            {
                // Runs once the view is dark, so the sudden change is not seen.
                Switch(isShown ? 0 : 1, isUser: false);
                fade.FadeIn(FadeSeconds, affectAudio: false);
            });
    }

    private void Apply(bool vanishes, float amount)
    {
        // Tests the old Amount, so it has to come before the assignment below; otherwise a jump
        // from 0 to 1 would find no meshes to hide.
        if (Amount == 0)
            _renderers = [.. Object.FindAllInChildren<MeshRenderer>()]; // Clothes may have changed since.
        (_vanishes, Amount) = (vanishes, amount);
        foreach (var renderer in _renderers.Where(static one => one.Exists()))
        {
            for (int slot = 0; slot < renderer.Materials.Length; slot++)
                Set(renderer.OwnMaterial(slot));
            // A vanishing mesh is switched off only once amount reaches 1; a glowing one stays on
            // throughout.
            renderer.Enabled = !vanishes || amount < 1;
        }
    }

    private void Set(Material material)
    {
        material.SetSwitch("Revealing", Amount > 0); // Costs nothing at rest.
        // Smoothstep, slow at both ends: 0.25 gives about 0.16, and 0.5 gives 0.5.
        material.SetFloat("Intensity", Amount * Amount * (3 - (2 * Amount)));
        material.SetFloat("AlphaControl", _vanishes ? 1 : 0);
    }
}
