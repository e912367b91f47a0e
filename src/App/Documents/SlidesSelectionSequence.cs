using System.Collections;
using Mirevo.Core.Errors;
using Mirevo.SceneStaging.Slides;
using Mirevo.Sessions;

namespace Mirevo.Documents;

/// <summary>The slides of the unit and the learner's own, in one list. A press shows them; whoever wants to speaks without any.</summary>
public sealed class SlidesSelectionSequence : DocumentSequence
{
    protected override IEnumerator TimelineCR()
    {
        yield return Page.ShowCR();
        yield return FetchAsync(ErrorConsts.DOCUMENT_GET_DATA_FAILED);
        yield return ChooseCR();
        ScenarioManager.Instance?.SaveCurrentSessionToLocalStorage();
    }

    protected override IEnumerable<Document> FindMore() => ScenarioManager.Instance?.CurrentScenario?.DisplayAssets?.SlideDocuments
        .Where(static slides => slides.GetPDFAssetForCurrentLocale() is not null)
        .Select(slides => Document.Find(slides.ID) with { Name = OwnText(slides.ID, "title") }) ?? [];

    protected override void ShowList()
    {
        Page.Begin(Text("browser/title"), Text("browser/description"));
        Page.Actions.AddButton(Text("browser/noSlides"), GoWithout);
        var list = Page.Content.AddChild<DocumentBrowserSelectionUI>();
        list.AddRefresh(Text("browser/addPresentationButton"), ShowUploadDialog, Refresh);
        list.OnSelection.Add(Choose);
        // Those of the unit first: they are what it speaks of.
        list.Populate(
            [.. Documents.OrderBy(static document => document.Location != DocumentLocation.DisplayAssets)],
            document => document.Location == DocumentLocation.DisplayAssets ? OwnText(document.RetrieveID, "description") : Text("browser/userSlideDescription"));
    }

    protected override (string Title, string Description, string Confirm) DescribePreview(Document document) =>
        (document.DisplayName, Text("preview/title"), Text("preview/description"));

    private string Text(string name) => Localisation.GetText($"{LocalisationID}/{name}");

    /// <summary>The unit's slides have their texts beside those of the step.</summary>
    private string OwnText(string id, string name) => Localisation.GetText($"{LocalisationID.Split('/')[0]}/{id}/{name}");

    private void ShowUploadDialog() => UploadDocumentDialog.Make(Page, LocalisationID, "userLoggedIn", "userNotLoggedIn").Show();
}
