/*
 * Checks the built-in voice tables against the cast and the avatars, and reports each gap under
 * the file where it is to be mended. It first goes through every pair of voice and provider, then
 * through every avatar's resolved voice key. Downloaded voices play no part.
 */
using Mirevo.Core.Content;
using Mirevo.People;
using Newtonsoft.Json.Linq;

namespace Mirevo.Voice.Synthesis;

/// <summary>Everybody has a voice, and every voice has its settings and somebody who speaks it on this computer.</summary>
public sealed class VoicesCheck : ContentCheck
{
    private const string Cast = "voices/cast.json";
    private const string Providers = "voices/VoiceProviders.csv";

    public override void Run(ContentReport report)
    {
        var bank = VoiceBankHandler.LoadBuiltIn();
        // Without a "people" object the cast counts as empty, so every Azure config is reported.
        var speakers = report.ReadObject(Cast)["people"] as JObject ?? [];
        foreach (var (voice, provider) in bank.Voices.SelectMany(static voice => voice.Providers.Select(provider => (voice, provider))))
        {
            // Dashes in a ConfigKey become steps into the cast: "a-b" looks for "b" inside "a".
            if (provider.Config is not { } config)
                report.Add(Providers, 0, $"{voice.VoiceKey} has no settings for {provider.ProviderId}");
            else if (provider.ProviderId == TTSProvider.Azure && speakers.SelectToken(config.ConfigKey.Replace('-', '.')) is null)
                report.Add(Cast, 0, $"nobody speaks \"{config.ConfigKey}\"");
        }
        var people = report.ReadObject<AvatarBank>(AvatarBank.File, StrictContracts.MakeSerializer());
        foreach (var person in people?.AvatarInfos ?? [])
        {
            string key = people!.ResolveVoiceProfile(person);
            // Stricter than GetVoiceProfile, which ignores letter case: a key that differs only in
            // case is reported.
            if (!bank.Voices.Any(voice => voice.VoiceKey == key))
                report.Add(AvatarBank.File, 0, $"{person.ID}: there is no voice \"{key}\"");
        }
    }
}
