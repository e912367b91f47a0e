using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Sessions.Scripts;

/// <summary>
/// What "./run speak" writes beside the clips: the captions of each line, by language and by the line's id. A clip lies in
/// the same folder, as "en/greeting-1.ogg".
/// </summary>
public sealed record SpokenLines : DataRecord
{
    /// <summary>English comes first.</summary>
    public Dictionary<string, Dictionary<string, List<Caption>>> Captions { get; init; } = [];

    public AssetReference ClipOf(string language, string line) =>
        Origin with { Path = $"{Path.GetDirectoryName(Origin.Path)}/{language}/{line}.ogg" };

    /// <summary>The script in one language; in English where it does not speak that.</summary>
    internal Script Put(Script script, string locale)
    {
        string language = new[] { locale, locale.Split('-')[0] }.FirstOrDefault(Captions.ContainsKey) ?? Captions.Keys.First();
        return script with
        {
            Locale = language,
            Speech = null,
            Sections = [.. script.Sections.Select(section => section with { Parts = [.. section.Parts.Select(Put)] })],
        };

        SpeechPart Put(SpeechPart part) => !part.Texts.TryGetValue(language, out string? text) ? part : part with
        {
            Transcript = TextUtils.KeepMarks(text, language),
            Captions =
            [
                .. (Captions[language].GetValueOrDefault(part.Id) ?? [new(text, 0)])
                    .Select(caption => caption with { Part = TextUtils.KeepMarks(caption.Part, language) }),
            ],
            ScriptAudio = [.. part.Texts.Keys.Select(code => new ScriptAudio { LanguageCode = code, Clip = ClipOf(code, part.Id) })],
        };
    }
}
