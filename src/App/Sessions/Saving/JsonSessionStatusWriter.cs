using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Saving;

/// <summary>Keeps a small plain file up to date that tells other programs on this computer which unit is played.</summary>
public sealed class JsonSessionStatusWriter(string path)
{
    private SessionStatus? _status;

    public void StartSession(string moduleID)
    {
        _status = new SessionStatus { ModuleID = moduleID };
        WriteJSON();
    }

    /// <summary>Does nothing before a session was started.</summary>
    public void UpdateSession(string moduleID, float completionPercentage, float playTime)
    {
        if (_status is null)
            return;
        _status = new SessionStatus
        {
            ModuleID = moduleID,
            Complete = completionPercentage == 100,
            Percentage = completionPercentage,
            PlayTime = playTime,
        };
        WriteJSON();
    }

    public void CompleteSession(string moduleID, float playTime) => UpdateSession(moduleID, 100, playTime);

    private void WriteJSON() => SafeFile.TryWriteText(path, JsonConvert.SerializeObject(_status));

    [JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
    public sealed record SessionStatus
    {
        public DateTime LastChanged { get; init; } = StoredTime.Now;

        public required string ModuleID { get; init; }

        public bool Complete { get; init; }

        /// <summary>0 to 100.</summary>
        public float Percentage { get; init; }

        /// <summary>Seconds.</summary>
        public float PlayTime { get; init; }
    }
}
