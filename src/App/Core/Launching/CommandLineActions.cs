/*
 * Looks up single options in the process arguments, which Get parses anew and logs at each call. A
 * missing option and one without a value both give an empty text.
 */
using System.Runtime.CompilerServices;
using Mirevo.Engine;

namespace Mirevo.Core.Launching;

/// <summary>What the process arguments ask for; empty if they do not say.</summary>
public static class CommandLineActions
{
    public static string GetLaunchModule() => Get("-module");

    public static string GetLaunchUser() => Get("-user");

    public static string GetLaunchIntegration() => Get("-integration");

    public static string GetLaunchCustomisationID() => Get("-customisationid");

    /// <summary>
    /// The compiler fills in the calling method's name, which the log line shows.
    /// </summary>
    private static string Get(string option, [CallerMemberName] string caller = "")
    {
        var options = CommandLineArguments.Parse(World.Current.Services.Get<LaunchContext>().Arguments);
        string value = options.GetValueOrDefault(option) ?? "";
        MVLogger.Log($"[CommandLineActions] {caller}: '{value}'");
        return value;
    }
}
