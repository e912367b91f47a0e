using Mirevo.Core.Errors;
using Mirevo.LanguageModel.Coaching;
using Mirevo.People;
using Mirevo.SceneStaging.Environments;
using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Brings the learner to the room and the people that the customisation names.</summary>
public sealed class DynamicStagingNode : StepNode
{
    private const string CameraPrefix = "dynamic_staging";

    /// <summary>The learner meets their coach instead.</summary>
    public bool UseAICoach { get; set; }

    /// <summary>Where the customisation has the room.</summary>
    public string EnvironmentKey { get; set; } = "environment";

    public string AvatarsKey { get; set; } = "avatars";

    public bool FadeIn { get; set; } = true;

    public List<Trigger> StartTriggers { get; set; } = [];

    public bool UseDefaultLODSetup { get; set; } = true;

    public LODAvatarSystemSetupData? LODAvatarSystemSetupData { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        var (room, characters) = FindRoomAndPeople(UseAICoach, EnvironmentKey, AvatarsKey);
        if (room is not { SceneID.Length: > 0 } || characters.Length == 0)
        {
            ErrorHandlingManager.Instance?.HandleError(
                ErrorConsts.DYNAMIC_CONTENT_CONFIG_MISSING, $"{Name}: the customisation names no room or nobody", hardpause: false);
            return;
        }
        Tell(room, characters);
        InstantiateSequenceFromBank<ChangeStagingSequence>("Staging")?.Staging = MakeStaging(room, characters);
    }

    public static string[] GetCharacters(IEnumerable<CharacterInfo>? characterInfos) =>
        [.. (characterInfos ?? []).Select(static info => info.AvatarName ?? "")];

    /// <summary>Whoever has no seat gets the first that none of those before them has.</summary>
    public static string[] GetSeats(IReadOnlyList<CharacterInfo> characterInfos)
    {
        var seats = new List<string>();
        foreach (var info in characterInfos)
        {
            seats.Add(info.Seat is { Length: > 0 } chosen
                ? chosen
                : Enumerable.Range(1, characterInfos.Count).Select(static number => $"Seat{number}").First(seat => !seats.Contains(seat)));
        }
        return [.. seats];
    }

    /// <summary>Null and nobody if the customisation names none.</summary>
    internal static (EnvironmentInfo? Room, CharacterInfo[] People) FindRoomAndPeople(bool useAICoach, string environmentKey, string avatarsKey)
    {
        if (useAICoach)
            return (AICoachSettingsHelper.GetAICoachEnvironment(), AICoachSettingsHelper.GetAICoachCharacterInfo() is { } coach ? [coach] : []);
        var values = CustomisationsStorage.Current;
        return (values.GetCurrentCustomisationValue<EnvironmentInfo>(environmentKey), values.GetCurrentCustomisationValue<CharacterInfo[]>(avatarsKey) ?? []);
    }

    /// <summary>Texts can name the room and the people.</summary>
    private static void Tell(EnvironmentInfo room, CharacterInfo[] characters)
    {
        if (ScenarioManager.Instance?.CurrentSession is not { } session)
            return;
        session.SetState(StateVars.ENVIRONMENT_NAME, room.Name ?? "");
        session.SetState(StateVars.ENVIRONMENT_SCENE_ID, room.SceneID!);
        session.SetState(StateVars.AVATARS_LIST, string.Join(", ", GetCharacters(characters)));
        for (int i = 0; i < characters.Length; i++)
            session.SetState(StateVars.SET_AVATAR_NAME(i), characters[i].AvatarName ?? "");
    }

    /// <summary>Whoever sits there alone may be seen from nearer.</summary>
    private static CameraInstruction ViewOf(EnvironmentInfo room, string[] seats)
    {
        string general = $"{CameraPrefix}_{room.SceneID}";
        string[] closer = seats.Length == 1 ? [$"{general}_{room.AreaID}", $"{general}_{seats[0]}"] : [$"{general}_{room.AreaID}"];
        var bank = ScenarioManager.Instance?.CurrentScenario?.CameraDirectionBank;
        return new CameraInstruction { CameraDirectionID = Array.Find(closer, id => bank?.GetCameraDirectionByID(id) is not null) ?? general };
    }

    private Staging MakeStaging(EnvironmentInfo room, CharacterInfo[] characters) => new()
    {
        Scene = EnvironmentBank.Current.GetSceneReference(room.SceneID!),
        CharacterEntries = GetCharacters(characters),
        Seats = GetSeats(characters),
        EnvironmentInfo = room,
        CharacterInfo = characters,
        StartDirectionsChoice = Staging.StartingDirectionChoice.Node,
        StartCameraInstruction = ViewOf(room, GetSeats(characters)),
        StartTriggers = [.. StartTriggers, .. room.EngineEvents.Select(static happening => new Trigger
        {
            TriggerType = TriggerType.ScriptTarget,
            Target = happening.Key,
            AnimationID = happening.Value,
        })],
        StartAvatarDirection = [.. GetCharacters(characters).Select(static name => new AvatarDirection
        {
            Subject = name,
            Animation = "idle",
            AttractAvatarsAttention = false,
            LookAt = "user",
            Emotion = Emotions.Neutral,
        })],
        FadeIn = FadeIn,
        SpawnCrowdAvatars = room.Audience,
        UseDefaultLODSetup = !room.Audience || UseDefaultLODSetup,
        LODAvatarSystemSetupData = room.Audience ? LODAvatarSystemSetupData : null,
    };
}
