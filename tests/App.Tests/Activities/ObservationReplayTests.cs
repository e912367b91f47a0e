/*
 * Plays a scene of three lines up to its review, starts a replay there and stops at the moment the
 * view becomes Walter's. What Lena looks at in that moment is compared with Walter's gaze target,
 * so the replay has to restore the looks of the chosen line as well as the point of view.
 */
using Mirevo.Activities.Observing;
using Mirevo.App.Tests.SceneStaging;
using Mirevo.Sessions.Scripts;

namespace Mirevo.App.Tests.Activities;

public sealed class ObservationReplayTests : IDisposable
{
    private readonly Stage _stage = new();

    private ObservationSequence Watch => _stage.App.World.Scenes.Find<ObservationSequence>()!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void AMomentComesAgainWithEverybodyLookingWhereTheyDidThen()
    {
        Keys.HideCountdown.Set(true);
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace", "Walter", "Lena"));
        var seen = new Observation { Key = "1", SpeechPartIDs = ["seen"], ReplayPoV = "Walter" };
        Stage.Begin(new ObservationNode
        {
            Observation = new()
            {
                Script = new Script { Sections = [new() { ID = "scene", Parts = [Line("before"), Line("seen", "Walter"), Line("after")] }] },
                Rounds = [new() { ReplayResponse = ObservationRound.ReplayResponses.Script, Observations = [seen] }],
            },
        });
        _stage.App.RunUntil(() => Watch.ReviewUI.Visible);
        _stage.App.Run(1);

        Watch.ReviewUI.ButtonClicked(10);
        _stage.App.RunUntil(static () => Stage.Rig.CurrentPoVAvatar == Stage.People.GetAvatar("Walter"));
        // The run ends on the first frame with Walter's view, and the fade still stands at 1.
        // Lena's look therefore has to be set before the picture comes back, or the learner would
        // see her turn.
        Assert.Equal(1, ScreenFade.Active!.Amount);
        Assert.Equal(EyesOf("Walter"), LookOf("Lena"));
    }

    /// <summary>
    /// Without a lookAt the line has no directions at all, so only "seen" tells Lena to look at
    /// anybody.
    /// </summary>
    private static SpeechPart Line(string id, string? lookAt = null) => new()
    {
        Id = id,
        Character = "Grace",
        Animations = lookAt is null ? [] : [new AvatarDirection { Subject = "Lena", LookAt = lookAt, AttractAvatarsAttention = false }],
    };

    private static object? LookOf(string name) => Stage.People.GetAvatar(name)!.EyesAndHead!.LookAtTarget;

    private static object? EyesOf(string name) => Stage.People.GetAvatar(name)!.GazeTarget!.Transform;
}
