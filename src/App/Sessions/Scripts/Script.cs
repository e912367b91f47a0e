using Mirevo.Engine;
using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Sessions.Scripts;

/// <summary>What the people in the room say, and what happens meanwhile.</summary>
public sealed record Script : DataRecord
{
    public string Locale { get; init; } = "";

    /// <summary>How the lines were spoken that have their texts in several languages.</summary>
    public SpokenLines? Speech { get; init; }

    /// <summary>False leaves <see cref="LocalisedScripts"/> aside.</summary>
    public bool HasLocalisedVersion { get; init; }

    /// <summary>The same in other languages.</summary>
    public List<LocalisedVersion> LocalisedScripts { get; init; } = [];

    public List<AvatarDirection> StartAvatarDirection { get; init; } = [];

    public List<Trigger> StartTriggers { get; init; } = [];

    public CameraInstruction? StartCameraInstruction { get; init; }

    /// <summary>The learner looks around alone.</summary>
    public bool IgnoreCameraDirections { get; init; }

    public List<ScriptSection> Sections { get; init; } = [];

    /// <summary>That of the language, else of its general form ("fr" for "fr-CA"), else the script itself.</summary>
    public static Script? GetLocalisedVersion(string locale, Script? script)
    {
        if (script is { Speech: { } speech })
            return speech.Put(script, locale);
        if (script?.Sections.SelectMany(static section => section.Parts).FirstOrDefault() is { Texts.Count: > 0 } line)
            return script.PutTexts(new[] { locale, locale.Split('-')[0] }.FirstOrDefault(line.Texts.ContainsKey) ?? line.Texts.Keys.First());
        if (script is not { HasLocalisedVersion: true })
            return script;
        int dash = locale.IndexOf('-', StringComparison.Ordinal);
        return Find(locale) ?? (dash > 0 ? Find(locale[..dash]) : null) ?? script;

        Script? Find(string code) => script.LocalisedScripts.Find(version => version.LanguageCode == code)?.Script;
    }

    /// <summary>The languages are the same, wherever they are spoken.</summary>
    public static bool IsLocaleMatch(Script? script, string requestedLocale) =>
        !string.IsNullOrEmpty(script?.Locale)
        && script.Locale.Split('-')[0].Equals(requestedLocale.Split('-')[0], StringComparison.OrdinalIgnoreCase);

    /// <summary>For the check of authored content. A name with placeholders is only known when it plays.</summary>
    public static IEnumerable<string> FindProblems(Script? script, params IEnumerable<string> sections)
    {
        foreach (string id in sections.Where(static id => !id.Contains("{{", StringComparison.Ordinal)))
        {
            if (script?.Sections.Exists(section => section.ID == id) != true)
                yield return $"there is no section \"{id}\"";
        }
        if (script is { Speech: null } && script.Sections.Exists(static section => section.Parts.Exists(static part => part.Texts.Count > 0)))
            yield return "nobody hears or reads the lines of its script, which needs \"speech\": \"speech/captions.json\" and then ./run speak";
    }

    public ScriptSection? GetSectionUsingID(string id) => Report(Sections.Find(section => section.ID == id), id);

    public ScriptSection? GetSectionUsingPartialID(string partialID) => Report(
        Sections.Find(section => section.ID.Contains(partialID, StringComparison.Ordinal)), partialID);

    /// <summary>-1 if there is none.</summary>
    public int GetSectionIndexByID(string id)
    {
        Report(Sections.Find(section => section.ID == id), id);
        return Sections.FindIndex(section => section.ID == id);
    }

    public ScriptSection? GetSectionByIndex(int index) => Report(Sections.ElementAtOrDefault(index), $"{index}");

    /// <summary>Where the scene is seen from first.</summary>
    /// <param name="ignoreDefault">Leaves out what the script itself says.</param>
    public CameraInstruction? GetFirstCameraInstruction(bool ignoreDefault) =>
        !ignoreDefault && StartCameraInstruction?.IsAssigned() == true
            ? StartCameraInstruction
            : Sections.FirstOrDefault()?.Parts.Find(static part => part.CameraInstructions.Count > 0)?.CameraInstructions[0];

    public List<string> GetScriptPartsIDs() =>
        [.. Sections.SelectMany(static section => section.Parts).Select(static part => part.Id)];

    /// <summary>The lines in one language, for somebody who speaks them while the application runs.</summary>
    private Script PutTexts(string language) => this with
    {
        Locale = language,
        Sections =
        [
            .. Sections.Select(section => section with
            {
                Parts = [.. section.Parts.Select(part => part with { Transcript = TextUtils.KeepMarks(part.Texts.GetValueOrDefault(language, ""), language) })],
            }),
        ],
    };

    private ScriptSection? Report(ScriptSection? found, string wanted)
    {
        if (found is null)
            Log.Error("Scripts", $"Could not find script section '{wanted}' in {Origin}");
        return found;
    }
}

public sealed record LocalisedVersion(string LanguageCode, Script Script);
