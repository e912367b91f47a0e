/*
 * Checks a step in which another character takes over the learner's seat to show a model answer.
 * The test notes seats and camera direction, plays the step until the answer is spoken, and then
 * either lets it finish or aborts it. Both ways must restore the same state, because a learner
 * left unseen or in the wrong seat would spoil the steps that follow.
 */
using Mirevo.App.Tests.SceneStaging;
using Mirevo.Avatars;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Watching;
using Mirevo.Engine.Drawing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Dialogs;

public sealed class ModelInterventionTests : IDisposable
{
    private readonly Stage _stage = new();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverShowedAnAnswerGivesTheLearnerTheirSeatBack(bool toTheEnd)
    {
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace", "Walter"));
        var (learner, walter) = (Stage.People.UserAvatar!, Stage.People.GetAvatar("Walter")!);
        // Item1 is the learner's seat, which Walter must occupy during the answer. The tuple is
        // compared as a whole at the end, so its order must match there.
        var before = (learner.CurrentSeat, walter.CurrentSeat, Camera.Main!.Transform.Forward);
        var line = DialogApp.Line("answer", 3) with { Character = "Walter" };
        var step = new ModelInterventionWatchNode
        {
            Script = new Script { Locale = "en", Sections = [DialogApp.Section("model", line)] },
            ModelInteractionScriptSection = "model",
            ModelInteractionAvatar = "Walter",
            MirevoWith = "Grace",
        };

        Stage.Begin(step);
        _stage.App.RunUntil(() => AnimationManager.Instance!.CurrentSpeechID == "answer");
        Assert.Equal(before.Item1, walter.CurrentSeat);
        Assert.False(IsSeen(learner));

        if (toTheEnd)
        {
            _stage.App.RunUntil(() => StepSequencer.Instance!.CurrentStep != step);
        }
        else
        {
            StepSequencer.Instance!.AbortCurrentSequence();
            // After an abort, the scene gets a second to settle before it is checked.
            _stage.App.Run(1);
        }
        Assert.Equal(before, (learner.CurrentSeat, walter.CurrentSeat, Camera.Main.Transform.Forward));
        Assert.True(IsSeen(learner));
        Assert.Equal(0, ScreenFade.Active!.Amount);
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Being seen is read from the "Face" child, and ActiveInTree also turns false when something
    /// above it is switched off.
    /// </summary>
    private static bool IsSeen(Avatar avatar) => avatar.Object.GetChild("Face").ActiveInTree;
}
