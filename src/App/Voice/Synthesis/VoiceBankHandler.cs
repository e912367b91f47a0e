/*
 * Builds a VoiceProfileBank from five CSV tables and keeps a downloaded one as JSON on the device.
 * LoadBuiltIn and DownloadLatestVoiceBank differ only in where the text comes from; both end in
 * Build, which joins the tables by their keys. TTSService.Initialise drives it: it takes the
 * stored bank if its version is higher than the built-in one, then asks for the latest version
 * number and downloads only if that is higher still. Saving and loading share one entry name and
 * one set of serializer settings, which must stay in step.
 */
using Mirevo.Backend.Client;
using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.People;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Voice.Synthesis;

/// <summary>
/// Gets the voices from the tables that authors keep: those in content/voices, or newer ones from the backend, which are
/// stored on this device.
/// </summary>
public static class VoiceBankHandler
{
    private const string EntryName = "voiceBank";
    /// <summary>
    /// The number behind this key is compared with VoiceProfileBank.Version, so it has to rise
    /// together with the version in the Meta table.
    /// </summary>
    private const string VersionKey = "voiceProfileBankVersion";

    /// <summary>
    /// Each name is used three times: as the CSV's file name, as the table to download and as the
    /// key that Build looks up. Build throws if one that it reads is missing here.
    /// </summary>
    private static readonly string[] _tables =
        ["Meta", "VoiceProfiles", "VoiceProviders", "AzureVoiceConfigs", "OpenAIVoiceConfigs"];

    /// <summary>
    /// The binder matters for VoiceProvider.Config alone: its declared type is abstract, so the
    /// JSON carries a type name there.
    /// </summary>
    private static readonly JsonSerializerSettings _stored = new() { SerializationBinder = new KnownConfigs() };

    /// <summary>The voices that this application came with.</summary>
    public static VoiceProfileBank LoadBuiltIn() => Build(_tables.ToDictionary(
        static table => table, static table => File.ReadAllText(ContentFolder.PathOf($"voices/{table}.csv"))));

    /// <returns>Null if nothing was stored, or nothing that can be read.</returns>
    public static VoiceProfileBank? LoadVoiceBankFromPersistent()
    {
        try
        {
            // Text without any JSON gives null with no exception. Broken JSON, or a type name that
            // KnownConfigs refuses, ends in the catch; either way the caller stays with the
            // built-in voices.
            return JsonConvert.DeserializeObject<VoiceProfileBank>(SecurePlayerPrefs.GetString(EntryName), _stored);
        }
        catch (JsonException error)
        {
            Log.Warning("Voice", $"The stored voices cannot be read, those of the application speak: {error.Message}");
            return null;
        }
    }

    public static void SaveVoiceBankToPersistent(VoiceProfileBank bank)
    {
        SecurePlayerPrefs.SetString(EntryName, JsonConvert.SerializeObject(bank, _stored));
        SecurePlayerPrefs.Save();
    }

    /// <returns>Null if the backend does not answer.</returns>
    public static Task<int?> GetLatestMetaVersion() => RemoteConfig.GetInt(VersionKey);

    /// <summary>Stores them, too.</summary>
    /// <returns>Null, after an entry in the log, if not all of them can be had.</returns>
    public static async Task<VoiceProfileBank?> DownloadLatestVoiceBank()
    {
        var tables = new Dictionary<string, string>();
        foreach (string table in _tables)
        {
            string spreadsheet = Keys.VoiceSpreadsheet.Value;
            // One missing table gives up the whole download before anything is saved, so tables of
            // different versions are never mixed and the bank stored earlier stays.
            if (await GoogleSheetsDownloader.Download(FileType.spreadsheet, spreadsheet, table) is not { } text)
                return null;
            tables[table] = text;
        }
        // Build comes before saving, so that tables it cannot read throw while the stored bank is
        // still untouched.
        var bank = Build(tables);
        SaveVoiceBankToPersistent(bank);
        return bank;
    }

