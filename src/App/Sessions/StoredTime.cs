using Mirevo.Engine;

namespace Mirevo.Sessions;

/// <summary>Times as records keep them: local, so that JSON gives their distance from UTC.</summary>
internal static class StoredTime
{
    public static DateTime Now => World.Current.Clock.UtcNow.ToLocalTime();
}
