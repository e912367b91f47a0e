/*
 * Supplies the words that the menu scenes look up through Localisation. Texts of the made-up units
 * form a source of their own, called "demo", with all three languages side by side. The Arabic
 * words for the menu's own terms are instead added to the source "menu", which must already be in
 * the term book. MenuScene calls AddTo before it first sets a language, so the first panel already
 * finds its words.
 */
using Mirevo.Core.Texts;

namespace Mirevo.SceneBrowser.Menu;

/// <summary>Texts of the menu scenes: names of units in three languages, and the menu's own words in Arabic.</summary>
internal static class MenuTexts
{
    /// <summary>
    /// One row for each term, with its three languages in fixed order; a row that lacks a language
    /// does not compile. The scenes put some terms together from parts, so the spelling matters:
    /// ModulesScene turns "minute" into "demo/minute/name" and "demo/minute/description", and
    /// CheckpointsScene counts from "demo/checkpoint1" to "demo/checkpoint6". If a checkpoint text
    /// is added or taken away, the 6 in that scene's calculation has to change too.
    /// </summary>
    private static readonly (string Term, string English, string German, string Arabic)[] _content =
    [
        ("demo/interviews", "Job interviews", "Vorstellungsgespräche", "مقابلات العمل"),
        ("demo/meetings", "Meetings that lead somewhere", "Besprechungen, die weiterführen", "اجتماعات تصل إلى نتيجة"),
        ("demo/conflicts", "Difficult conversations", "Schwierige Gespräche", "محادثات صعبة"),
        ("demo/speeches", "Speaking to a room", "Vor Leuten sprechen", "التحدث أمام الجمهور"),
        ("demo/panel/name", "Panel interview", "Gespräch mit drei Leuten", "مقابلة أمام لجنة"),
        ("demo/panel/description",
            "Three people, one job, and you. Practise staying clear and friendly when the questions come from all sides.",
            "Drei Leute, eine Stelle und du. Übe, klar und freundlich zu bleiben, wenn die Fragen von allen Seiten kommen.",
            "ثلاثة أشخاص ووظيفة واحدة وأنت. تدرّب على أن تبقى واضحًا وودودًا حين تأتيك الأسئلة من كل جانب."),
        ("demo/checkpoint1", "Meet the panel", "Wer da sitzt", "تعرّف على اللجنة"),
        ("demo/checkpoint2", "Tell us about yourself", "Erzählen Sie von sich", "حدّثنا عن نفسك"),
        ("demo/checkpoint3", "Why this job?", "Warum diese Stelle?", "لماذا هذه الوظيفة؟"),
        ("demo/checkpoint4", "The question you hoped they would not ask",
            "Die Frage, von der du gehofft hast, dass sie nicht kommt", "السؤال الذي تمنيت ألا يطرحوه"),
        ("demo/checkpoint5", "Your questions for them", "Deine Fragen an sie", "أسئلتك لهم"),
        ("demo/checkpoint6", "See yourself through their eyes", "Sieh dich mit ihren Augen", "انظر إلى نفسك بعيونهم"),
        ("demo/minute/name", "The first minute", "Die erste Minute", "الدقيقة الأولى"),
        ("demo/minute/description",
            "Walk in, greet and say who you are, before the first real question comes.",
            "Hereinkommen, grüßen und sagen, wer du bist, bevor die erste richtige Frage kommt.",
            "ادخل وسلّم وقل من أنت، قبل أن يأتي السؤال الحقيقي الأول."),
        ("demo/talk/name", "A difficult talk", "Ein schwieriges Gespräch", "حديث صعب"),
        ("demo/talk/description",
            "Somebody is angry with you. Speak freely and find a way on together.",
            "Jemand ist wütend auf dich. Sprich frei und findet gemeinsam einen Weg.",
            "شخص غاضب منك. تحدّث بحرية وابحثا معًا عن طريق."),
    ];

