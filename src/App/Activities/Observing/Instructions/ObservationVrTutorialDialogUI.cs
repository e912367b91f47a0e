/*
 * Has the learner try the trigger of each hand before the button lets them go on. Fill creates one
 * TriggerTest per hand, each of which watches its own controller, and Update enables the button
 * when both have passed. Continue then stores in the session that the tutorial was seen, and
 * requests the rules as the next panel.
 */
using Mirevo.Controls;
using Mirevo.Sessions;
using Mirevo.UI;

namespace Mirevo.Activities.Observing.Instructions;

/// <summary>The learner pulls both triggers, so that they know where those are.</summary>
public sealed class ObservationVrTutorialDialogUI : ObservationInstructionsDialog<ObservationVrTutorialPanelData>
{
    private readonly List<TriggerTest> _tests = [];
    private Button _continue = null!;

    protected override void Fill(ObservationVrTutorialPanelData data)
    {
        this.AddText(data.Title, TypeStyle.Title);
        // Empty instructions are left out, so a tutorial can have fewer than the four that the
        // sequence looks up.
        foreach (string instruction in data.Instructions.Where(static text => text.Length > 0))
            this.AddText(instruction);
        var hands = this.AddRow(Space.Normal, Align.Centre);
        foreach (var hand in new[] { HandType.Left, HandType.Right })
            _tests.Add(new SceneObject($"{hand}", hands.Object).Add(new TriggerTest(hand)));
        var end = this.AddRow(align: Align.End);
        _continue = end.AddButton(data.ButtonText, Continue, ControlStyle.Primary);
        _continue.IsInteractable = false;
    }

    protected override void Update()
    {
        // Once enabled, the button stays so, and the tests are no longer asked.
        if (!_continue.IsInteractable)
            _continue.IsInteractable = _tests.TrueForAll(static test => test.IsPassed);
    }

    private void Continue()
    {
        // Read by the sequence the next time it starts, which then skips the tutorial unless it is
        // forced. Saving comes after setting, or the stored session would lack the new state.
        ScenarioManager.Instance?.CurrentSession?.SetState(ObservationInstructionsSequence.OBSERVATION_INTRO_WAS_PLAYED, $"{true}");
        ScenarioManager.Instance?.SaveCurrentSessionToLocalStorage();
        MVLogger.Log("User has seen observation intro", LogClassification.Step);
        // The request has to be in place before the sequence finds its machine stopped with
        // nothing waiting, or it would end without showing the rules.
        Hide(() => Sequence.RequestPanel(ObservationInstructionsPanelType.Rules));
    }

    /// <summary>A controller that lights up while its trigger is pulled, and gets a tick afterwards.</summary>
    private sealed class TriggerTest(HandType hand) : BoxComponent
    {
        private Background _ground = null!;
        private Icon _tick = null!;

        /// <summary>
        /// Goes from false to true once and is never reset, so the hands can be tried one after the
        /// other.
        /// </summary>
        public bool IsPassed { get; private set; }

        protected override void Build()
        {
            var column = Object.Add<Column>();
            column.Padding = Space.Small;
            _ground = Object.Add<Background>();
            _ground.Surface = Surface.Inset;
            // Without any input device the picture is asked for type None.
            new SceneObject("Controller", Object).Add(new ControllerPicture(MVInput.Current?.GetControllerType() ?? ControllerType.None));
            _tick = this.AddIcon("check_circle", Metrics.IconLarge, Palette.Positive).Pin(Anchor.TopRight, Space.Tiny, Space.Tiny);
            _tick.Box.IsFree = true;
            _tick.Object.ActiveSelf = false;
        }

        protected override void Update()
        {
            // After passing, further pulls give no vibration or light. While there is no input,
            // the test simply waits.
            if (IsPassed || MVInput.Current is not { } input)
                return;
            if (input.GetDown(ButtonType.Trigger, hand))
            {
                input.Haptic(HapticType.Confirm, hand);
                _ground.Surface = ControlStyle.CardChosen.Normal.Surface;
            }
            // Letting go is what passes the test, so the highlight lasts for as long as the
            // trigger is held.
            if (!input.GetUp(ButtonType.Trigger, hand))
                return;
            IsPassed = true;
            _ground.Surface = Surface.Inset;
            _tick.Object.ActiveSelf = true;
        }
    }
}
