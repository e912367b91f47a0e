using System.Text.RegularExpressions;

namespace Mirevo.Backend.Client;

/// <summary>Keeps tokens, keys and passwords out of logs.</summary>
internal static partial class Secrets
{
    /// <summary>Replaces the values of JSON members whose names end like a secret's.</summary>
    public static string Mask(string text) => SecretMember().Replace(text, "$1\"***\"");

    [GeneratedRegex(
        """("[^"]*(?:token|apikey|integratorkey|enrolmentkey|password)"\s*:\s*)"(?:[^"\\]|\\.)*"?""",
        RegexOptions.IgnoreCase,
        matchTimeoutMilliseconds: 1000)]
    private static partial Regex SecretMember();
}
