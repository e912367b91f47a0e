using System.Text.Json.Serialization;

namespace Mirevo.LocalServices.Speech;

/// <summary>What services are told that take instructions in words.</summary>
internal sealed record InstructedSpeech(
    [property: JsonPropertyName("model")] string Model,
    [property: JsonPropertyName("voice")] string Voice,
    [property: JsonPropertyName("input")] string Input,
    [property: JsonPropertyName("instructions")] string Instructions,
    [property: JsonPropertyName("response_format")] string ResponseFormat)
{
    private static readonly Dictionary<string, string[]> _commonWords = new()
    {
        ["en"] = ["the", "you", "and", "is", "to", "i", "that", "it"],
        ["fr"] = ["le", "la", "les", "vous", "et", "est", "je", "que", "de", "un"],
        ["de"] = ["der", "die", "das", "sie", "und", "ist", "ich", "nicht", "ein", "zu"],
    };

    /// <summary>For the voices of this computer. They need the language, which only the text tells.</summary>
    public SpeechOrder ToOrder()
    {
        string[] words = Sentence.WordsOf(Input);
        return new SpeechOrder(Input, Voice, _commonWords.MaxBy(language => words.Count(language.Value.Contains)).Key)
        {
            Style = Instructions,
        };
    }
}
