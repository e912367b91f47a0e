/*
 * Demo steps for questions, errors and long texts, shown either over the empty meeting room or
 * with Samuel in it. Show and UIType come from SystemUIManager through the static using. Most
 * steps only open a popup, while ComeIn changes the people and the camera, and StandInRoom changes
 * where the popups stand, so what a popup looks like depends on the steps pressed before it.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneBrowser.UI;
using Mirevo.UI;
using Mirevo.UI.Placement;
using static Mirevo.UI.SystemUIManager;

namespace Mirevo.SceneBrowser.Popups;

public sealed class QuestionsScene : PopupScene
{
    /// <summary>
    /// Holds only the texts that steps ask for through Texts, with the same English wording as key.
    /// </summary>
    private static readonly GalleryTexts _arabic = new(Direction.RightToLeft, new()
    {
        ["Leave the interview?"] = "هل تريد مغادرة المقابلة؟",
        ["Your answers are saved. Next time you start again at “Why this job?”."] =
            "تم حفظ إجاباتك. في المرة القادمة ستبدأ من جديد عند سؤال «لماذا هذه الوظيفة؟».",
        ["Leave"] = "مغادرة",
        ["Stay"] = "البقاء",
        ["The connection was lost"] = "انقطع الاتصال",
        ["Your last answer is safe on this computer. Check the network, then try again."] =
            "إجابتك الأخيرة محفوظة على هذا الحاسوب. تحقق من الشبكة ثم حاول مرة أخرى.",
        ["Try again"] = "حاول مرة أخرى",
        ["About this course"] = "عن هذه الدورة",
    });

    public override string Name => "questions";

    public override string About => "Questions and errors, over the room and over people.";

    /// <summary>
    /// The German answers are written out instead of looked up, so they stay German in either
    /// language; they test three long buttons at once. The long text repeats one sentence 12 times
    /// with an empty line between, to be longer than a popup usually is.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("With Samuel", ComeIn),
        new("Question", () => Show(UIType.Standard, new PopupOptions(
            Texts["Leave the interview?"],
            Texts["Your answers are saved. Next time you start again at “Why this job?”."],
            Texts["Leave"],
            Texts["Stay"]))),
        new("Long answers", () => Show(UIType.Standard, new PopupOptions(
            "Diese Einheit ist noch gesperrt",
            "Du kannst sie trotzdem jetzt schon spielen oder überspringen.",
            "Einheit überspringen",
            "Einheit trotzdem spielen",
            "Schließen"))),
        new("Error", () => Show(UIType.Error, new PopupOptions(
            Texts["The connection was lost"],
            Texts["Your last answer is safe on this computer. Check the network, then try again."],
            Texts["Leave"],
            Texts["Try again"]))),
        new("Long text", () => Show(UIType.FitText, new PopupOptions(
            Texts["About this course"],
            string.Join("\n\n", Enumerable.Repeat(
                Texts["Your last answer is safe on this computer. Check the network, then try again."], 12)),
            Texts["Stay"]))),
        new("In the room", StandInRoom),
        SwitchLanguage(_arabic),
    ];

    /// <summary>Popups keep away from faces.</summary>
    private static void ComeIn()
    {
        // Needs the main camera and the object Seat2, which the room has to bring. The camera
        // moves only after Samuel is seated, and its place is relative to its parent: 1.3 up and
        // 0.45 back.
        var eyes = Camera.Main!.Transform;
        var seat = World.Current.Scenes.FindObject("Seat2")!;
        Guests.Seat("samuel", seat, eyes);
        (eyes.LocalPosition, eyes.LocalEulerAngles) = (new Vector3(0, 1.3f, -0.45f), new Vector3(8, 0, 0));
    }

    /// <summary>
    /// Works only while the popup manager exists and has a PositionForUser on the same object. No
    /// step here sets the pivot back.
    /// </summary>
    private static void StandInRoom() => SystemUIManager.Instance!.Object.Get<PositionForUser>()
        .SetPosition(PositionForUser.CSPivot.WorldSpace);
}
