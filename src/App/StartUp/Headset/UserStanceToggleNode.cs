using Mirevo.StepGraph;

namespace Mirevo.StartUp.Headset;

/// <summary>Asks learners with a headset whether they sit or stand, and gives them the place that fits.</summary>
public sealed class UserStanceToggleNode : StepNode
{
    private const string SequenceName = "UserStanceToggle";

    /// <summary>Above the terms of what follows the answer: "sitting/text", "standing/text" and their buttons "ready".</summary>
    public string ID { get; set; } = "";

    /// <summary>Names of seats.</summary>
    public string StandingAvatarSeat { get; set; } = "";

    public string SittingAvatarSeat { get; set; } = "";

    /// <summary>Above the terms of the question: "text", "button1" for sitting and "button2" for standing.</summary>
    public string TranslationID { get; set; } = "";

    /// <summary>Asks although somebody has said before that they sit.</summary>
    public bool FirstTimeRunning { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        if (!AppSettings.Features.VR)
        {
            OnExit("exit");
            return;
        }
        if (InstantiateSequenceFromBank<UserStanceToggleSequence>(SequenceName) is not { } toggle)
            return;
        (toggle.ID, toggle.TranslationID, toggle.FirstTimeRunning) = (ID, TranslationID, FirstTimeRunning);
        (toggle.SittingAvatarSeat, toggle.StandingAvatarSeat) = (SittingAvatarSeat, StandingAvatarSeat);
    }
}

/// <summary>Sitting or standing.</summary>
public sealed class UserStanceToggleTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<UserStanceToggleSequence>();
}
