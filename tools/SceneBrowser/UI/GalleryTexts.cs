/*
 * Looks up the gallery's words for one language and holds the direction in which it is written.
 * The English words are the keys, so the English instance can do without a dictionary of its own.
 * The Arabic one translates some keys.
 */
using Mirevo.Engine.UI;

namespace Mirevo.SceneBrowser.UI;

/// <summary>The gallery's words, found by the English ones.</summary>
internal sealed class GalleryTexts(Direction direction, Dictionary<string, string> words)
{
    public static GalleryTexts English { get; } = new(Direction.LeftToRight, []);

    public static GalleryTexts Arabic { get; } = new(Direction.RightToLeft, new()
    {
        ["Components"] = "المكونات",
        ["Normal"] = "عادي",
        ["Hover"] = "تحت المؤشر",
        ["Pressed"] = "مضغوط",
        ["Focus"] = "محدد",
        ["Disabled"] = "معطل",
        ["Primary button"] = "زر رئيسي",
        ["Secondary button"] = "زر ثانوي",
        ["Quiet button"] = "زر هادئ",
        ["Danger button"] = "زر حذف",
        ["Icon button"] = "زر أيقونة",
        ["Continue"] = "متابعة",
        ["Cancel"] = "إلغاء",
        ["Transcript"] = "النص",
        ["Delete"] = "حذف",
        ["Yes, please"] = "نعم، من فضلك",
    });

    public Direction Direction { get; } = direction;

    /// <summary>
    /// A missing key gives itself back and does not throw: in Arabic "Cancel" is translated, while
    /// "Stepper" has no entry and stays "Stepper".
    /// </summary>
    public string this[string english] => words.GetValueOrDefault(english, english);
}
