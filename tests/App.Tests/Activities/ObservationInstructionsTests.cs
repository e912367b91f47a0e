/*
 * Checks which instructions come before an observation, depending on the device and on the texts
 * that exist. Play loads only the terms it is given, with texts equal to their names, so a test
 * can tell from the screen which rule was chosen. Reaching a WaitingStep means that the
 * instructions are over. Hands stands in for the controllers and supplies the trigger presses.
 */
using Mirevo.Activities.Observing;
using Mirevo.Activities.Observing.Instructions;
using Mirevo.App.Tests.Dialogs;
using Mirevo.App.Tests.StepGraph;
using Mirevo.Controls;

namespace Mirevo.App.Tests.Activities;

public sealed class ObservationInstructionsTests : IDisposable
{
    private readonly DialogApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void WhoWearsAHeadsetTriesBothTriggersBeforeTheRules()
    {
        // The input has to be in the scene before the step asks for the triggers.
        var hands = new SceneObject("Hands").Add<Hands>();
        AppSettings.Features.VR = true;
        Play("title", "listenTo", "singleRule/vr", "choices", "prompt/vr");
        _app.App.WaitFor("Find the triggers");
        _app.App.Run(0.5);
        Assert.False(_app.App.FindButton("Continue")!.IsInteractable);
        hands.Pull(_app.App, HandType.Left);
        // One hand is not enough: Continue stays locked until the other trigger has been pulled
        // too.
        Assert.False(_app.App.FindButton("Continue")!.IsInteractable);
        hands.Pull(_app.App, HandType.Right);
        Assert.True(_app.App.FindButton("Continue")!.IsInteractable);
        _app.App.Press("Continue");
        _app.App.WaitFor("singleRule/vr");
        _app.App.Run(0.5);
        _app.App.Press("Continue");
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
    }

    [Fact]
    public void RulesForAMouseAreShownWhereThereAreAny()
    {
        // Both variants exist and the test does not turn VR on, so the desktop rule has to win.
        Play("title", "listenTo", "singleRule/vr", "singleRule/desktop", "choices", "prompt/vr", "prompt/desktop");
        _app.App.WaitFor("singleRule/desktop");
        Assert.Null(_app.App.Find("singleRule/vr"));
    }

    [Fact]
    public void RulesThatCannotBeShownKeepNobody()
    {
        // With a title but no rules the step has to end by itself, without a press.
        Play("title");
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
    }

    /// <param name="terms">The rules that there are; each reads like its term.</param>
    private void Play(params string[] terms)
    {
        var texts = new TermSource("test");
        texts.Add("en", terms.Select(static term => KeyValuePair.Create($"rules/{term}", term)));
        Localisation.LoadLocalisationFromScenario(texts);
        _app.Play(new ObservationInstructionsNode { ObservationData = new() { Rounds = [new ObservationRound()] }, TranslationID = "rules" });
    }

    private sealed class Hands : MVInput
    {
        /// <summary>
        /// Null means that no hand is pulling or letting go, and so equals neither hand in the
        /// checks below.
        /// </summary>
        private HandType? _down;
        private HandType? _up;

        /// <summary>
        /// Down and up are reported for one frame each, one after the other, as with a real
        /// trigger. The last frame runs with both cleared, so the next pull starts from rest.
        /// </summary>
        public void Pull(TestApp app, HandType hand)
        {
            _down = hand;
            app.RunFrame();
            (_down, _up) = (null, hand);
            app.RunFrame();
            _up = null;
            app.RunFrame();
        }

        public override bool GetDown(ButtonType button, HandType hand) => button == ButtonType.Trigger && hand == _down;

        public override bool GetUp(ButtonType button, HandType hand) => button == ButtonType.Trigger && hand == _up;
    }
}