    private static VoiceProfileBank Build(Dictionary<string, string> tables)
    {
        var providers = CSVUtility.DeserializeCSV<ProviderRow>(tables["VoiceProviders"]);
        // Hume has no table here, so a row that names it is linked to a null Config.
        var configs = new Dictionary<TTSProvider, IReadOnlyList<VoiceProviderConfig>>
        {
            [TTSProvider.Azure] = CSVUtility.DeserializeCSV<AzureVoiceProviderConfig>(tables["AzureVoiceConfigs"]),
            [TTSProvider.OpenAI] = CSVUtility.DeserializeCSV<OpenAIVoiceProviderConfig>(tables["OpenAIVoiceConfigs"]),
        };
        // The last row of Meta counts; without rows the default schema makes this version 1.
        // Provider rows belong to a profile only if the keys match in letter case too, and they
        // keep the table's order, which decides which one FindVoice takes first.
        return new VoiceProfileBank
        {
            Schema = CSVUtility.DeserializeCSV<GoogleSheetSchema>(tables["Meta"]).LastOrDefault() ?? new GoogleSheetSchema(),
            Voices = [.. CSVUtility.DeserializeCSV<ProfileRow>(tables["VoiceProfiles"]).Select(profile => new VoiceProfile
            {
                VoiceKey = profile.VoiceKey,
                AgeRange = profile.AgeRange,
                Gender = profile.Gender,
                Description = profile.Description,
                Providers = [.. providers.Where(row => row.VoiceKey == profile.VoiceKey).Select(row => row.Link(configs))],
            })],
        };
    }

    private sealed record ProfileRow(string VoiceKey, AgeGroup AgeRange, Gender Gender, string Description);

    /// <param name="Language">Codes with commas between them, as <paramref name="Emotions"/>.</param>
    private sealed record ProviderRow(string VoiceKey, TTSProvider ProviderId, string Language, string Emotions, string ConfigKey)
    {
        /// <summary>
        /// Letter case is kept because languages are later compared exactly: "en-us" in the table
        /// would not serve "en-US". A ConfigKey that no config has gives a null Config, which the
        /// lookups by language skip and VoicesCheck reports.
        /// </summary>
        public VoiceProvider Link(Dictionary<TTSProvider, IReadOnlyList<VoiceProviderConfig>> configs) => new()
        {
            ProviderId = ProviderId,
            Languages = TextUtils.SplitAndCleanCSV(Language, toLower: false, ','),
            Emotions = TextUtils.SplitAndCleanCSV(Emotions, toLower: false, ','),
            Config = configs.GetValueOrDefault(ProviderId)?.FirstOrDefault(config => config.ConfigKey == ConfigKey),
        };
    }

    /// <summary>Stored text creates these records and no others.</summary>
    private sealed class KnownConfigs : ISerializationBinder
    {
        /// <summary>
        /// A fixed label in stored text, not looked up as a real assembly. A config is stored as
        /// "Mirevo.AzureVoiceProviderConfig, MirevoAssembly", whatever its namespace, so types may
        /// move, but renaming one makes banks stored before unreadable.
        /// </summary>
        private const string Assembly = "MirevoAssembly";

        /// <summary>
        /// A new kind of config must be added here: BindToName would write it without asking, but
        /// BindToType would refuse to read it back.
        /// </summary>
        private static readonly Dictionary<string, Type> _types =
            new[] { typeof(AzureVoiceProviderConfig), typeof(OpenAIVoiceProviderConfig), typeof(HumeVoiceProviderConfig) }
                .ToDictionary(static type => $"Mirevo.{type.Name}");

        public Type BindToType(string? assemblyName, string typeName) => assemblyName == Assembly && _types.TryGetValue(typeName, out var type)
            ? type
            : throw new JsonSerializationException($"\"{typeName}\" is no setting of a voice.");

        public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) =>
            (assemblyName, typeName) = (Assembly, $"Mirevo.{serializedType.Name}");
    }
}
