/*
 * Runs the settings before a free talk in a fixed order: an outfit if the talk's category asks for
 * another one, then the language and voice mode in a loop. Each pass writes the language to the
 * unit, checks the voices for it and shows the voice mode dialog; asking for another language
 * opens the language dialog and starts a new pass. The loop ends when the learner continues
 * without that wish, and the mode is then stored for RoleplayChoices to read.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine.Timing;
using Mirevo.LanguageModel;
using Mirevo.People;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Recording;

namespace Mirevo.Roleplay.Settings;

/// <summary>
/// Before a free talk: how the learner speaks, in which language, and in which clothes if the talk asks for some. What their
/// teacher has settled they only read.
/// </summary>
public sealed class RoleplaySettingsSequence : Sequence
{
    private string _language = "";

    private static CustomisationsStorage Customisation => CustomisationsStorage.Current;

    private static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    private static bool MayChooseMode => Customisation.GetCurrentCustomisationValue(CustomisationsStorage.VOICE_MODE_OVERRIDE_KEY, true);

    private static bool MayChooseLanguage => Customisation.GetCurrentCustomisationValue(CustomisationsStorage.ROLEPLAY_LANGUAGE_OVERRIDE_KEY, true);

    protected override IEnumerator TimelineCR()
    {
        AppSettings.SoftPauseAllowed = AppSettings.HardPauseAllowed = false;
        string category = Customisation.GetCurrentCustomisationValue(CustomisationsStorage.ROLEPLAY_OUTFIT_CATEGORY_KEY, "")!;
        if (!OutfitBank_v05.Current.DoesOutfitMatchCategory(Profile.CurrentOutfit, category))
            yield return ChooseOutfitCR(category);
        // The language starts from stored settings and the mode from a preset or an earlier
        // choice; from here on the loop carries both from pass to pass.
        _language = FindLanguage();
        var mode = FindMode();
        for (bool isDone = false; !isDone;)
        {
            // Written before the check and the dialog on each pass, because
            // RoleplayLanguages.Current reads the language of the talk from this layer.
            Keys.RoleplayLanguage.Set(_language, Layer.Unit);
            yield return VoiceCheck.RunAsync(Token, _language);
            var panel = this.AddDialog<VoiceModeRoleplaySettingsUI>("Voice mode", VoiceModeRoleplaySettingsUI.Width);
            // The mode goes back into each new panel, so a choice made before the detour to the
            // languages is still marked afterwards.
            panel.ShowWithSettings(mode, _language, MayChooseMode, MayChooseLanguage);
            yield return panel.RunCR();
            (mode, isDone) = (panel.Mode, !panel.WantsLanguage);
            panel.Object.Destroy();
            if (!isDone)
                yield return ChooseLanguageCR();
        }
        // A preset mode is stored too, since GetUserSelectedRoleplayVoiceMode looks at nothing but
        // this key.
        Keep(Keys.RoleplayVoiceMode, $"{mode}");
    }

    private static VoiceMode FindMode()
    {
        if (MayChooseMode)
            return RoleplayChoices.GetUserSelectedRoleplayVoiceMode();
        string? preset = Customisation.GetCurrentCustomisationValue<string>(CustomisationsStorage.VOICE_MODE_KEY);
        // The name must match exactly; no preset, or any other text, means turnBased.
        return preset == nameof(VoiceMode.realTime) ? VoiceMode.realTime : VoiceMode.turnBased;
    }

    /// <summary>The teacher's, the learner's, or that of the application.</summary>
    private static string FindLanguage()
    {
        // Cleared first, so that a language settled earlier in this unit is not taken for the
        // learner's own when the value is read below.
        Keys.RoleplayLanguage.Unset(Layer.Unit);
        string? preset = Customisation.GetCurrentCustomisationValue<string>(CustomisationsStorage.ROLEPLAY_LANGUAGE_KEY);
        return RoleplayLanguages.FindNearest(string.IsNullOrEmpty(preset) ? Keys.RoleplayLanguage.Value : preset);
    }

    /// <summary>
    /// Stores a choice in the learner's own layer and saves it at once. For the language only
    /// ChooseLanguageCR calls it, so a teacher's preset stays within the unit.
    /// </summary>
    private static void Keep(string key, string value)
    {
        ConfigManager.Set(key, value, Layer.Own);
        ConfigManager.SavePersistent();
    }

    private IEnumerator ChooseLanguageCR()
    {
        var panel = this.AddDialog<LanguageRoleplaySettingsUI>("Language", LanguageRoleplaySettingsUI.Width);
        panel.ShowWithCurrentLanguage(_language);
        yield return panel.RunCR();
        _language = panel.SelectedLanguageCode;
        panel.Object.Destroy();
        Keep(Keys.RoleplayLanguage, _language);
    }

    /// <summary>Whoever has no such clothes goes on as they are.</summary>
    private IEnumerator ChooseOutfitCR(string category)
    {
        var people = AvatarManager.Instance!;
        yield return people.ReEmbodyUserAvatarFromProfile();
        // Without an avatar there is nobody to dress, and the sequence goes on to the language.
        if (people.UserAvatar is not { } user)
            yield break;
        var panel = this.AddChild<OutfitSelectionUI>();
        try
        {
            // The count of outfits shown decides: at zero the step ends here, as waiting for a
            // selection would never finish. The finally block removes the panel on this path as
            // well.
            if (panel.PopulateForCategory(user.Info, category, Profile.CurrentOutfit) == 0)
            {
                MVLogger.Log($"OutfitRoleplaySettings: no outfits to show for category '{category}'.", LogClassification.Error);
                yield break;
            }
            string? chosen = null;
            panel.OnSelection(outfit => chosen = outfit);
            panel.Show();
            yield return Wait.Until(() => chosen is not null);
            yield return people.ChangeUserOutfit(chosen!, persistAsDefault: true);
        }
        finally
        {
            panel.Object.Destroy();
        }
    }
}
