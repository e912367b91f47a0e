using System.Xml.Linq;

namespace Mirevo.Voice.Synthesis;

/// <summary>Writes what the speech service is to say, by whom, and how.</summary>
internal static class SpeechMarkup
{
    private static readonly XNamespace _speech = "http://www.w3.org/2001/10/synthesis";
    private static readonly XNamespace _styles = "https://www.w3.org/2001/mstts";

    /// <param name="voice">What the service calls it.</param>
    /// <param name="emotion">Null for a plain voice.</param>
    /// <param name="hasStyle">The voice can speak in the emotion's style; otherwise only volume and pace count.</param>
    public static string Write(string text, string voice, string language, AzureVoiceEmotionData? emotion, bool hasStyle)
    {
        var content = new XElement(
            _speech + "prosody", new XAttribute("volume", emotion?.Volume ?? 100), new XAttribute("rate", emotion?.Rate ?? "1"), text);
        if (emotion is not null && hasStyle)
            content = new XElement(_styles + "express-as", new XAttribute("style", emotion.Style), Degree(emotion), content);
        return new XElement(
            _speech + "speak",
            new XAttribute("version", "1.0"),
            new XAttribute(XNamespace.Xml + "lang", language),
            new XAttribute(XNamespace.Xmlns + "mstts", _styles),
            new XElement(_speech + "voice", new XAttribute("name", voice), content)).ToString(SaveOptions.DisableFormatting);
    }

    private static XAttribute? Degree(AzureVoiceEmotionData emotion) =>
        emotion.StyleDegree == "1.0" ? null : new XAttribute("styledegree", emotion.StyleDegree);
}
