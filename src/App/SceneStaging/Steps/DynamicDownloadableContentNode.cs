using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Fetches the room and the people that the customisation names, or lets go of them again.</summary>
public sealed class DynamicDownloadableContentNode : StepNode
{
    private const string SceneIDKey = "sceneID";

    public DynamicDownloadableContentSequence.Mode Mode { get; set; }

    /// <summary>The learner meets their coach instead.</summary>
    public bool UseAICoach { get; set; }

    /// <summary>Where the customisation has the room.</summary>
    public string EnvironmentKey { get; set; } = "environment";

    public string AvatarsKey { get; set; } = "avatars";

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiateSequence<DynamicDownloadableContentSequence>().Settings = MakeSettings();
    }

    /// <returns>Null if the customisation names no room.</returns>
    private DynamicDownloadableContentSequence.Config? MakeSettings()
    {
        if (Mode == DynamicDownloadableContentSequence.Mode.Unload)
            return new(Mode, [], []);
        var (environment, people) = DynamicStagingNode.FindRoomAndPeople(UseAICoach, EnvironmentKey, AvatarsKey);
        if (environment is not { SceneID: { Length: > 0 } room })
            return null;
        ScenarioManager.Instance?.CurrentSession?.SetState(SceneIDKey, room);
        return new(Mode, [room], [.. people.Select(static person => person.AvatarID ?? "")]);
    }
}
