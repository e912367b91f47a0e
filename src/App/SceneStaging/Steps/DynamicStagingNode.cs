/*
 * Turns a customisation, or the coach's settings, into a Staging and hands it to a
 * ChangeStagingSequence that does the actual change. OnEnter finds the room and the people,
 * refuses an incomplete pair, writes their names into the session state and then starts the
 * sequence. The lists in the Staging run parallel to the array of characters, which
 * ChangeStagingSequence relies on when it matches seats and outfits to names. The lookup is shared
 * with DynamicDownloadableContentNode, so both nodes find the same room and people for the same
 * keys.
 */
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
    /// <summary>The learner meets their coach instead.</summary>
    public bool UseAICoach { get; set; }

    /// <summary>Where the customisation has the room.</summary>
    public string EnvironmentKey { get; set; } = "environment";

    public string AvatarsKey { get; set; } = "avatars";

    public bool FadeIn { get; set; } = true;

    /// <summary>
    /// These come first in the staging, followed by one trigger for each engine event of the room.
    /// </summary>
    public List<Trigger> StartTriggers { get; set; } = [];

    /// <summary>
    /// Counts only in a room with an audience; without one the staging is given true whatever is
    /// set here.
    /// </summary>
    public bool UseDefaultLODSetup { get; set; } = true;

    /// <summary>
    /// Passed on only if the room has an audience, and put to use only if UseDefaultLODSetup is
    /// false.
    /// </summary>
    public LODAvatarSystemSetupData? LODAvatarSystemSetupData { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        var (room, characters) = FindRoomAndPeople(UseAICoach, EnvironmentKey, AvatarsKey);
        // Catches a missing room, a room whose SceneID is null or empty, and an empty cast. Tell
        // and MakeStaging rely on this where they take SceneID as not null.
        if (room is not { SceneID.Length: > 0 } || characters.Length == 0)
        {
            ErrorHandlingManager.Instance?.HandleError(
                ErrorConsts.DYNAMIC_CONTENT_CONFIG_MISSING, $"{Name}: the customisation names no room or nobody", hardpause: false);
            return;
        }
        // Done before the sequence exists, so the names are already in the session while the
        // staging changes.
        Tell(room, characters);
        // If the bank gives no sequence, the assignment is skipped and MakeStaging is not even
        // called.
        InstantiateSequenceFromBank<ChangeStagingSequence>("Staging")?.Staging = MakeStaging(room, characters);
    }

    /// <summary>
    /// Keeps one entry per person, with an empty string for a missing name, so that positions do
    /// not shift: Ann, null, Ben gives "Ann", "", "Ben". Null as a whole gives an empty array.
    /// </summary>
    public static string[] GetCharacters(IEnumerable<CharacterInfo>? characterInfos) =>
        [.. (characterInfos ?? []).Select(static info => info.AvatarName ?? "")];

    /// <summary>Null and nobody if the customisation names none.</summary>
    internal static (EnvironmentInfo? Room, CharacterInfo[] People) FindRoomAndPeople(bool useAICoach, string environmentKey, string avatarsKey)
    {
        // The coach comes before the customisation, and both keys are then ignored. Without
        // character info for the coach the array is empty, which OnEnter treats as an error.
        if (useAICoach)
            return (AICoachSettingsHelper.GetAICoachEnvironment(), AICoachSettingsHelper.GetAICoachCharacterInfo() is { } coach ? [coach] : []);
        var values = CustomisationsStorage.Current;
        return (values.GetCurrentCustomisationValue<EnvironmentInfo>(environmentKey), values.FindCast(avatarsKey));
    }

    /// <summary>Texts can name the room and the people.</summary>
    private static void Tell(EnvironmentInfo room, CharacterInfo[] characters)
    {
        // Without a session there is nowhere to keep the names; the staging itself goes ahead.
        if (ScenarioManager.Instance?.CurrentSession is not { } session)
            return;
        session.SetState(StateVars.ENVIRONMENT_NAME, room.Name ?? "");
        session.SetState(StateVars.ENVIRONMENT_SCENE_ID, room.SceneID!);
        session.SetState(StateVars.AVATARS_LIST, string.Join(", ", GetCharacters(characters)));
        for (int i = 0; i < characters.Length; i++)
            session.SetState(StateVars.SET_AVATAR_NAME(i), characters[i].AvatarName ?? "");
    }

    /// <summary>
    /// CharacterEntries, Seats and CharacterInfo must keep the same order and length, so a missing
    /// seat becomes an empty string and is not left out. Everybody starts idle and looks at the
    /// user; since the choice is Node, ChangeStagingSequence takes directions and triggers from
    /// here and not from a script. With Audience true and UseDefaultLODSetup false, the node's own
    /// crowd data is used; with Audience false, no crowd is asked for and the data is null.
    /// </summary>
    private Staging MakeStaging(EnvironmentInfo room, CharacterInfo[] characters) => new()
    {
        Scene = EnvironmentBank.Current.GetSceneReference(room.SceneID!),
        CharacterEntries = GetCharacters(characters),
        Seats = [.. characters.Select(static info => info.Seat ?? "")],
        EnvironmentInfo = room,
        CharacterInfo = characters,
        StartDirectionsChoice = Staging.StartingDirectionChoice.Node,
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
