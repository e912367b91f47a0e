/*
 * Checks the three ways in which a launch is described: a link, process arguments read by name,
 * and the key=value arguments of an outside platform. The first tests call the parsers directly;
 * the last two start a TestApp with arguments and ask the launch classes what they found.
 */
using Mirevo.Core.Launching;
using Mirevo.Launch;

namespace Mirevo.App.Tests.Core;

public sealed class LaunchParametersTests
{
    [Theory]
    [InlineData("https://host/activity/unit_1/custom_2?region=9", "unit_1", "custom_2")]
    [InlineData("https://host/activity/unit_1", "unit_1", null)]
    [InlineData("https://host/activity", null, null)]
    [InlineData("", null, null)]
    public void TheLinkNamesUnitAndCustomisation(string link, string? unit, string? customisation)
    {
        var parsed = new LaunchLink(link);
        Assert.Equal(unit, parsed.ModuleId);
        Assert.Equal(customisation, parsed.CustomisationId);
    }

    /// <summary>
    /// Names are case-sensitive, the empty pair in "&amp;&amp;" is skipped, and a value begins
    /// after the first "=", so "a%20b=c" gives "a b=c".
    /// </summary>
    [Theory]
    [InlineData("region", "9")]
    [InlineData("account", "a b=c")]
    [InlineData("flag", "")]
    [InlineData("Region", null)]
    public void TheLinkHasParameters(string name, string? expected) =>
        Assert.Equal(expected, new LaunchLink("https://host/activity/u?region=9&&account=a%20b=c&flag").GetQueryParameter(name));

    [Fact]
    public void ProcessArgumentsAreReadByName()
    {
        // Names ignore case, quotes are stripped and the last duplicate wins. "-Fast" is followed
        // by another option, so it counts but has no value; "stray" belongs to no name.
        var options = CommandLineArguments.Parse(["-Module", "\"unit 1\"", "stray", "-Fast", "-user", "ann", "-user", "ben"]);
        Assert.Equal("unit 1", options["-module"]);
        Assert.Null(options["-Fast"]);
        Assert.Equal("ben", options["-user"]);
        Assert.Equal(3, options.Count);
    }

    [Fact]
    public void TheLaunchModuleComesFromTheArguments()
    {
        using var app = new TestApp("-module", "unit_1");
        Assert.Equal("unit_1", CommandLineActions.GetLaunchModule());
        Assert.Equal("", CommandLineActions.GetLaunchUser());
    }

    [Theory]
    [InlineData("userId=ann", true)]
    [InlineData("userId=", false)]
    public void AnOutsidePlatformMustSayWhoLearnsWhat(string user, bool isOutsideLaunch)
    {
        using var app = new TestApp(
            "organizationKey=school", "integratorKey=secret", "launchUri=https://host/activity/unit_1?region=9", user);
        app.Launch();
        // Without a user the launch does not count as an outside one, yet its module is still read
        // from the link.
        Assert.Equal(isOutsideLaunch, ExternalLaunchManager.Instance!.HasLaunchParameters);
        Assert.Equal("unit_1", ExternalLaunchManager.Instance.LaunchModuleId);
    }
}