    /// <summary>
    /// Keys tell upper from lower case, as the dictionary has the default comparer: "UNITS" and
    /// "units" would be two entries. The category keys are in lower case because CategoriesScene
    /// lowers the whole term before it asks. A key written twice would raise no error here, since
    /// the indexer overwrites and the last text wins. English and German for these terms are not
    /// given in this class.
    /// </summary>
    private static readonly Dictionary<string, string> _arabicMenu = new()
    {
        ["PLAY"] = "ابدأ",
        ["menu/refresh"] = "البحث عن مهام جديدة",
        ["menu/enterCode"] = "إدخال رمز",
        ["menu/profile"] = "ملفك الشخصي",
        ["MINUTES"] = "دقيقة",
        ["notStarted"] = "لم يبدأ بعد",
        ["progress"] = "قيد التقدم",
        ["completed"] = "مكتمل",
        ["unit/restart"] = "إعادة",
        ["unit/download"] = "تنزيل",
        ["unit/ready"] = "جاهز للبدء",
        ["unit/captions"] = "ترجمة نصية",
        ["llm/optional"] = "أفضل مع الذكاء الاصطناعي",
        ["UNITS"] = "وحدة",
        ["module"] = "وحدة",
        ["modules"] = "وحدات",
        ["dialog/content/series/title"] = "اختر موضوعًا",
        ["dialog/content/category/title"] = "ماذا تريد أن تتدرّب عليه؟",
        ["dialog/content/category/description"] = "اختر واحدًا لترى ما فيه.",
        ["dialog/content/category/modules/title"] = "الوحدات",
        ["dialog/content/category/modules/description"] = "محادثات كاملة، خطوة بخطوة.",
        ["dialog/content/category/courses/title"] = "الدورات",
        ["dialog/content/category/courses/description"] = "عدة وحدات في موضوع واحد.",
        ["dialog/content/category/exercises/title"] = "التمارين",
        ["dialog/content/category/exercises/description"] = "تدريب قصير لمهارة واحدة.",
        ["dialog/content/category/simulators/title"] = "المحاكاة",
        ["dialog/content/category/simulators/description"] = "تحدّث بحرية مع من يجيبك.",
        ["checkpointButtons/start"] = "ابدأ",
        ["checkpointButtons/replay"] = "إعادة",
        ["checkpointButtons/locked"] = "مقفل",
        ["checkpointButtons/disabled"] = "غير مشمول",
        ["checkpointButtons/voiceAltInput"] = "دون كلام",
        ["checkpointButtons/playAll"] = "شغّل الكل",
        ["checkpointButtons/special"] = "نسخة قصيرة",
        ["checkpointCategories/Generic"] = "جزء",
        ["checkpointCategories/Conversation"] = "محادثة",
        ["checkpointCategories/BodyLanguage"] = "لغة الجسد",
        ["checkpointCategories/Monologue"] = "كلام",
        ["checkpointCategories/Observation"] = "ملاحظة",
        ["checkpointCategories/Reflection"] = "تحضير",
        ["avatarSelection/header"] = "من ستكون؟",
        ["avatarSelection/text"] = "هكذا يراك الآخرون.",
        ["avatarSelection/button"] = "هذا أنا",
        ["outfitSelection/header"] = "ماذا سترتدي؟",
        ["outfitSelection/text"] = "شيء يناسب المناسبة.",
        ["outfitSelection/button"] = "سأرتدي هذا",
        ["status/locked"] = "مقفل",
        ["status/download"] = "تنزيل",
    };

    /// <summary>
    /// Needs a book that already has a source named "menu"; the "demo" source is made here.
    /// </summary>
    public static void AddTo(TermBook book)
    {
        var source = new TermSource("demo");
        // The table is kept by row but a source takes one language at a time, so each call picks
        // one column. "demo/meetings" thus goes in three times under the same term, once for each
        // language code. The codes must be those that MenuScene passes to SetLanguage.
        source.Add("en", _content.Select(static text => KeyValuePair.Create(text.Term, text.English)));
        source.Add("de", _content.Select(static text => KeyValuePair.Create(text.Term, text.German)));
        source.Add("ar", _content.Select(static text => KeyValuePair.Create(text.Term, text.Arabic)));
        book.Set(source);
        // First throws if no source is called "menu", so a missing menu source shows at once and
        // not as untranslated words later.
        book.Sources.First(static known => known.Name == "menu").Add("ar", _arabicMenu);
    }
}
