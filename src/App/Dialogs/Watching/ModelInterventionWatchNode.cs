using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Watching;

/// <summary>Somebody shows how the learner could have answered.</summary>
public sealed class ModelInterventionWatchNode : StepNode
{
    public Script? Script { get; set; }

    public string ModelInteractionScriptSection { get; set; } = "";

    /// <summary>Who answers in the learner's place.</summary>
    public string ModelInteractionAvatar { get; set; } = "";

    /// <summary>Whom they talk to, and whose eyes the learner sees it with.</summary>
    public string MirevoWith { get; set; } = "";

    /// <summary>With a headset: the seat to see it from instead.</summary>
    public string ModelInteractionUserSeat { get; set; } = "";

    public override IEnumerable<string> Problems => Script.FindProblems(Script, ModelInteractionScriptSection);

    public override void OnEnter()
    {
        base.OnEnter();
        var sequence = InstantiateSequence<ModelInterventionWatchSequence>();
        sequence.Script = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, Script);
        sequence.ModelInteractionScriptSection = ModelInteractionScriptSection;
        sequence.ModelInteractionAvatar = ModelInteractionAvatar;
        sequence.MirevoWith = MirevoWith;
        sequence.ModelInteractionUserSeat = ModelInteractionUserSeat;
    }
}
