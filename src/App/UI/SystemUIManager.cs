using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;
using Mirevo.Menus;

namespace Mirevo.UI;

/// <summary>
/// Messages over everything else: one question at a time, a sign that something loads, which waits behind questions,
/// and notifications.
/// </summary>
public sealed class SystemUIManager : Singleton<SystemUIManager>
{
    private const int AboveOtherPopups = 200;

    private DialogStage _stage = null!;
    private SystemPopup? _question;
    private SystemPopup? _loading;
    private DialogUI? _notification;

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

    public static bool PopupShowing => Instance is { } manager && (manager._question ?? manager._loading) is not null;

    private static SystemUIManager Present =>
        Instance ?? throw new InvalidOperationException("The loaded scenes have no SystemUIManager.");

    /// <summary>Shows a popup in place of the one that is open.</summary>
    /// <param name="delay">Seconds of game time.</param>
    /// <param name="callback">Gets the number of the pressed button, from 0, once the popup has closed.</param>
    /// <param name="onCompleteShow">Called when a popup without delay is open.</param>
    /// <param name="hardPaused">The answer ends the hard pause.</param>
    public static void Show(
        UIType popupType,
        PopupOptions popupOptions,
        float delay = 0,
        Action<int>? callback = null,
        Action? onCompleteShow = null,
        bool hardPaused = false) =>
        Present.Open(popupType, popupOptions, delay, callback, onCompleteShow, hardPaused);

    /// <summary>Shows a popup and waits until it is gone.</summary>
    public static IEnumerator ShowCR(UIType popupType, PopupOptions popupOptions, Action<int>? callback = null)
    {
        var popup = Present.Open(popupType, popupOptions, delay: 0, callback);
        yield return Wait.While(() => popup.Dialog.Exists());
    }

    /// <summary>Closes what is open, the question first. Its callback is not called.</summary>
    public static void Hide(Action? onComplete = null)
    {
        if (Instance is { } manager && (manager._question ?? manager._loading) is { } popup)
            manager.Close(popup, onComplete);
        else
            onComplete?.Invoke();
    }

    /// <summary>Says that something loads. The flow goes on.</summary>
    public static void ShowLoading(string title, string message)
    {
        Present.Make(UIType.Loading, new PopupOptions(title, message), callback: null, hardPaused: false);
        Present.ShowWanted();
    }

    /// <summary>Closes what shows that something loads, and nothing else.</summary>
    public static void HideLoading()
    {
        if (Instance is { _loading: { } loading } manager)
            manager.Close(loading);
    }

    /// <param name="timeToShow">Seconds.</param>
    public static void ShowNotification(string message, float timeToShow) => Present.Notify(message, timeToShow);

    protected override void OnCreate()
    {
        if (Instance != this)
            Log.Error("Popups", "There should only be a single SystemUIManager");
        Object.GetOrAdd<Canvas>().Order = AboveOtherPopups;
        _stage = this.AddChild<DialogStage>().Fill();
    }

    protected override void OnDisable()
    {
        _question?.ReleaseFlow();
        _loading?.ReleaseFlow();
    }

    private static IEnumerator HideLaterCR(DialogUI notification, float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        notification.Hide();
    }

    private SystemPopup Open(
        UIType type,
        PopupOptions options,
        float delay,
        Action<int>? callback,
        Action? onCompleteShow = null,
        bool hardPaused = false)
    {
        var popup = Make(type, options, callback, hardPaused);
        popup.HoldFlow();
        popup.IsWanted = delay <= 0;
        if (popup.IsWanted)
            popup.Dialog.OnShow = onCompleteShow;
        else
            StartRoutine(ShowLaterCR(popup, delay));
        ShowWanted();
        return popup;
    }

    private SystemPopup Make(UIType type, PopupOptions options, Action<int>? callback, bool hardPaused)
    {
        var popup = new SystemPopup(SystemDialogs.Make(type, _stage));
        var dialog = popup.Dialog;
        dialog.Populate(options.Title, options.Message, options.Button1, options.Button2, options.Button3);
        dialog.OnSelection(_ => Answer(popup, callback, hardPaused));
        ref var place = ref type == UIType.Loading ? ref _loading : ref _question;
        place?.Close();
        place = popup;
        return popup;
    }

    private void Answer(SystemPopup popup, Action<int>? callback, bool hardPaused)
    {
        popup.Dialog.OnSelection(null);
        if (hardPaused)
            MenuActions.SetHardPauseState(false);
        Close(popup, () => callback?.Invoke(popup.Dialog.SelectedOption));
    }

    /// <summary>By the time that the caller hears of it, another popup may be there, or be opened by the caller.</summary>
    private void Close(SystemPopup popup, Action? onComplete = null) => popup.Close(() =>
    {
        if (_question == popup)
            _question = null;
        if (_loading == popup)
            _loading = null;
        onComplete?.Invoke();
        ShowWanted();
    });

    private IEnumerator ShowLaterCR(SystemPopup popup, float delay)
    {
        yield return Wait.Seconds(delay);
        popup.IsWanted = true;
        ShowWanted();
    }

    private void ShowWanted()
    {
        if (_question is { IsWanted: true })
            _loading?.Dialog.Hide();
        if (_question is { IsWanted: true, Dialog.Visible: false })
            _stage.Open(_question.Dialog);
        else if (_question is not { Dialog.Visible: true } && _loading is { IsWanted: true })
            _stage.Open(_loading.Dialog);
    }

    private void Notify(string message, float timeToShow)
    {
        _notification?.Hide();
        var notification = _notification = SystemDialogs.MakeNotification(this);
        notification.OnHide = notification.Object.Destroy;
        notification.Populate("", message);
        notification.Show();
        StartRoutine(HideLaterCR(notification, timeToShow));
    }
}
