/*
 * Holds the English and Arabic texts that the popup scenes show. They are put together once, when
 * the class is first used, and StepPopupScene loads them before its first popup. A key is a group
 * and a text or button id, such as "topics/yes", and has to match the ids used in the scenes.
 */
using Mirevo.Core.Texts;

namespace Mirevo.SceneBrowser.StepGraph;

/// <summary>What the popups of <see cref="StepPopupScene"/> say.</summary>
internal static class StepPopupsTexts
{
    /// <summary>
    /// Ends with a space, so that repeated copies do not run together.
    /// </summary>
    private const string Long = "Small talk is not about the topic. It shows that you have time for the other person, and "
        + "that you listen. ";

    /// <summary>
    /// Markup within the text, to try a link inside a popup.
    /// </summary>
    private const string Link = "<link=\"https://example.org\">Read how others do it</link>, or go on here. ";

    /// <summary>
    /// Every scene that loads it gets the same object.
    /// </summary>
    public static TermSource Source { get; } = MakeSource();

    private static TermSource MakeSource()
    {
        var source = new TermSource("topics");
        // Index syntax lets a repeated key replace the earlier entry without an error. "correct"
        // and "incorrect" serve the spoken answers, "hint" the popup with pictures. The long text
        // is one link and then twelve copies of the same passage.
        source.Add("en", new Dictionary<string, string>
        {
            ["topics/title"] = "What would you like to talk about?",
            ["topics/text"] = "Anna has a few minutes before the meeting begins.",
            ["topics/hint"] = "Ask something that she can answer with a story.",
            ["topics/yes"] = "Let’s talk",
            ["topics/no"] = "Not now",
            ["topics/weather"] = "The weather, as everybody does",
            ["topics/work"] = "What she is working on at the moment, and whether it is fun",
            ["topics/family"] = "Her family",
            ["topics/sports"] = "Yesterday’s game",
            ["topics/correct"] = "How is your project coming along?",
            ["topics/incorrect"] = "So, how much do you earn?",
            ["topics/random"] = "Surprise me",
            ["topics/exit"] = "Go on",
            ["topics/exitMessage"] = "You have talked about everything.",
            ["topics/confirm"] = "Talk about it",
            ["topics/noSelection"] = "Nothing today",
            ["long/text"] = Link + string.Concat(Enumerable.Repeat(Long, 12)),
        });
        // Has no entries for "correct" and "incorrect", which only the scene with spoken answers
        // uses, and that has no step for Arabic. The long text repeats its sentence twenty times
        // and has no link. A new id for a popup in StepPopupsScene needs an entry in both
        // languages, as that scene switches between them.
        source.Add("ar", new Dictionary<string, string>
        {
            ["topics/title"] = "عمّ تودّ أن تتحدث؟",
            ["topics/text"] = "لدى آنا بضع دقائق قبل أن يبدأ الاجتماع.",
            ["topics/hint"] = "اسأل عن شيء يمكنها أن تجيب عنه بقصة.",
            ["topics/yes"] = "لنتحدث",
            ["topics/no"] = "ليس الآن",
            ["topics/weather"] = "الطقس، كما يفعل الجميع",
            ["topics/work"] = "ما تعمل عليه في الوقت الحالي، وهل هو ممتع",
            ["topics/family"] = "عائلتها",
            ["topics/sports"] = "مباراة الأمس",
            ["topics/random"] = "فاجئني",
            ["topics/exit"] = "متابعة",
            ["topics/exitMessage"] = "لقد تحدثتما عن كل شيء.",
            ["topics/confirm"] = "تحدث عن ذلك",
            ["topics/noSelection"] = "لا شيء اليوم",
            ["long/text"] = string.Concat(Enumerable.Repeat("الحديث القصير يُظهر أن لديك وقتًا للآخر وأنك تصغي إليه. ", 20)),
        });
        return source;
    }
}
