using Mirevo.Core.Launching;
using Mirevo.Engine;

namespace Mirevo.Sessions.Profiles;

/// <content>What the user may play.</content>
public sealed partial class UserProfileManager
{
    /// <summary>Ids of the units that the user may play; "*" stands for all.</summary>
    public IReadOnlyCollection<string> GetUnlockedUnitIDs()
    {
        var config = UserProfile.UserSessionConfig;
        return config.AvailableContentDictionary.Count == 0 && string.IsNullOrEmpty(config.ClassLearnerId)
            ? AppSettings.Persistent.Content
            : [.. config.AvailableContentDictionary.Keys];
    }

    /// <summary>An outside platform that starts the application chooses the unit itself.</summary>
    public bool IsUnitLocked(string unitID) =>
        !ExternalLaunch.Current.HasLaunchParameters
        && !AvailableContent.Admits(GetUnlockedUnitIDs(), unitID);

    /// <summary>None stand for all.</summary>
    public string[] GetUnlockedCheckpointsForModule(string moduleID) =>
        UserProfile.UserSessionConfig.AvailableContentDictionary.GetValueOrDefault(moduleID, []);

    public bool IsCheckpointAvailableToUser(string moduleID, string checkpointID)
    {
        if (ContentTracker.Current.IsPlayingCourse)
            return true;
        if (!AvailableContent.Admits(GetUnlockedUnitIDs(), moduleID))
            Log.Warning("Profile", $"Have a request for a checkpoint in a module {moduleID} we don't have permission");
        string[] checkpoints = GetUnlockedCheckpointsForModule(moduleID);
        return checkpoints.Length == 0 || checkpoints.Contains(checkpointID);
    }
}
