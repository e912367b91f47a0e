using Mirevo.Engine;
using Mirevo.Engine.UI.Editing;
using Mirevo.UI.Documents;
using Mirevo.UI.Lists;

namespace Mirevo.UI;

/// <summary>
/// Popups with something to choose or fill in, which their last button confirms. Callbacks get the number of the pressed
/// button, from 0, once the popup has closed.
/// </summary>
public sealed class CommonUIManager : Singleton<CommonUIManager>
{
    private const int AboveSteps = 100;
    private const float DocumentWidth = 640;
    private const float DocumentHeight = 440;

    private readonly List<PopupRequest> _open = [];
    private DialogStage _stage = null!;

    /// <param name="Confirm">The last button.</param>
    private readonly record struct Popup<T>(PopupRequest Request, T Body, Button? Confirm);

    public static bool PopupShowing => Instance?._open.Exists(static popup => !popup.IsOver) == true;

    /// <summary>Lets the learner choose one of several texts.</summary>
    public SelectionUI Show(
        PopupOptions popupOptions,
        IReadOnlyList<string> inputs,
        Action<int>? onHide = null,
        Action? onShow = null)
    {
        var popup = Make<SelectionUI>(popupOptions);
        popup.Body.ConfirmButton = popup.Confirm;
        popup.Body.Populate(inputs);
        Open(popup.Request, onHide, onShow);
        return popup.Body;
    }

    /// <summary>Lets the learner fill in fields.</summary>
    /// <param name="inputs">Their labels.</param>
    /// <param name="inputValidation">What each takes.</param>
    public UserInputUI Show(
        PopupOptions popupOptions,
        IReadOnlyList<string> inputs,
        IReadOnlyList<TextKind> inputValidation,
        Action<int>? onHide = null,
        Action? onShow = null)
    {
        var popup = Make<UserInputUI>(popupOptions);
        popup.Body.ContinueButton = popup.Confirm;
        popup.Body.Populate(inputs, inputValidation);
        Open(popup.Request, onHide, onShow);
        return popup.Body;
    }

    /// <summary>Lets the learner choose several texts, between a button to cancel and one to submit.</summary>
    /// <param name="onSubmit">Gets the chosen texts, before <paramref name="onHide"/>.</param>
    public MultiSelectUI ShowMultiSelect(
        PopupOptions popupOptions,
        IReadOnlyList<string> inputs,
        Action<int>? onHide = null,
        Action<string[]>? onSubmit = null,
        Action? onShow = null)
    {
        var popup = Make<MultiSelectUI>(popupOptions);
        popup.Body.ConfirmButton = popup.Confirm;
        popup.Body.Populate(inputs);
        Open(popup.Request, Finish, onShow);
        return popup.Body;

        void Finish(int pressed)
        {
            if (pressed == 1)
                onSubmit?.Invoke(popup.Body.GetSelectedStrings());
            onHide?.Invoke(pressed);
        }
    }

    /// <summary>Lets the learner read a document.</summary>
    /// <param name="pdfUrl">Empty for none.</param>
    /// <param name="pdfAsset">The application's own copy, for when there is no connection.</param>
    public PdfPopupUI Show(
        PopupOptions popupOptions,
        string pdfUrl,
        string? pdfAsset = null,
        Action<int>? onHide = null,
        Action? onShow = null)
    {
        var popup = Make<PdfPopupUI>(popupOptions);
        popup.Body.Sized(height: DocumentHeight);
        popup.Request.Dialog.Sized(DocumentWidth);
        popup.Request.Dialog.AddCloseButton();
        Open(popup.Request, onHide, onShow);
        popup.Body.OpenPdfPopup(pdfUrl, pdfAsset);
        return popup.Body;
    }

    /// <summary>Closes the newest popup. No callback gets an answer.</summary>
    public void Hide(Action? onComplete = null)
    {
        if (_open.FindLast(static popup => !popup.IsOver) is { } newest)
            newest.Close(onComplete);
        else
            onComplete?.Invoke();
    }

    protected override void OnCreate()
    {
        if (Instance != this)
            Log.Error("Popups", "There should only be a single CommonUIManager");
        _stage = DialogStage.AddTo(Object, AboveSteps);
    }

    private Popup<T> Make<T>(PopupOptions options) where T : BoxComponent, new()
    {
        var dialog = _stage.AddDialog<DialogUI>(typeof(T).Name);
        dialog.Layer = PopupUI.Layers.Application;
        dialog.AddTexts();
        var body = dialog.AddColumn(padding: new Edges(0, Space.Small, 0, 0)).AddChild<T>();
        var answers = dialog.AddAnswers();
        dialog.Object.Add<PauseHold>();
        return new Popup<T>(new PopupRequest(dialog, options), body, answers.Last);
    }

    private void Open(PopupRequest popup, Action<int>? onHide, Action? onShow)
    {
        popup.Answered = onHide;
        _open.RemoveAll(static old => old.IsOver);
        _open.Add(popup);
        popup.Dialog.OnShow = onShow;
        popup.Dialog.Show();
    }
}
