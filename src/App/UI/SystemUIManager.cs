using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.UI.Placement;

namespace Mirevo.UI;

/// <summary>
/// Messages over everything else: one question at a time, a sign that something loads, which waits behind questions,
/// and notifications.
/// </summary>
public sealed class SystemUIManager : Singleton<SystemUIManager>
{
    /// <summary>Also above a dark screen, which may wait for the answer.</summary>
    private const int AboveOtherPopups = ScreenFade.DrawingOrder + 2;

    /// <summary>Questions that another popup has interrupted. The last one comes back first.</summary>
    private readonly Stack<PopupRequest> _interrupted = [];

    private DialogStage _stage = null!;
    private PopupRequest? _question;
    private PopupRequest? _loading;
    private DialogUI? _notification;

    /// <summary>A popup since the last notice.</summary>
    private bool _hasOpened;

    public enum UIType
    {
        Standard,
        Loading,

        /// <summary>For longer texts.</summary>
        FitText,
        FitTextSmall,
        Error,
        Notification,
    }

    public static bool PopupShowing => Instance?.Current is not null;

    private static SystemUIManager Present =>
        Instance ?? throw new InvalidOperationException("The loaded scenes have no SystemUIManager.");

    private PopupRequest? Current =>
        _question is { IsOver: false } ? _question : _loading is { IsOver: false } ? _loading : null;

    /// <summary>Shows a popup in place of the one that is open, which comes back afterwards if it has a callback.</summary>
    /// <param name="delay">Seconds of game time.</param>
    /// <param name="callback">Gets the number of the pressed button, from 0, once the popup has closed.</param>
    /// <param name="hardPaused">Time stands still while it is open.</param>
    public static void Show(
        UIType popupType, PopupOptions popupOptions, float delay = 0, Action<int>? callback = null, bool hardPaused = false)
    {
        var popup = Present.Open(popupType, popupOptions, callback, hardPaused);
        if (delay > 0)
            Present.StartRoutine(DelayCR(popup, delay));
    }

    /// <summary>Shows a popup and waits until it is gone.</summary>
    public static IEnumerator ShowCR(UIType popupType, PopupOptions popupOptions, Action<int>? callback = null)
    {
        var popup = Present.Open(popupType, popupOptions, callback);
        yield return Wait.While(() => popup.Dialog.Exists());
    }

    /// <summary>Closes what is open, the question first. Its callback is not called.</summary>
    public static void Hide(Action? onComplete = null)
    {
        if (Instance?.Current is { } popup)
            popup.Close(onComplete);
        else
            onComplete?.Invoke();
    }

    /// <summary>The learner has left the place where they were asked: what was interrupted there does not come back.</summary>
    public static void ForgetInterrupted()
    {
        while (Instance?._interrupted.TryPop(out var question) == true)
            question.Close();
    }

    /// <summary>Says that something loads. The flow goes on.</summary>
    public static void ShowLoading(string title, string message) =>
        Present.Open(UIType.Loading, new PopupOptions(title, message));

    /// <summary>The same in the usual words.</summary>
    public static void ShowLoading() => ShowLoading(Localisation.GetText("loading/title"), Localisation.GetText("loading/text"));

    /// <summary>Closes what says that something loads, and nothing else.</summary>
    public static void HideLoading() => Instance?._loading?.Close();

    /// <summary>Says that something loads until the work is done or the step is left.</summary>
    public static IEnumerator LoadCR(Task work)
    {
        ShowLoading();
        try
        {
            yield return work;
        }
        finally
        {
            HideLoading();
        }
    }

    /// <param name="timeToShow">Seconds.</param>
    /// <param name="corner">Where it hides nothing: people in units, titles in menus.</param>
    public static void ShowNotification(string message, float timeToShow, Anchor corner = Anchor.TopLeft)
    {
        var manager = Present;
        manager._notification?.Hide();
        var notification = manager._notification = SystemDialogs.MakeNotification(manager, corner);
        notification.OnHide = notification.Object.Destroy;
        notification.Object.Get<FreePlace>().Crowded.Add(() =>
        {
            if (manager._hasOpened)
                notification.Hide(); // What the learner has opened is more important.
        });
        manager._hasOpened = false;
        notification.Populate("", message);
        notification.Show();
        manager.StartRoutine(HideLaterCR(notification, timeToShow));
    }

    protected override void OnCreate()
    {
        if (Instance != this)
            Log.Error("Popups", "There should only be a single SystemUIManager");
        _stage = DialogStage.AddTo(Object, AboveOtherPopups);
    }

    protected override void OnEnable() => PopupLayers.Of(World).Opened += NoteOpened;

    protected override void Update()
    {
        if (_question is not { IsOver: false } && _interrupted.TryPop(out var interrupted) && interrupted.IsAwaited)
            GoBackTo(interrupted);
        bool asks = _question is { IsWanted: true };
        if (asks)
            _loading?.Dialog.Hide();
        if (asks && !_question!.Dialog.Visible)
            _question.Dialog.Show();
        if (_question is not { Dialog.Visible: true } && _loading is { IsWanted: true, Dialog.Visible: false })
            _loading.Dialog.Show();
    }

    protected override void OnDisable() => PopupLayers.Of(World).Opened -= NoteOpened;

    private void NoteOpened(PopupUI popup) => _hasOpened |= !popup.IsNotice;

    private static IEnumerator DelayCR(PopupRequest popup, float delay)
    {
        popup.IsWanted = false;
        yield return Wait.Seconds(delay);
        popup.IsWanted = !popup.IsOver;
    }

    private static IEnumerator HideLaterCR(DialogUI notification, float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        notification.Hide();
    }

    private void GoBackTo(PopupRequest question)
    {
        if (_question is { Dialog.SelectionMade: true } last && last.Options == question.Options)
        {
            question.Answer(last.Dialog.SelectedOption); // Several may report the same trouble at once.
            return;
        }
        _question = question;
    }

    private PopupRequest Open(UIType type, PopupOptions options, Action<int>? callback = null, bool hardPaused = false)
    {
        ref var place = ref type == UIType.Loading ? ref _loading : ref _question;
        if (place is { IsAwaited: true })
        {
            _interrupted.Push(place);
            place.Dialog.Hide();
        }
        else
        {
            place?.Close();
        }
        place = new PopupRequest(SystemDialogs.Make(type, _stage), options) { Answered = callback };
        if (type != UIType.Loading)
            place.Dialog.Object.Add(new PauseHold { Kind = hardPaused ? PauseHold.Kinds.Hard : PauseHold.Kinds.Soft });
        return place;
    }
}
