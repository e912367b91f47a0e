/*
 * Puts an agreement's text in a dialog, waits for the answer, keeps it and reports it to the
 * session. ShouldSkip compares the agreement with the profile and has to be asked before the
 * timeline runs, since TimelineCR takes it for granted that there is an agreement. The buttons
 * only write to a local variable of TimelineCR, which the coroutine polls. Once it is set,
 * UpdateAgreement keeps the answer, and then the dialog hides.
 */
using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Documents;

namespace Mirevo.StartUp;

/// <summary>
/// Asks the learner to agree to something. The answer is kept in the profile; a mandatory agreement comes again until it
/// is accepted, any other is asked once.
/// </summary>
public sealed class AgreementAcceptanceSequence(Agreement? agreement) : Sequence
{
    /// <summary>What everybody accepts who uses the application.</summary>
    public const string Eula = "eula";

    private const float Width = 520;

    private static UserProfile? User => UserProfileManager.Instance?.UserProfile;

    public override bool ShouldSkip()
    {
        if (agreement is null)
            return true;
        // A refusal counts as a response but not as consent, so a declined optional agreement is
        // skipped next time while a mandatory one is shown again.
        if (User is { } user)
            return agreement.Mandatory ? user.UserHasAgreedTo(agreement.Key) : user.UserHasSubmittedResponseToAgreement(agreement.Key);
        // Without a profile nothing tells whether the learner has answered, so the question is
        // asked rather than passed over.
        Log.Error("Agreement", "userProfile is null");
        return false;
    }

    public override bool AllowUserSkip() => false;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        ScreenFade.Active?.FadeIn();
        // Null means that no button has been pressed yet; both button callbacks share this
        // variable with the wait below.
        bool? answer = null;
        var dialog = this.AddDialog<DialogUI>("Agreement", Width);
        dialog.AddLongTexts();
        dialog.Populate(agreement!.Header, agreement.Text);
        var row = dialog.AddRow(Space.Small, Align.End);
        row.Padding = new Edges(0, Space.Normal, 0, 0);
        AddDocument(row, agreement.Url, "readMoreButton");
        AddDocument(row, agreement.UrlOptional, "readMoreOptionalButton");
        // The first press decides: ??= leaves an answer alone, so another click while the dialog
        // hides changes nothing.
        if (!agreement.Mandatory)
            row.AddButton(Text("declineButton"), () => answer ??= false);
        row.AddButton(Text("acceptButton"), () => answer ??= true, ControlStyle.Primary);
        yield return dialog.ShowCR();
        yield return Wait.Until(() => answer is not null);
        UpdateAgreement(answer == true);
        yield return dialog.HideCR();
    }

    private static string Text(string term) => Localisation.GetText($"dialog/agreement/{term}");

    /// <param name="url">One that begins with a slash is a file of the application's own content.</param>
    private static void AddDocument(Row row, string url, string term)
    {
        // An agreement without this document gets no button for it.
        if (url.Length == 0)
            return;
        // "/terms.pdf" is loaded as the local asset "terms.pdf", while an address without a
        // leading slash is passed on unchanged.
        var loader = row.Object.Add(url.StartsWith('/')
            ? new PdfPopupLoader { LocalFallbackAsset = url[1..] }
            : new PdfPopupLoader { PdfUrl = url });
        row.AddButton(Text(term), () => loader.LoadPdfPopup(), ControlStyle.Quiet);
    }

    private void UpdateAgreement(bool accepted)
    {
        string key = agreement!.Key;
        Agreement.KeepAnswer(key, accepted);
        // The answer has been kept by now, so without a session just the event is lost.
        if (ScenarioManager.Instance?.CurrentSession is null)
            Log.Warning("Agreement", "No session to post this event to!");
        else
            ReportingManager.Handler.PostEvent(Verbs.Accepted, key, "", null, null);
    }
}
