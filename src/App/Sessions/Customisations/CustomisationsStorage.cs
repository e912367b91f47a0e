using System.Globalization;
using Mirevo.Backend.Client;
using Mirevo.Core.Errors;
using Mirevo.Sessions.Units;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Sessions.Customisations;

/// <summary>
/// Variants of units that teachers prepare at the backend: those that are known, and the values of the one that is played.
/// </summary>
public sealed partial class CustomisationsStorage
{
    private readonly List<CustomisationDigest> _digests = [];
    private JObject _values = [];
    private string _currentID = "";

    public static CustomisationsStorage Current => Stay.OfLearner.Get<CustomisationsStorage>();

    public IReadOnlyList<CustomisationDigest> CustomisationsDigestList => _digests;

    /// <summary>The unit is played without a customisation.</summary>
    public bool IsEmpty => _values.Count == 0;

    /// <summary>Asks which customisations there are of a unit; they replace the known ones.</summary>
    /// <returns>False without an answer.</returns>
    public async Task<bool> FetchCustomisationsForContent(string contentID, CancellationToken token = default)
    {
        if (await Ask($"content={Uri.EscapeDataString(contentID)}", token) is not { } found)
            return false;
        _digests.Clear();
        _digests.AddRange(found);
        return true;
    }

    /// <summary>Asks for those that are not known yet.</summary>
    /// <returns>False if none came.</returns>
    public async Task<bool> FetchCustomisationsByIds(IReadOnlyCollection<string> ids)
    {
        if (ids.Count == 0)
            return false;
        string[] missing = [.. ids.Where(id => GetCustomisationDigest(id) is null)];
        if (missing.Length == 0)
            return true;
        if (await Ask(Filters.ByIds(missing)) is not { Length: > 0 } found)
            return false;
        foreach (var digest in found)
        {
            int known = _digests.FindIndex(one => one.ID == digest.ID);
            if (known >= 0)
                _digests[known] = digest;
            else
                _digests.Add(digest);
        }
        return true;
    }

    /// <summary>The backend answers, and says that there is none of this id. Without an answer nobody knows.</summary>
    public static async Task<bool> IsGone(string id)
    {
        string uri = $"customisations?{Filters.ByIds([id])}";
        var reply = await DirectCalls.Get(uri, RequestHeaders.Full());
        return reply.Status is 404 or 410 || reply.Read<APIDataWrapper<CustomisationDigest[]>>().Record?.Data is { Length: 0 };
    }

    /// <summary>Fetches the values of the customisation that will be played. A failure is shown to the learner.</summary>
    /// <returns>False if the unit cannot be played with it.</returns>
    public async Task<bool> FetchCustomisationData(string customisationID, string locale, CancellationToken token = default)
    {
        Clear();
        string path = $"customisations/{Uri.EscapeDataString(customisationID)}/app?lang={Uri.EscapeDataString(locale)}&target=client";
        try
        {
            var answer = await APIHelper.Get<APIMsgWrapper<JObject>>(path, NetworkConnections.Service.Mirevo, token);
            if (answer?.Msg is not { } values)
                return Fail(ErrorConsts.CUSTOMISATION_DOWNLOAD_FAIL, $"There is no answer to {path}");
            (_currentID, _values) = (customisationID, values);
            MVLogger.Log($"Customisations Flat downloaded: {values.ToString(Formatting.None)}");
        }
        catch (RequestFailure failure)
        {
            return Fail(ErrorConsts.CUSTOMISATION_INCOMPATIBLE_VERSION, failure.Message);
        }
        DashboardReporter.SetUnitMetadata("CUSTOMISATION_ID", customisationID);
        return FlatCustomisationChecks.Validate(this);
    }

    /// <summary>The next unit must not see the values of this one.</summary>
    public void Clear() => Use([]);

    /// <summary>Replaces the values by others that no customisation has.</summary>
    public void Use(JObject values) => (_currentID, _values) = ("", values);

    /// <summary>Reads the current values as a kind of customisation, and writes them into the current session.</summary>
    public T DeserializeCustomisationData<T>() where T : CustomisationFlat
    {
        // Newer customisations describe places and people as objects, which are read by their keys alone.
        var simple = new JObject(_values.Properties().Where(static value => value.Value is JValue));
        var customisation = simple.ToObject<T>()!;
        if (ScenarioManager.Instance?.CurrentSession is { } session)
            customisation.MapParamsToState(session, _currentID);
        return customisation;
    }

    /// <summary>A value of the current customisation. One object is as good as a list of one; as text, truth is "true".</summary>
    public T? GetCurrentCustomisationValue<T>(string key, T? defaultValue = default) => _values[key] switch
    {
        null or { Type: JTokenType.Null } => defaultValue,
        { Type: JTokenType.Boolean } truth when typeof(T) == typeof(string) => (T)(object)truth.ToString(Formatting.None),
        JObject single when typeof(T).IsArray => new JArray(single).ToObject<T>(),
        var value => value.ToObject<T>(),
    };

    /// <summary>Who takes part in a free talk.</summary>
    public CharacterInfo[] FindCast(string key = AVATARS_KEY) => [.. GetCurrentCustomisationValue<CharacterInfo?[]>(key)?.OfType<CharacterInfo>() ?? []];

    /// <summary>This application is new enough for the current customisation.</summary>
    public bool DoesCurrentCustomisationPassMinimumVersionCheck()
    {
        if (IsEmpty)
            return false;
        string minimum = _values[MINIMUM_APP_BUNDLE_VERSION_KEY]?.ToString() ?? "0";
        return int.TryParse(minimum, CultureInfo.InvariantCulture, out int version)
            && int.Parse(BuildInfo.BUNDLE_VERSION, CultureInfo.InvariantCulture) >= version;
    }

    public CustomisationDigest? GetCustomisationDigest(string customisationID) =>
        _digests.Find(digest => digest.ID == customisationID);

    private static async Task<CustomisationDigest[]?> Ask(string query, CancellationToken token = default) =>
        (await APIHelper.Get<APIDataWrapper<CustomisationDigest[]>>(
            $"customisations?{query}", NetworkConnections.Service.Mirevo, token))?.Data;

    private static bool Fail(string code, string detail)
    {
        ErrorHandlingManager.Instance?.HandleError(code, detail);
        return false;
    }
}
