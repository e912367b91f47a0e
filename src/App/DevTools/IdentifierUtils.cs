using System.Security.Cryptography;
using System.Text;

namespace Mirevo.DevTools;

public static class IdentifierUtils
{
    private const int Groups = 4;
    private const int GroupLength = 4;

    /// <summary>
    /// A name for the device that can be read out on the phone, such as "7c1e-04ba-93d2-5f68". It is another one under each
    /// account, and does not give the device's id away.
    /// </summary>
    public static string FormatShortIdentifier(string accountId, string rawDeviceId)
    {
        byte[] digest = HMACSHA256.HashData(Encoding.UTF8.GetBytes(accountId), Encoding.UTF8.GetBytes(rawDeviceId));
        string digits = Convert.ToHexStringLower(digest);
        return string.Join('-', Enumerable.Range(0, Groups).Select(group => digits.Substring(group * GroupLength, GroupLength)));
    }
}
