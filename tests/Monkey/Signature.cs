using System.Text.RegularExpressions;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Monkey;

/// <summary>Whoever has an account puts its id below all that they type. Nobody else may find it.</summary>
internal static class Signature
{
    private static readonly Regex _signature = new(@" as ([\w-]+) says");

    /// <summary>Null for whoever has none: what they have practised may belong to the next one's.</summary>
    public static string? Account =>
        UserProfileManager.Instance?.UserProfile is { Type: UserProfile.UserType.Enrolled } profile ? profile.ID : null;

    public static string Sign(string text) => Account is { } id ? $"{text} as {id} says" : text;

    /// <returns>Whose words there are in it besides those of an account; null if all are theirs.</returns>
    public static string? FindOther(string text, string? account) =>
        _signature.Matches(text).Select(static match => match.Groups[1].Value).FirstOrDefault(id => id != account);
}
