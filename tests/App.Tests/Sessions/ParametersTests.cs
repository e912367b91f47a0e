/*
 * Checks where named values come from and how placeholders in texts are filled. The constructor
 * puts one value into each source, namely the configuration, a guest profile and the session
 * state, and the tests read them back by prefix or inside double braces.
 */
namespace Mirevo.App.Tests.Sessions;

public sealed class ParametersTests : IDisposable
{
    private readonly TestApp _app = new();

    public ParametersTests()
    {
        _app.Launch();
        ConfigManager.Set("mine", "configured");
        UserProfileManager.Instance!.CreateGuestUserProfile("1", "Robin");
        var session = ScenarioManager.Instance!.CurrentSession = new Session();
        session.SetState("count", "12a");
        session.SetState("empty", "");
        session.SetState("name", "Ann");
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// A name without a prefix is looked up in the session state, where empty text counts as
    /// missing. The customisation prefix gives null here and ignores the default.
    /// </summary>
    [Theory]
    [InlineData("config.mine", "configured")]
    [InlineData("state.name", "Ann")]
    [InlineData("name", "Ann")]
    [InlineData("empty", "default")]
    [InlineData("session.userName", "Robin")]
    [InlineData("customisation.name", null)]
    public void ValuesComeFromWhereTheirPrefixSays(string id, string? expected) =>
        Assert.Equal(expected, Parameters.Get(id, "default"));

    [Fact]
    public void TextThatIsNoNumberCountsAsZero()
    {
        // The state "12a" exists, so the fallback of 7 is not used; that is only for missing
        // values.
        Assert.Equal(0, Parameters.GetInt("count", 7));
        Assert.Equal(7, Parameters.GetInt("missing", 7));
        Assert.Equal(0, StateManagement.GetStateInt("{{count}}"));
    }

    /// <summary>
    /// Spaces inside the braces are ignored when a name is looked up, but an unknown placeholder is
    /// left exactly as written.
    /// </summary>
    [Fact]
    public void WhatTheStateLacksStaysAsItWasWritten() =>
        Assert.Equal("Hello Ann, {{other}}", StateManagement.GetStateString("Hello {{ name }}, {{other}}"));

    /// <summary>Without an account, a course or a teacher there is nothing to say; a wrong name shows its author.</summary>
    [Theory]
    [InlineData("{{session.userName}}", "")]
    [InlineData("{{session.pathwayName}}", "")]
    [InlineData("{{customisation.role}}", "")]
    [InlineData("{{config.some/thing}}", "")]
    [InlineData("{{session.usrName}}", "{{session.usrName}}")]
    public void NobodySeesThePlaceOfAValueThatThereIsNot(string text, string expected)
    {
        UserProfileManager.Instance!.Reset();
        Assert.Equal(expected, StateManagement.FillText(text));
    }

    [Fact]
    public void AuthorsNameTheLearnerAndSettingsInTextsButLearnersDoNot()
    {
        // What a learner said may itself look like a placeholder. Texts are filled in a single
        // pass, so the inserted "{{config.mine}}" stays as it is while the author's own is
        // replaced.
        ScenarioManager.Instance!.CurrentSession!.SetState("said", "{{config.mine}}");
        Assert.Equal("Robin, configured: {{config.mine}}, {{session.none}}", StateManagement.GetStateString("{{session.userName}}, {{ config.mine }}: {{said}}, {{session.none}}"));
    }
}
