/*
 * Holds what to say and how, and reads it from speech markup, where the whole text gets one voice
 * and one style.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Mirevo.LocalServices.Speech;

/// <summary>What is to be said, by whom and how.</summary>
internal sealed record SpeechOrder(string Text, string Voice, string Language)
{
    public string Style { get; init; } = "";

    /// <summary>1 is the style as it is.</summary>
    public float Degree { get; init; } = 1;

    public float Rate { get; init; } = 1;

    /// <summary>0 to 100.</summary>
    public float Volume { get; init; } = 100;

    /// <exception cref="XmlException">This is no markup.</exception>
    public static SpeechOrder Read(Stream markup)
    {
        // A document type is refused with an XmlException, so markup cannot declare entities of
        // its own.
        var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit };
        using var reader = XmlReader.Create(markup, settings);
        var root = XDocument.Load(reader).Root!;
        // Keys leave out namespaces: "xml:lang" on "speak" is found as "speak/lang". Where several
        // elements set the same thing, the first in the document counts for all the text.
        var all = root.DescendantsAndSelf().Attributes().Where(static one => !one.IsNamespaceDeclaration)
            .ToLookup(static one => $"{one.Parent!.Name.LocalName}/{one.Name.LocalName}", static one => one.Value);
        return new SpeechOrder(
            root.Value.Trim(), all["voice/name"].FirstOrDefault() ?? "", all["speak/lang"].FirstOrDefault() ?? "en-US")
        {
            Style = all["express-as/style"].FirstOrDefault() ?? "",
            Degree = Number(all["express-as/styledegree"], 1),
            Rate = Number(all["prosody/rate"], 1),
            Volume = Number(all["prosody/volume"], 100),
        };
    }

    /// <summary>
    /// "80%" and "80" both give 80; a missing value or a word such as "loud" gives the usual one.
    /// </summary>
    private static float Number(IEnumerable<string> texts, float usual) =>
        float.TryParse(texts.FirstOrDefault()?.TrimEnd('%'), CultureInfo.InvariantCulture, out float number) ? number : usual;
}
