/*
 * Names the code strings by which the error bank is searched: a caller passes one to
 * ErrorHandlingManager.HandleError, which looks for the entry with that ID and shows its texts.
 * ErrorsCheck reads the public fields of this class by reflection and reports each value that
 * errors.json lacks, so a new constant needs an entry there as well. A public field that is not a
 * string constant would make that check throw.
 */
namespace Mirevo.Core.Errors;

/// <summary>Codes of the failures that the learner is told about. Their texts are the terms "engine_errors/...".</summary>
public static class ErrorConsts
{
    /// <summary>
    /// Entries and terms go by the value, not by the constant's name: "E001" leads to the term
    /// engine_errors/E001/errorTitle.
    /// </summary>
    public const string UNIT_CUSTOMISATIONS_DOWNLOAD_FAIL = "E001";
    public const string NO_INTERNET = "E003";
    public const string EVALUATION_REQUEST_FAIL = "E004";
    public const string CUSTOMISATION_DOWNLOAD_FAIL = "E005";
    public const string COURSE_UNAVAILABLE_UPDATE_REQUIRED = "E006";
    public const string COURSE_UNAVAILABLE_EMPTY = "E007";
    public const string LLM_CONVERSATION_REPLY_FAILED = "E008";
    public const string LLM_CONVERSATION_INIT_FAILED = "E009";
    public const string LLM_CONVERSATION_HELP_TIPS_FAILED = "E010";
    public const string TABUI_FAILED = "E012";
    public const string AVATAR_SELECTION_FAILED = "E013";
    public const string CUSTOMISATION_INCOMPATIBLE_VERSION = "E014";
    public const string LOD_AVATARS_FAILED = "E015";
    public const string DOCUMENT_DOWNLOAD_FAILED = "E017";
    public const string DOCUMENT_GET_DATA_FAILED = "E018";
    public const string DOCUMENT_REFRESH_FAILED = "E019";
    public const string EVALUATION_MISSING_CUSTOMISATION_ID = "E020";
    public const string DYNAMIC_CONTENT_CONFIG_MISSING = "E021";
    public const string STEP_CANNOT_GO_ON = "E022";
    public const string CLASS_CUSTOMISATIONS_DOWNLOAD_FAIL = "E023";
    public const string CATEGORY_CUSTOMISATIONS_DOWNLOAD_FAIL = "E024";
    public const string COURSE_CUSTOMISATIONS_DOWNLOAD_FAIL = "E025";
    public const string OUTFIT_SELECTION_FAILED = "E026";
    public const string AVATAR_LOAD_FAILED = "E027";
    public const string ROLEPLAY_AVATAR_UNAVAILABLE = "E028";
    public const string ROLEPLAY_OUTFIT_UNAVAILABLE = "E029";
    public const string STARTUP_NO_INTERNET = "E030";
    public const string STARTUP_SERVER_UNREACHABLE = "E031";
    public const string OUTFIT_SELECTION_NO_AVATAR_LOADED = "E032";
    public const string ROOM_TOO_SMALL = "E033";
    public const string CUSTOMISATION_GONE = "E034";
    /// <summary>
    /// Codes are compared as whole strings, so neither prefix nor number matters to the search.
    /// </summary>
    public const string VOLUME_SET_FAIL = "EA001";
    public const string AUDIO_FATAL_FAIL = "EA002";

    /// <summary>Stands in for a code that the error bank does not have.</summary>
    public const string ERROR_NOT_FOUND = "E900";
}
