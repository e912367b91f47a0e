using Newtonsoft.Json;

namespace Mirevo.Backend.Client;

/// <summary>Narrows lists of the backend down, as a part of their address.</summary>
internal static class Filters
{
    public static string ByIds(IReadOnlyCollection<string> ids)
    {
        string filter = JsonConvert.SerializeObject(new { id = new { opp = "in", val = ids } });
        return $"filters={Uri.EscapeDataString(filter)}";
    }
}
