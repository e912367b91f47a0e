/*
 * Builds an icon with a text beside it and changes their look through a StateAnimator. Build makes
 * the controls, and Show then sets the text and registers the animator under the behaviour's id,
 * by which ObservationAddon.Mark finds it to send the triggers "guessed" and "missed".
 */
using Mirevo.Engine.UI.Animation;
using Mirevo.SceneStaging.Screens;
using SkiaSharp;

namespace Mirevo.Activities.Observing.Screens;

/// <summary>A behaviour on a screen in the room. Unless it is visible from the start, it appears when it is over.</summary>
public sealed class ObservationRow : BoxComponent
{
    public const string Guessed = "guessed";
    public const string Missed = "missed";

    private const string Visible = "visible";

    private static readonly TypeStyle _style = new(17, 19);

    private Icon _sign = null!;
    private Text _text = null!;

    /// <param name="hidesMissed">Only what was noticed is listed.</param>
    public void Show(string id, string text, bool isVisible, bool hidesMissed = false)
    {
        _text.Value = text;
        var animator = Object.Add(new StateAnimator
        {
            States =
            [
                new("Hidden", Look(null, SKColors.Transparent)),
                new(Visible, Look(null, Palette.TextSoft)) { Trigger = Visible },
                new(Guessed, Look("check_circle", Palette.Positive, "observation_guessed")) { Trigger = Guessed },
                new(Missed, hidesMissed ? Look(null, SKColors.Transparent) : Look("cancel", Palette.Warning, "observation_missed")) { Trigger = Missed },
            ],
        });
        Object.Add(new TVAnimator { AnimationData = [new() { ID = id, Animator = animator }] });
        // Without this trigger the row stays in "Hidden", which has no trigger of its own, until
        // it is marked.
        if (isVisible)
            animator.SetTrigger(Visible);
    }

    protected override void Build()
    {
        Object.Add<Row>().Spacing = Space.Tiny;
        _sign = this.AddChild<Box>().Sized(Metrics.Icon, Metrics.Icon).AddIcon("check_circle");
        _text = this.AddText("", _style).Grow();
    }

    /// <summary>
    /// Makes a clip of zero length that sets the whole look in one step. Transparent doubles as the
    /// sign for hiding the row.
    /// </summary>
    private Clip Look(string? icon, SKColor colour, string? word = null) => new(0, (_, _) =>
    {
        // What is hidden leaves no gap.
        _text.Object.ActiveSelf = _sign.Object.Parent!.ActiveSelf = colour != SKColors.Transparent;
        // Only the icon is switched off here, not the sized box around it, so the text does not
        // shift when a sign appears later.
        _sign.Object.ActiveSelf = icon is not null;
        (_sign.Name, _sign.Colour) = (icon ?? _sign.Name, colour);
        _sign.Description = word is null ? "" : Localisation.GetText($"screen_reader/{word}");
        // With a sign, the colour goes to the sign and the text takes the normal one; without a
        // sign, the text carries the colour itself.
        _text.Colour = icon is null ? colour : Palette.Text;
    });
}
