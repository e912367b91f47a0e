/*
 * Lists the learner's documents and hands the chosen one to Choose. TimelineCR clears the earlier
 * selection, shows the page, fetches, and goes on to ChooseCR; ShowList builds the page's content
 * anew. A press on a card only sets _selected and enables the continue button, which then passes
 * _selected on.
 */
using System.Collections;
using Mirevo.Core.Errors;
using Mirevo.SceneStaging.Slides;

namespace Mirevo.Documents;

/// <summary>The learner's own documents, with a tab for each kind of visibility, or those that their teacher allowed.</summary>
public sealed class DocumentBrowserSequence : DocumentSequence
{
    private const string Terms = UploadDocumentDialog.LOCALISATION_PREFIX;

    /// <summary>The tab of documents without visibility, which is the last one.</summary>
    private const string Unknown = "Unknown";

    private Document? _selected;

    /// <summary>Only the <see cref="DocumentIds"/> may be chosen.</summary>
    public bool ReadFromCustomisation { get; set; }

    public IReadOnlyList<string> DocumentIds { get; set; } = [];

    protected override IReadOnlyCollection<string> Wanted => DocumentIds;

    protected override bool OpensSingleDocument => true;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        Keep(SlidesManager.USER_SLIDES_SELECTION, "");
        // For GetUserDocumentsFromServerAsync no ids stand for all documents, so a customisation
        // that lists none ends here, before the page is shown.
        if (ReadFromCustomisation && DocumentIds.Count == 0)
            yield break;
        yield return Page.ShowCR();
        yield return FetchAsync(ErrorConsts.DOCUMENT_GET_DATA_FAILED);
        yield return ChooseCR();
    }

    protected override void ShowList()
    {
        string root = LocalisationID.Length > 0 ? LocalisationID : Terms;
        _selected = null;
        Page.Begin(Localisation.GetText($"{root}/title"), Localisation.GetText($"{Terms}/description"));
        if (Documents.Count == 0)
            Page.Actions.AddButton(Localisation.GetText($"{Terms}/noSlides"), GoWithout); // Nobody could go on otherwise.
        var next = Page.Actions.AddButton(Localisation.GetText("steps/continue"), () => Choose(_selected!), ControlStyle.Primary);
        // Page.IsLoading switches a Group on the button and not this flag, so the end of loading
        // does not enable it. Only a choice does, hence _selected is not null when Choose gets it.
        next.IsInteractable = false;
        var list = Page.Content.AddChild<DocumentBrowserSelectionUI>();
        list.AddRefresh(
            Localisation.GetText($"{Terms}/addMyOwn"), ReadFromCustomisation ? null : () => UploadDocumentDialog.Make(Page).Show(), Refresh);
        list.OnSelection.Add(document =>
        {
            _selected = document;
            Keep(SlidesManager.SELECTED_DOCUMENT_NAME, document.Name);
            list.SetSelected(document);
            next.IsInteractable = true;
        });
        // Blank visibility counts as Unknown. False sorts before true and the sort is stable, so
        // Unknown comes last and the other tabs keep the order of their first document: "b", "", "
        // b ", "a" give b, a, Unknown.
        var tabs = Documents.GroupBy(static document => document.Visibility.Trim() is { Length: > 0 } kind ? kind : Unknown)
            .OrderBy(static tab => tab.Key == Unknown)
            .Select(tab => (tab.Key, Localisation.GetTextFromScenarioSource($"{root}/tab/{tab.Key}"),
                (IReadOnlyList<Document>)[.. tab.OrderBy(static document => document.UniqueID, StringComparer.Ordinal)]));
        list.Populate(tabs, DescribeAge);
    }

    /// <summary>
    /// These texts come from Terms even where LocalisationID is set; only the title and tab names
    /// in ShowList follow that.
    /// </summary>
    protected override (string Title, string Description, string Confirm) DescribePreview(Document document) =>
        (document.DisplayName, Localisation.GetText($"{Terms}/preview/description"), Localisation.GetText($"{Terms}/preview/confirm"));
}
