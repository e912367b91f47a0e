/*
 * Shows the flag controls of an observation round. Fill rebuilds the row for each round and passes
 * presses on to the sequence; ShowLives then updates the counter that Fill created, so Fill has to
 * come first. Flags stay disabled after Fill until IsReady is set. With a headset the row holds
 * only captions, so there are no buttons to enable.
 */
using Mirevo.Engine.UI.Animation;
using Mirevo.UI;

namespace Mirevo.Activities.Observing;

/// <summary>
/// Below the scene: a button for each kind of behaviour, and how many flags are left. With a headset the triggers take the
/// place of the buttons.
/// </summary>
public sealed class FlagsPopup : PopupUI
{
    /// <summary>Reference pixels from the lower edge, for captions that leave room for it.</summary>
    public const float CaptionsAbove = Metrics.MarginY + Height + Space.Small;

    private const float Height = 64;
    private const float ButtonWidth = 224;
    private const float CounterWidth = 144;
    private const float PulseScale = 1.25f;

    /// <summary>
    /// Shared by all popups, as the states hold no reference to a particular one. The scale follows
    /// half a sine wave: 1 at share 0, 1.25 at share 0.5, and 1 again at share 1, so the number
    /// ends at its normal size.
    /// </summary>
    private static readonly AnimatorState[] _pulses =
    [
        new("Resting"),
        new("Pulsing", new Clip(0.3f, static (box, share) => Scale(box, 1 + (PulseScale - 1) * MathF.Sin(share * MathF.PI)))) { Trigger = "pulse" },
    ];

    /// <summary>
    /// Only buttons that can be pressed; it stays empty with a headset.
    /// </summary>
    private readonly List<Control> _buttons = [];
    private Row _row = null!;
    private Text _lives = null!;
    private StateAnimator _pulse = null!;

    /// <summary>Flags can be raised now.</summary>
    public bool IsReady { set => _buttons.ForEach(button => button.IsInteractable = value); }

    /// <param name="exercise">Id of the exercise, for the texts.</param>
    public void Fill(string exercise, ObservationRound round, ObservationSequence sequence)
    {
        // Controls of the previous round go first, and the list is cleared with them, or IsReady
        // would still reach for destroyed buttons.
        Scenegraph.DestroyImmediateChildren(_row.Object);
        _buttons.Clear();
        var options = round.CategorisedOptions;
        bool hasIcons = options.PopupDisplayOptions == ObservationRound.PopupDisplayOptions.Icon;
        if (round.Categorised)
            AddFlag($"{exercise}/observationUI/leftCategory", hasIcons ? options.LeftIcon : "", () => sequence.Press_PositiveButton(false));
        else
            AddFlag($"{exercise}/observationUI/singleCategory", "", () => sequence.Press_NeutralButton(false));
        // Added even for a round without lives, only hidden, so that ShowLives has a text and an
        // animator to work with. Standing between the two calls of AddFlag, it separates the left
        // category from the right one.
        AddCounter(isShown: round.RoundLives > 0);
        if (round.Categorised)
            AddFlag($"{exercise}/observationUI/rightCategory", hasIcons ? options.RightIcon : "", () => sequence.Press_NegativeButton(false));
        IsReady = false;
    }

    public void ShowLives(int lives)
    {
        _lives.Value = $"{lives}";
        _pulse.SetTrigger("pulse");
    }

    protected override void Build()
    {
        _row = Object.Add<Row>();
        _row.Padding = Space.Tiny;
        Object.Add<Background>().Surface = Surface.Strip;
        this.Sized(height: Height).Pin(Anchor.Bottom, y: Metrics.MarginY);
    }

    private static void Scale(Box box, float scale)
    {
        // With reduced motion the number still changes, but keeps its size.
        if (!UserInterface.Of(box.World).ReducesMotion)
            box.Transform.LocalScale = new Vector3(scale, scale, 1);
    }

    private void AddFlag(string term, string icon, Action raise)
    {
        string label = Localisation.GetText(term);
        // A headset gets the caption alone: the action is not used, and nothing is added to the
        // list of buttons.
        if (AppSettings.Features.VR)
        {
            var name = _row.AddText(label, TypeStyle.Label).Sized(ButtonWidth);
            name.Align = Align.Centre;
            return;
        }
        var button = _row.AddButton(label, raise, icon: icon.Length > 0 ? icon : null);
        // The height leaves the row's padding free above and below.
        _buttons.Add(button.Sized(ButtonWidth, Height - 2 * Space.Tiny));
    }

    private void AddCounter(bool isShown)
    {
        // A hidden counter also gets width 0.
        var counter = _row.AddColumn().Sized(isShown ? CounterWidth : 0);
        counter.Object.ActiveSelf = isShown;
        var number = counter.AddRow(Space.Tiny, Align.Centre);
        number.AddIcon("flag", colour: Palette.Accent);
        _lives = number.AddText("", TypeStyle.Title);
        _pulse = _lives.Object.Add(new StateAnimator { States = _pulses });
        counter.AddText(Localisation.GetText("observation/flagsLeft"), TypeStyle.Small, Palette.TextSoft).Align = Align.Centre;
    }
}
