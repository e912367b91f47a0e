using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;

namespace Mirevo.StartUp;

/// <summary>Something to agree to.</summary>
/// <param name="Key">Under which the answer is kept.</param>
/// <param name="Url">A document to read; empty for none.</param>
public sealed record Agreement(
    string Key, string Header, string Text, bool Mandatory, string Url = "", string UrlOptional = "")
{
    /// <summary>An agreement of the application, from the terms below a key.</summary>
    public static Agreement FromTerms(string key, string localeKey, bool mandatory) => new(
        key,
        Localisation.GetText($"{localeKey}/header"),
        Localisation.GetText($"{localeKey}/text"),
        mandatory,
        Localisation.GetRawText($"{localeKey}/url"),
        Localisation.GetRawText($"{localeKey}/urlOptional"));

    /// <summary>What the learner's class asks for; null if that is nothing.</summary>
    public static Agreement? FromClass()
    {
        if (UserSessionConfig.Current?.DataSharing is not { EnableDataSharing: true } sharing)
            return null;
        const string Terms = "dialog/dataSharing";
        string text = Localisation.GetText($"{Terms}{(sharing.AnonymiseData ? "Anonymous" : "Personalised")}Acceptance/text");
        if (!string.IsNullOrEmpty(sharing.AgreementText))
            text += $"\n\"{TextUtils.AsLiteral(sharing.AgreementText)}\"\n\n";
        text += Localisation.GetText($"{Terms}{(sharing.Mandatory ? "Mandatory" : "NonMandatory")}/text");
        return new Agreement(
            sharing.AgreementID ?? "", Localisation.GetText("DATA_CONSENT"), text, sharing.Mandatory, sharing.AgreementUrl ?? "");
    }

    /// <summary>Keeps the learner's answer in their profile, and where the steps of the unit find it.</summary>
    public static void KeepAnswer(string key, bool accepted)
    {
        UserProfileManager.Instance?.UserProfile.UserSubmitResponseToAgreement(key, accepted);
        ScenarioManager.Instance?.CurrentSession?.SetState(key, accepted ? "true" : "false");
        UserProfileManager.Instance?.Save(syncToServer: true);
    }
}
