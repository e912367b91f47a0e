/*
 * Holds the names under which steps leave values for one another in the session's state, so that
 * writer and reader agree on the spelling. The state is stored with the session: with another text
 * here, a value saved under the old key is no longer found. The method at the end only builds a
 * key and sets nothing; index 2 gives AVATAR_2_NAME.
 */
namespace Mirevo.Sessions;

/// <summary>Keys of the session's state that several steps share.</summary>
public static class StateVars
{
    public const string SURVEYS = "SURVEYS";
    public const string USER_REQUESTED_FINISH = "USER_REQUESTED_FINISH";
    /// <summary>
    /// For this group the key lacks the SELECTED_ of the constant's name, so a placeholder for this
    /// one reads {{CUSTOMISATION_ID}}, not {{SELECTED_CUSTOMISATION_ID}}.
    /// </summary>
    public const string SELECTED_CUSTOMISATION_ID = "CUSTOMISATION_ID";
    public const string SELECTED_CUSTOMISATION_TITLE = "CUSTOMISATION_TITLE";
    public const string SELECTED_CUSTOMISATION_DESCRIPTION = "CUSTOMISATION_DESCRIPTION";
    public const string SELECTED_CUSTOMISATION_INSTRUCTION = "CUSTOMISATION_INSTRUCTION";
    public const string SELECTED_CUSTOMISATION_SUBMISSION_MANDATORY = "CUSTOMISATION_SUBMISSION_MANDATORY";
    public const string SELECTED_CUSTOMISATION_CONTENT = "CUSTOMISATION_CONTENT";
    public const string SELECTED_CUSTOMISATION_DIFFICULTY = "CUSTOMISATION_DIFFICULTY";
    public const string SELECTED_CUSTOMISATION_LENGTH = "CUSTOMISATION_LENGTH";
    public const string SELECTED_CUSTOMISATION_TEMPLATE = "CUSTOMISATION_TEMPLATE";
    /// <summary>
    /// From here on name and key are the same, except where a comment says otherwise.
    /// </summary>
    public const string ROLEPLAY_ENVIRONMENT = "ROLEPLAY_ENVIRONMENT";
    public const string ROLEPLAY_AVATAR = "ROLEPLAY_AVATAR";
    public const string ROLEPLAY_CHAT_PROMPT = "ROLEPLAY_CHAT_PROMPT";
    public const string ROLEPLAY_DESCRIPTION = "ROLEPLAY_DESCRIPTION";
    public const string ROLEPLAY_ANALYSIS_PROMPT = "ROLEPLAY_ANALYSIS_PROMPT";
    public const string ROLEPLAY_VOICE_EMOTION_STATE = "ROLEPLAY_VOICE_EMOTION_STATE";

    // Name and key differ: stored sessions have it so.
    public const string ROLEPLAY_VOICE_EMOTION_INTENSITY_STATE = "ROLEPLAY_VOICE_EMOTIONAL_INTENSITY_STATE";
    public const string LLM_GENERATED_FACIAL_EMOTION_STATE = "LLM_GENERATED_FACIAL_EMOTION_STATE";
    public const string ENVIRONMENT_NAME = "ENVIRONMENT_NAME";
    public const string ENVIRONMENT_SCENE_ID = "ENVIRONMENT_SCENE_ID";
    public const string AVATARS_LIST = "AVATARS_LIST";

    /// <summary>The name of an avatar that was placed while the unit runs.</summary>
    public static string SET_AVATAR_NAME(int index) => $"AVATAR_{index}_NAME";
}
