/*
 * Demo steps that open the loading sign, a late question and a notification through
 * SystemUIManager, over the room that PopupScene builds. The steps look their texts up in Texts
 * only when they run, so a switch of language shows in the next popup to open.
 */
using Mirevo.SceneBrowser.UI;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Popups;

public sealed class NoticesScene : PopupScene
{
    /// <summary>
    /// The keys are the English texts that the steps pass to Texts. Change a text in a step and its
    /// key here must change with it, letter for letter.
    /// </summary>
    private static readonly GalleryTexts _arabic = new(Direction.RightToLeft, new()
    {
        ["Preparing the room"] = "جارٍ تجهيز الغرفة",
        ["About ten seconds left"] = "بقيت نحو عشر ثوانٍ",
        ["Cancel"] = "إلغاء",
        ["You cannot pause now"] = "لا يمكنك التوقف الآن",
        ["Is it still loading?"] = "هل ما زال التحميل جاريًا؟",
        ["Close"] = "إغلاق",
    });

    public override string Name => "notices";

    public override string About => "A sign that something loads, which waits behind questions, and notifications.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Loading", () => SystemUIManager.ShowLoading(Texts["Preparing the room"], Texts["About ten seconds left"])),
        new("Loaded", SystemUIManager.HideLoading),
        new("Loading to cancel", () => SystemUIManager.Show(SystemUIManager.UIType.Loading, new PopupOptions(
            Texts["Preparing the room"], Texts["About ten seconds left"], Texts["Cancel"]))),
        new("Question after 2 s", () => SystemUIManager.Show(
            SystemUIManager.UIType.Standard, new PopupOptions(Texts["Is it still loading?"], "", Texts["Close"]), delay: 2)),
        new("Notification", () => SystemUIManager.ShowNotification(Texts["You cannot pause now"], timeToShow: 4)),
        SwitchLanguage(_arabic),
    ];
}
