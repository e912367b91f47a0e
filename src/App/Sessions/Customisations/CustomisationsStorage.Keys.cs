/*
 * Names the properties under which the values of the current customisation are looked up. The
 * lookup in the JSON object is case-sensitive, so each string has to match the spelling of the
 * answer exactly; a misspelt key raises no error and reads like a value that was not set.
 */
namespace Mirevo.Sessions.Customisations;

/// <content>Values of a customisation that the application reads; there may be others.</content>
public sealed partial class CustomisationsStorage
{
    /// <summary>
    /// Its value is parsed as a whole number: 120 and "120" both work, a missing key counts as 0,
    /// and "1.2" fails the check.
    /// </summary>
    public const string MINIMUM_APP_BUNDLE_VERSION_KEY = "minimumAppBundleVersion";
    public const string CUSTOMISATION_TTS_PROVIDER_KEY = "TTSProviderId";
    /// <summary>
    /// Holds objects, so DeserializeCustomisationData leaves it out and FindCast reads it by this
    /// key.
    /// </summary>
    public const string AVATARS_KEY = "avatars";
    public const string ENVIRONMENT_KEY = "environment";
    public const string VOICE_MODE_OVERRIDE_KEY = "voiceModeLearnerOverride";
    public const string VOICE_MODE_KEY = "voiceMode";
    public const string ROLEPLAY_LANGUAGE_OVERRIDE_KEY = "roleplayLanguageLearnerOverride";
    public const string ROLEPLAY_FIRST_SPEAKER_KEY = "firstSpeaker";
    public const string AUDIO_DISTRACTIONS_KEY = "audioDistractions";
    public const string DISABLE_LEARNER_FEEDBACK = "disableLearnerFeedback";
    public const string ROLEPLAY_OUTFIT_CATEGORY_KEY = "userOutfitCategory";
    public const string ROLEPLAY_LANGUAGE_KEY = "roleplayLanguage";
    public const string AI_COACH_SELF_REFLECTION_KEY = "aiCoachSelfReflection";
    public const string AI_COACH_SELF_REFLECTION_SKIPPABLE_KEY = "aiCoachSelfReflectionSkippable";
    public const string SUBMISSION_MANDATORY_KEY = "submissionMandatory";
    public const string AI_COACH_SELF_REFLECTION_SUBMISSION_MANDATORY_KEY = "aiCoachSelfReflectionSubmissionMandatory";
}
