/*
 * Starts the application with the arguments another program would pass (organization, integrator
 * key, learner and link) and follows what the learner then sees. The constructor launches it once
 * for "ann"; most tests call Restart with other arguments and then Start, which launches and
 * connects the test backend again. Agree passes the page that comes before the unit. Problems with
 * the sign-in or the link are told in a message, which a test has to close before it can go on.
 */
using Mirevo.Accounts;
using Mirevo.Engine.Hosting;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Launch;

/// <summary>Another program starts the application for one of its learners.</summary>
public sealed class OutsideLaunchTests : IDisposable
{
    /// <summary>
    /// ArgumentsFor is static, so it can be used here, before the constructor has run.
    /// </summary>
    private readonly TestApp _app = new(ArgumentsFor("ann"));
    private readonly TestBackend _backend;

    public OutsideLaunchTests()
    {
        _backend = new TestBackend(_app, ContentFolder.Root);
        Start();
    }

    private static string? LearnerName => UserProfileManager.Instance!.UserProfile.DisplayName;

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void EachLearnerIsSignedInAndFindsTheUnitOfTheLink()
    {
        Agree();
        _app.WaitFor("The first minute");
        Assert.Equal("ann", LearnerName);

        _app.Restart(ArgumentsFor("ben"));
        Start();
        Agree();
        Assert.Equal("ben", LearnerName);
    }

    /// <summary>The platform says nothing of who was here before.</summary>
    [Fact]
    public void WhatWasPractisedWithoutAnAccountIsBackWhenThePlatformsLearnerHasGone()
    {
        _app.Restart();
        Start();
        // Whoever is still signed in is reset first, so that the session created next belongs to
        // no account.
        if (UserProfileManager.Instance!.UserSignedIn)
            UserProfileManager.Instance.Reset();
        ScenarioManager.CreateBaseSession("first-minute", null, null, skipped: false);
        _app.Restart(ArgumentsFor("ann"));
        Start();
        Agree();
        Assert.Equal("ann", LearnerName);
        Assert.Empty(ScenarioManager.LoadSessionsFromLocalStorage());

        _app.Restart();
        Start();
        // Without ann's account the session from before has to be listed again; while she was
        // signed in, the list was empty.
        LicenseManager.SignOut();
        _app.RunFrame();
        Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage());
    }

    [Fact]
    public void WhoeverTheBackendDoesNotKnowIsToldSoAndGetsNoFurther()
    {
        _app.Restart(ArgumentsFor("ann", key: "made up"));
        Start();
        _app.WaitFor("The sign-in is not complete");
        _app.Run(1);
        _app.Press("OK");
        _app.RunUntil(() => _app.World.IsQuitting);
        _app.Run(1);
        // No step ever became current, so the unit did not begin behind the message.
        Assert.Null(StepSequencer.Instance!.CurrentStep);
    }

    /// <summary>
    /// A unit that does not exist, a link that names no unit, and a text that is no full address
    /// all lead to the same message.
    /// </summary>
    [Theory]
    [InlineData("https://host/activity/no-such-unit")]
    [InlineData("https://host/activity")]
    [InlineData("first-minute")]
    public void ALinkThatLeadsNowhereIsExplainedAndTheMenuOffersOtherUnits(string link)
    {
        _app.Restart(ArgumentsFor("ann", link: link));
        Start();
        _app.WaitFor("This link leads nowhere");
        _app.Run(1);
        _app.Press("OK");
        Agree();
        _app.WaitFor("What would you like to practise?");
    }

    [Fact]
    public void ALinkToASituationThatWasDeletedLeadsToTheOthers()
    {
        _app.Restart(ArgumentsFor("ann", link: "https://host/activity/difficult-talk/no-such-situation"));
        Start();
        Agree();
        _app.RunUntil(() => _app.Errors.Count > 0);
        Assert.Equal("This situation no longer exists", Assert.Single(_app.Errors).Title);
        // Index 0 is the first button of the error. The two seconds after the list has appeared
        // would reveal a second error.
        _app.Errors[0].Pressed(0);
        _app.WaitFor("A difficult talk");
        _app.Run(2);
        Assert.Single(_app.Errors);
    }

    [Fact]
    public void APlatformThatLeavesOutTheLearnerIsToldSo()
    {
        // Written out by hand, because ArgumentsFor puts in a userId in every case.
        _app.Restart("organizationKey=school", "integratorKey=localhost", "launchUri=https://host/activity/first-minute");
        Start();
        _app.WaitFor("The sign-in is not complete");
        _app.Run(1);
        _app.Press("OK");
        _app.RunUntil(() => _app.World.IsQuitting);
    }

    private static string[] ArgumentsFor(
        string learner, string key = "localhost", string link = "https://host/activity/first-minute") =>
        ["organizationKey=school", $"integratorKey={key}", $"userId={learner}", $"launchUri={link}"];

    private void Start()
    {
        _app.LaunchForRegular();
        _backend.Connect();
    }

    private void Agree()
    {
        _app.WaitFor("Before you begin");
        _app.Run(1);
        _app.Press("I agree");
    }
}
