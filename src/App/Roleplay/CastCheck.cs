/*
 * Checks each customisation file whose unit has a graph, a cast and at least one free talk. It
 * reports a missing partner file, then people without a voice in one of the languages, then lines
 * that the talk's scripts lack. Run loads the avatar and voice banks once and hands them down; the
 * other methods only add to the report.
 */
using Mirevo.Core.Content;
using Mirevo.People;
using Mirevo.Roleplay.Turns;
using Mirevo.Sessions.Units;
using Mirevo.Voice.Synthesis;
using Newtonsoft.Json.Linq;

namespace Mirevo.Roleplay;

/// <summary>Whoever takes part in a free talk has a voice, words to greet and to take leave, and a script to answer by.</summary>
public sealed class CastCheck : ContentCheck
{
    private static readonly string[] _languages = ["en", "fr", "de"];

    private static readonly (ScriptType Type, string Field)[] _scripts =
        [(ScriptType.Intro, "introScript"), (ScriptType.Termination, "terminationScript"), (ScriptType.Exit, "exitScript")];

    public override void Run(ContentReport report)
    {
        var people = AvatarBank.Load();
        var voices = VoiceBankHandler.LoadBuiltIn();
        foreach (string file in report.Files("customisations"))
        {
            var values = report.ReadObject(file);
            string unit = $"units/{values["content"]}";
            if (!File.Exists(report.PathOf($"{unit}/graph.json")))
                continue; // Others say so.
            var cast = values["avatars"]?.ToObject<CharacterInfo[]>() ?? [];
            var talks = report.ReadObject($"{unit}/graph.json").SelectTokens("$.nodes[?(@.kind == 'LLMConversationNode')].fields").OfType<JObject>().ToList();
            // Without a free talk or without people there is nothing that would need a voice or a
            // script.
            if (talks.Count == 0 || cast.Length == 0)
                continue;
            if (!File.Exists(report.PathOf($"partners/{Path.GetFileName(file)}")))
                report.Add(file, 0, $"nobody can answer without a language model: partners/{Path.GetFileName(file)} is missing");
            foreach (var person in cast)
                CheckVoice(report, file, person, people, voices);
            foreach (var talk in talks)
                CheckLines(report, unit, talk, cast);
        }
    }

    private static void CheckVoice(ContentReport report, string file, CharacterInfo person, AvatarBank people, VoiceProfileBank voices)
    {
        // The person's own voice comes first, then the one that their avatar resolves to. An
        // unknown avatar gives an empty name.
        string voice = person.VoiceID ?? (people.FindAvatarInfoByID(person.AvatarID) is { } info ? people.ResolveVoiceProfile(info) : "");
        var profile = voices.GetVoiceProfile(voice);
        // Comparing with true also catches a missing profile, so a voice that is not in the bank
        // is reported once for each of the three languages.
        foreach (string language in _languages.Where(language => profile?.Providers.Any(provider => provider.Languages.Contains(language)) != true))
            report.Add(file, 0, $"{person.AvatarName} has no voice in \"{language}\"");
    }

    private static void CheckLines(ContentReport report, string unit, JObject talk, CharacterInfo[] cast)
    {
        foreach (var (type, field) in _scripts)
        {
            if ((string?)talk[field] is not { } name)
                continue;
            var sections = report.ReadObject($"{unit}/{name}")["sections"] ?? new JArray();
            foreach (var person in cast)
            {
                // The section sought depends on the place in the cast as well as on the name, so
                // each person is tried in each place: two people make four lookups per script. A
                // null id needs no line.
                for (int i = 0; i < cast.Length; i++)
                {
                    if (LLMConversationScriptPlayerHandler.FindSectionID(type, person.AvatarName ?? "", i, cast.Length) is { } id)
                        CheckLine(report, $"{unit}/{name}", sections, id);
                }
            }
        }
    }

    private static void CheckLine(ContentReport report, string file, JToken sections, string id)
    {
        // The first section whose id contains the sought one counts; the two need not be equal.
        var texts = sections.FirstOrDefault(section => ((string?)section["id"])?.Contains(id, StringComparison.Ordinal) == true)?
            .SelectTokens("parts[*].texts").ToList();
        // One text without the language is enough for a fault. If the section is missing or has no
        // texts, all three languages are reported.
        foreach (string language in _languages.Where(language => texts is not { Count: > 0 } || texts.Exists(text => text[language] is null)))
            report.Add(file, 0, $"\"{id}\" has no line in \"{language}\"");
    }
}
