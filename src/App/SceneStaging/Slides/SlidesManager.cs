using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions;
using Mirevo.UI.Documents;
using SkiaSharp;

namespace Mirevo.SceneStaging.Slides;

/// <summary>Shows a document page by page: on the screens of the room, with notes for whoever presents it, and in previews.</summary>
public sealed class SlidesManager : Singleton<SlidesManager>
{
    /// <summary>The state of the session with the <see cref="Document.RetrieveID"/> that the learner chose.</summary>
    public const string USER_SLIDES_SELECTION = "userSlidesSelection";
    public const string SELECTED_DOCUMENT_NAME = "selectedDocumentName";

    /// <summary>Chosen by those who speak without slides.</summary>
    public const string NO_SLIDES_SELECTED = "noSlidesSelected";

    private readonly List<Picture> _targets = [];
    private readonly List<WorldSpaceDisplayScreen> _screens = [];
    private PdfDocument? _pdf;
    private SKImage? _page;
    private PresenterPanel? _panel;
    private string _id = "";
    private int _index;

    /// <summary>Tells apart what is still being drawn from what was asked for last.</summary>
    private int _request;

    /// <summary>Somebody wants to see a page, perhaps the same again.</summary>
    public event Action<int>? SlidePageChanged;

    public Document? CurrentDocument { get; private set; }

    /// <summary>From 0.</summary>
    public int CurrentSlideIndex => _pdf is null ? 0 : _index;

    public int SlideCount => _pdf?.PageCount ?? 0;

    /// <summary>The learner presents, and can read their own panel.</summary>
    public bool HasPresenterPanel => _panel.Exists();

    /// <summary>What the learner chose for this session; null if they speak without slides.</summary>
    public static Document? GetUserSelectedDocument() =>
        ScenarioManager.Instance?.CurrentSession?.GetState(USER_SLIDES_SELECTION) is { Length: > 0 } choice && choice != NO_SLIDES_SELECTED
            ? Document.Find(choice)
            : null;

    /// <summary>Begins with the first page.</summary>
    /// <param name="preview">Shows the pages, too.</param>
    /// <param name="isOnScreens">The room's screens show them.</param>
    /// <param name="isPresenting">The same, and the one called "Laptop" shows what helps to present them.</param>
    /// <param name="localisationID">Above the terms of the notes.</param>
    /// <returns>False if the document cannot be opened. That is only logged.</returns>
    public async Task<bool> PrepareSlidesForScreens(
        Document document, Picture? preview = null, bool isOnScreens = false, bool isPresenting = false, string localisationID = "")
    {
        CleanUpScreens();
        int request = _request;
        (CurrentDocument, _id) = (document, localisationID);
        var pdf = await LoadAsync(document);
        if (!this.Exists() || request != _request)
            return false;
        if (pdf is null)
        {
            MVLogger.Log("SlidesManager: Failed to load PDF document", LogClassification.Error);
            return false;
        }
        _pdf = pdf;
        if (isOnScreens || isPresenting)
            SetupScreens(document, isPresenting);
        if (preview is not null)
            _targets.Add(preview);
        await ShowPageAsync();
        return true;
    }

    /// <param name="pageIndex">From 0.</param>
    public void GoToPage(int pageIndex)
    {
        if (_pdf is null)
            return;
        _index = pageIndex;
        SlidePageChanged?.Invoke(pageIndex);
        ShowPageAsync().Forget("Turning a page");
    }

    /// <param name="direction">1 is the next page, -1 the one before. At the ends the page stays.</param>
    public void ChangePageIndex(int direction) => GoToPage(Math.Clamp(_index + direction, 0, Math.Max(0, SlideCount - 1)));

    /// <summary>Enlarges the presenter's panel, or makes it small again.</summary>
    public void ChangeLaptopScreenSize()
    {
        if (_panel.Exists())
            _panel.IsMaximised = !_panel.IsMaximised;
    }

    /// <summary>The screens are as before, and the document is closed.</summary>
    public void CleanUpScreens()
    {
        _request++;
        foreach (var screen in _screens.Where(static screen => screen.Exists()))
            screen.ResetDisplay();
        foreach (var target in _targets.Where(static target => target.Exists()))
            target.Image = null;
        _screens.Clear();
        _targets.Clear();
        _page?.Dispose();
        (_page, _pdf, _panel, _index, CurrentDocument) = (null, null, null, 0, null);
    }

    protected override void OnCreate() =>
        World.Services.Find<ContentPacks>()?.Assets.AddLoader(static (path, _) => PdfDocument.Read(File.ReadAllBytes(path)));

    protected override void OnDestroy() => CleanUpScreens();

    private async Task<PdfDocument?> LoadAsync(Document document)
    {
        try
        {
            if (document.Location == DocumentLocation.UserDocuments)
                return await PdfDocument.LoadAsync(document.RetrieveID);
            if (ScenarioManager.Instance?.CurrentScenario?.DisplayAssets?.Get(document.RetrieveID)?.GetPDFAssetForCurrentLocale() is not { } file)
                return null;
            var load = World.Services.Get<ContentPacks>().Load<PdfDocument>(file);
            await load.Completion;
            return load.Asset;
        }
        catch (Exception error) // Whatever the learner's file may hold.
        {
            Log.Warning("Slides", $"A document could not be opened: {error.GetType().Name}");
            return null;
        }
    }

    private void SetupScreens(Document document, bool isPresenting)
    {
        _screens.AddRange(World.Scenes.FindAll<WorldSpaceDisplayScreen>());
        foreach (var screen in _screens)
        {
            if (screen.GetName() == WorldSpaceDisplayScreen.LAPTOP_SCREEN_ID)
            {
                if (!isPresenting)
                    continue; // Nobody reads it who only watches.
                _panel = screen.Holder.AddChild<PresenterPanel>();
                _panel.HasNotes = document is { HasNotes: true, Location: DocumentLocation.DisplayAssets };
                screen.SetUI(_panel);
                _targets.Add(_panel.Page);
                continue;
            }
            var page = screen.Holder.AddChild<Picture>();
            screen.SetUI(page);
            _targets.Add(page);
        }
    }

    /// <summary>The page before stays until this one is drawn.</summary>
    private async Task ShowPageAsync()
    {
        int request = ++_request;
        var (pdf, index) = (_pdf!, _index);
        int width = (int)_targets.Where(static target => target.Exists())
            .Select(static target => target.Box.Size.X * (target.Box.Canvas?.Density ?? 1)).DefaultIfEmpty().Max();
        if (_panel.Exists() && _panel.HasNotes)
        {
            foreach (var note in _panel.Notes.Object.FindAllInChildren<Text>(inactive: true))
                note.Value = ""; // Not every page has all of them.
            WorldSpaceDisplayScreen.PopulateTexts(_panel.Notes.Object, $"{_id}/{CurrentDocument!.RetrieveID}/pageNote{index}");
        }
        if (width == 0)
            return;
        SKImage image;
        try
        {
            image = await pdf.DrawAsync(index, width);
        }
        catch (Exception error) // Single pages of a learner's file may be broken.
        {
            MVLogger.Log($"SlidesManager: Failed to render PDF page to texture ({error.GetType().Name})", LogClassification.Error);
            return;
        }
        if (!this.Exists() || request != _request)
        {
            image.Dispose();
            return;
        }
        foreach (var target in _targets.Where(static target => target.Exists()))
            target.Image = image;
        _page?.Dispose();
        _page = image;
    }
}
