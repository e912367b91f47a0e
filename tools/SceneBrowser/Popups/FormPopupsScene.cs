/*
 * Opens each kind of popup that asks the learner for a choice or a text: lists, fields, a document
 * and a plain question. BuildPopups makes the one CommonUIManager that most steps share, while the
 * question goes through SystemUIManager. The last step switches the language by way of _arabic.
 */
using Mirevo.Engine.UI.Editing;
using Mirevo.SceneBrowser.UI;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Popups;

public sealed class FormPopupsScene : PopupScene
{
    /// <summary>
    /// The keys are the English texts themselves, so they must match the strings in Steps to the
    /// letter, even the curly apostrophe in the answer button.
    /// </summary>
    private static readonly GalleryTexts _arabic = new(Direction.RightToLeft, new()
    {
        ["Who are you?"] = "من أنت؟",
        ["Your teacher has put these names on the list."] = "وضع معلمك هذه الأسماء في القائمة.",
        ["I am not on the list"] = "لست في القائمة",
        ["That’s me"] = "هذا أنا",
        ["Join the class"] = "الانضمام إلى الصف",
        ["Your teacher will see both."] = "سيرى معلمك كليهما.",
        ["Name"] = "الاسم",
        ["E-mail"] = "البريد الإلكتروني",
        ["Cancel"] = "إلغاء",
        ["Join"] = "انضمام",
        ["What was wrong with this reply?"] = "ما الخطأ في هذا الرد؟",
        ["It was rude"] = "كان فظًا",
        ["It made no sense"] = "لم يكن له معنى",
        ["It was not true"] = "لم يكن صحيحًا",
        ["Report"] = "إبلاغ",
        ["Still there?"] = "أما زلت هنا؟",
        ["Yes"] = "نعم",
    });

    private CommonUIManager _popups = null!;

    public override string Name => "form-popups";

    public override string About => "Popups in which the learner chooses or types something.";

    /// <summary>
    /// Texts are looked up when a step runs, so a popup opened after a switch speaks the new
    /// language. In Fields the two arrays pair up by position: the first label gets TextKind.Name,
    /// the second TextKind.Email. The people's names are data and stay untranslated.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("One of a list", () => _popups.Show(
            new PopupOptions(
                Texts["Who are you?"],
                Texts["Your teacher has put these names on the list."],
                Texts["I am not on the list"],
                Texts["That’s me"]),
            ["Anna Berg", "Arjun <b>Rao</b>", "Ben", "Chiara Lombardi-Fernández", "Emma", "ليلى حداد", "Mei"])),
        new("Fields", () => _popups.Show(
            new PopupOptions(
                Texts["Join the class"], Texts["Your teacher will see both."], Texts["Cancel"], Texts["Join"]),
            [Texts["Name"], Texts["E-mail"]],
            [TextKind.Name, TextKind.Email])),
        new("Several of a list", () => _popups.ShowMultiSelect(
            new PopupOptions(Texts["What was wrong with this reply?"], "", Texts["Cancel"], Texts["Report"]),
            [Texts["It was rude"], Texts["It made no sense"], Texts["It was not true"]])),
        new("Document", () => _popups.Show(new PopupOptions("", ""), pdfUrl: "", SampleDocument.Write())),
        new("Question", () => SystemUIManager.Show(
            SystemUIManager.UIType.Standard, new PopupOptions(Texts["Still there?"], "", Texts["Yes"]))),
        new("Close", () => _popups.Hide()),
        SwitchLanguage(_arabic),
    ];

    protected override void BuildPopups(SceneObject managers) =>
        _popups = new SceneObject("Popups").Add<CommonUIManager>();
}
