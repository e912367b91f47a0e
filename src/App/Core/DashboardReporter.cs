using System.Text.RegularExpressions;
using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>Error reports, and what was going on when they were made.</summary>
public static partial class DashboardReporter
{
    private static CrashReports Reports => World.Current.Services.Get<CrashReports>();

    /// <summary>Goes with every later report; an empty value removes it.</summary>
    public static void SetUserMetadata(string key, string? value) => Reports.Metadata[NormalizeKey(key)] = value ?? "";

    /// <summary>The same for what the learner plays, until they are out of it.</summary>
    public static void SetUnitMetadata(string key, string? value) => Stay.InUnit.Get<UnitMetadata>()[NormalizeKey(key)] = value ?? "";

    /// <summary>Keeps a learner's name out of every later report.</summary>
    public static void Conceal(string? name)
    {
        if (!string.IsNullOrWhiteSpace(name))
            Reports.Names.Add(name.Trim());
    }

    public static void Send(string logTitle, string stackTrace)
    {
        Log.Error("Report", $"{logTitle}\n{stackTrace}");
        Reports.Write(logTitle, stackTrace);
    }

    /// <summary>To be called whenever the profile was loaded or saved.</summary>
    public static void UpdateProfileInformation(string? userID, string userType)
    {
        SetUserMetadata("USER_PROFILE_ID", userID);
        SetUserMetadata("ORGANISATION_ID", AppSettings.Persistent.AccountID);
        SetUserMetadata("APP_LANGUAGE", AppSettings.CurrentLanguageCode);
        SetUserMetadata("USER_TYPE", userType);
        SetUserMetadata("MODE", AppSettings.GetUsageMode().ToString());
        SetUserMetadata("REGION_CODE", Keys.RegionCode.Value);
    }

    private static string NormalizeKey(string key) =>
        OtherCharacters().Replace(key, "_").Trim('_').ToUpperInvariant();

    [GeneratedRegex("[^A-Za-z0-9]+", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex OtherCharacters();
}
