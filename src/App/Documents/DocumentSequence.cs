using System.Collections;
using System.Globalization;
using Mirevo.Backend.Endpoints;
using Mirevo.Core.Errors;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Slides;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.Documents;

/// <summary>Lets the learner choose the slides that they want to present, and see every page before they decide.</summary>
public abstract class DocumentSequence : Sequence
{
    private Document? _wanted;
    private bool? _isConfirmed;
    private bool _goesWithout;

    /// <summary>Root of the texts that authors gave; empty for the usual ones.</summary>
    public string LocalisationID { get; set; } = "";

    protected DocumentPage Page { get; private set; } = null!;

    /// <summary>What there is to choose from.</summary>
    protected List<Document> Documents { get; private set; } = [];

    /// <summary>A single document is seen at once.</summary>
    protected virtual bool OpensSingleDocument => false;

    /// <summary>Our English is British, with the day before the month.</summary>
    private static CultureInfo Dates => CultureInfo.GetCultureInfo(Localisation.Language == "en" ? "en-GB" : Localisation.Language);

    protected static DocumentManager Manager => DocumentManager.Instance!;

    public override bool AllowUserSkip() => false;

    protected override void PreTimeline()
    {
        Object.GetOrAdd<Box>().Fill();
        Page = this.AddChild<DocumentPage>();
    }

    protected override void OnDestroy() => SlidesManager.Instance?.CleanUpScreens();

    /// <summary>Which documents to ask for; none stand for all.</summary>
    protected virtual IReadOnlyCollection<string> Wanted => [];

    /// <summary>Adds what does not come from the learner.</summary>
    protected virtual IEnumerable<Document> FindMore() => [];

    /// <summary>Fills page and list.</summary>
    protected abstract void ShowList();

    protected abstract (string Title, string Description, string Confirm) DescribePreview(Document document);

    /// <summary>Without an answer, it says so and keeps its own list: what another step has asked for may not belong here.</summary>
    protected async Task FetchAsync(string error)
    {
        Page.IsLoading = true;
        try
        {
            await Manager.GetUserDocumentsFromServerAsync(Wanted, Token);
            Documents = [.. Manager.UserDocumentsOnServer.Select(Describe), .. FindMore()];
        }
        catch (IOException failure)
        {
            ErrorHandlingManager.Instance?.HandleError(error, failure.Message);
            if (Documents.Count == 0)
                Documents = [.. FindMore()];
        }
        Page.IsLoading = false;
    }

    protected void Refresh() => Run(RefreshAsync());

    protected void Choose(Document document) => _wanted = document;

    protected void GoWithout() => _goesWithout = true;

    /// <summary>Ends with the learner's decision in the state of the session.</summary>
    protected IEnumerator ChooseCR()
    {
        _wanted = OpensSingleDocument && Documents.Count == 1 ? Documents[0] : null;
        bool isOnly = _wanted is not null;
        for (; ; )
        {
            if (_wanted is null)
                ShowList();
            yield return Wait.Until(() => _wanted is not null || _goesWithout);
            if (_goesWithout)
            {
                Keep(SlidesManager.USER_SLIDES_SELECTION, SlidesManager.NO_SLIDES_SELECTED);
                break;
            }
            _isConfirmed = null;
            yield return OpenAsync(_wanted!, hasWayBack: !isOnly);
            isOnly = false;
            yield return Wait.Until(() => _isConfirmed is not null);
            if (_isConfirmed == true)
            {
                Keep(SlidesManager.USER_SLIDES_SELECTION, _wanted!.RetrieveID);
                break;
            }
            _wanted = null;
        }
        SlidesManager.Instance?.CleanUpScreens();
        yield return Page.HideCR();
    }

    protected static void Keep(string key, string value) => ScenarioManager.Instance?.CurrentSession?.SetState(key, value);

    /// <summary>The day on which the learner added it.</summary>
    protected static string DescribeAge(Document document)
    {
        string? created = Manager.UserDocumentsOnServer.FirstOrDefault(known => IsSame(known, document))?.EffectiveCreated;
        return DateTime.TryParse(created, CultureInfo.InvariantCulture, out var day)
            ? Localisation.GetText("dialog/documentBrowser/added").Replace("{date}", day.ToString("M", Dates))
            : "";
    }

    /// <summary>Two documents of the same moment are told apart by their names.</summary>
    private static bool IsSame(UserDocument known, Document document) =>
        DocumentManager.UniqueIDOf(known) == document.UniqueID && known.Name == document.Name;

    private static Document Describe(UserDocument document)
    {
        string path = DocumentManager.PathOf(document);
        return new Document
        {
            RetrieveID = File.Exists(path) ? path : Path.GetRelativePath(DocumentManager.GetUserDocumentsPath(), path),
            UniqueID = DocumentManager.UniqueIDOf(document),
            Visibility = document.Visibility ?? "",
            Name = document.Name ?? "",
        };
    }

    private async Task RefreshAsync()
    {
        await FetchAsync(ErrorConsts.DOCUMENT_REFRESH_FAILED);
        ShowList();
    }

    /// <summary>Fetches the file, unless it is here, and shows it. If that fails, the learner is told and chooses again.</summary>
    private async Task OpenAsync(Document document, bool hasWayBack)
    {
        Page.IsLoading = true;
        try
        {
            if (document.Location == DocumentLocation.UserDocuments && !File.Exists(document.RetrieveID)
                && Manager.UserDocumentsOnServer.FirstOrDefault(known => IsSame(known, document)) is { } known)
            {
                await Manager.DownloadFileAsync(known, Token);
                document.RetrieveID = DocumentManager.PathOf(known);
            }
            var (title, description, confirm) = DescribePreview(document);
            Page.Begin(title, description, hasWayBack ? () => _isConfirmed = false : null);
            Page.Actions.AddButton(confirm, () => _isConfirmed = true, ControlStyle.Primary);
            var preview = Page.Content.AddChild<DocumentBrowserPreviewUI>();
            if (!await SlidesManager.Instance!.PrepareSlidesForScreens(document, preview.Page))
                throw new IOException("The document cannot be read.");
        }
        catch (IOException failure) when (!Token.IsCancellationRequested)
        {
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.DOCUMENT_DOWNLOAD_FAILED, failure.Message);
            _isConfirmed = false;
        }
        finally
        {
            if (Page.Exists())
                Page.IsLoading = false;
        }
    }
}
