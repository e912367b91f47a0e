/*
 * Checks which exit the branching and looping nodes of a step graph take. Each test prepares
 * session state, settings or the user's profile, lets NodeApp enter a node, and compares the name
 * of the port that comes back. Entering one node several times shows what it remembers between
 * visits. Ports that belong to a list carry the index of their entry, as in “conditions 1”.
 */
using System.Globalization;
using Mirevo.Sessions.Branching;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.App.Tests.Sessions;

public sealed class BranchingTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so neither state nor loop counters pass from
    /// one case to the next through this field.
    /// </summary>
    private readonly NodeApp _app = new();

    /// <summary>
    /// All values are stored as text, even the numbers and “false”. The key “missing”, which the
    /// cases below use, is not set here and so has no value in the session.
    /// </summary>
    public BranchingTests()
    {
        _app.Session.SetState("half", "2.5");
        _app.Session.SetState("comma", "2,5");
        _app.Session.SetState("blank", " ");
        _app.Session.SetState("word", "many");
        _app.Session.SetState("no", "false");
        _app.Session.SetState("zero", "0");
        _app.Session.SetState("with/slash", "x");
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Greater and lesser compare numbers: 2.5 is below 10, although as text it would come after
    /// it. German rules would read “2.5” as 25, and that case would fail; “2,5” still counts as
    /// 2.5. Equals and NotEqual compare text, so “2.50” differs from “2.5” and “Many” from “many”.
    /// A placeholder such as {{half}} is filled in before comparing, and 2.5 is not lesser than
    /// 2.5.
    /// </summary>
    [Theory]
    [InlineData("half", ComparisonType.IsLesser, "10", true)]
    [InlineData("half", ComparisonType.IsGreater, "10", false)]
    [InlineData("comma", ComparisonType.IsGreater, "2.4", true)]
    [InlineData("comma", ComparisonType.IsLesser, "{{half}}", false)]
    [InlineData("half", ComparisonType.Equals, "2.50", false)]
    [InlineData("word", ComparisonType.NotEqual, "Many", true)]
    [InlineData("missing", ComparisonType.Equals, "", false)]
    [InlineData("missing", ComparisonType.IsNullOrEmpty, "", true)]
    [InlineData("blank", ComparisonType.IsNullOrEmpty, "", false)]
    [InlineData("blank", ComparisonType.IsNullOrWhitespace, "", true)]
    public void NumbersMeanTheSameInEveryCountry(string key, ComparisonType type, string value, bool expected)
    {
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        Assert.Equal(Exit(expected), _app.Enter(new StateBranchNode { Key = key, Type = type, Value = value }));
    }

    /// <summary>
    /// A value counts as true unless it is missing or “false”; even “0” is true. So “half xor word”
    /// is true xor true, which gives false. Operators may be written as words in either case or as
    /// signs, and square brackets allow a key with a slash in it.
    /// </summary>
    [Theory]
    [InlineData("half and not no", true)]
    [InlineData("zero && !missing", true)]
    [InlineData("half xor word", false)]
    [InlineData("half XOR no or missing", true)]
    [InlineData("[with/slash] and 1 + 1 = 2", true)]
    [InlineData("[a] or no", false)]
    [InlineData("no", false)]
    public void ExpressionsCombineWhatTheStateHolds(string expression, bool expected) => Assert.Equal(
        Exit(expected), _app.Enter(new StateBranchNode { UseExpression = true, Expression = expression }));

    /// <summary>
    /// The check needs no session: it reads the expression alone, and one that breaks off after
    /// “and” is reported before anybody plays the unit.
    /// </summary>
    [Theory]
    [InlineData("half or no", true)]
    [InlineData("half and", false)]
    [InlineData("", false)]
    public void TheContentCheckKnowsWhatIsNoExpression(string expression, bool isGood) =>
        Assert.Equal(isGood, !new StateBranchNode { UseExpression = true, Expression = expression }.Problems.Any());

    [Fact]
    public void AWordThatIsComparedAsANumberStopsABranchButNotAChain()
    {
        _app.App.World.StopsOnErrors = false; // As in the released application.
        IfElseChainNode.IfCondition word = new() { Key = "word", ComparisonType = ComparisonType.IsGreater, Value = "1" };
        // “many” cannot be read as a number, so condition 0 is logged and passed over. Condition 1
        // asks whether 2.5 is greater than 1 and wins.
        Assert.Equal("conditions 1", _app.Enter(new IfElseChainNode { Conditions = [word, word with { Key = "half" }] }));
        // Counted before the next chain is entered, because that one meets the same unreadable
        // condition 0 and could log a second line.
        Assert.Single(_app.App.Lines, line => line.Text.Contains("Error evaluating condition 0"));
        Assert.Equal("elseExit", _app.Enter(new IfElseChainNode { Conditions = [word] }));

        // The single branch takes neither trueExit nor falseExit. That exactly one error is
        // recorded also shows that the chains above reported theirs as log lines only.
        Assert.Equal("node", _app.Enter(new StateBranchNode { Key = "word", Type = ComparisonType.IsGreater, Value = "1" }));
        Assert.Contains("E022", Assert.Single(_app.App.Errors).Message);
    }

    [Fact]
    public void TheFirstOfEqualValuesLeadsOn()
    {
        var node = new StateToMultipleBranchesNode { Key = "word", Values = ["many", "few", "many"] };
        // “many” stands at index 0 and at index 2, and the lower index wins. Without any match the
        // node leaves by its plain exit.
        Assert.Equal("values 0", _app.Enter(node));
        Assert.Equal("exit", _app.Enter(new StateToMultipleBranchesNode { Key = "missing", Values = ["many"] }));
    }

    [Fact]
    public void LoopsEndAndBeginAgain()
    {
        _app.Session.SetState("rounds", "3");
        // The count drops on each visit: 3 becomes 2, then 1, then 0, which leads to the exit. The
        // fourth visit starts again from 3. A count that is no number leads to the exit at once.
        Assert.Equal(
            ["isNotZero", "isNotZero", "exit", "isNotZero"], _app.Enter(new CountdownNode { Count = "{{rounds}}" }, times: 4));
        Assert.Equal(["exit", "exit"], _app.Enter(new CountdownNode { Count = "{{word}}" }, times: 2));
        // The port is the index of the round, and loopDone follows the last one. After that the
        // loop begins again at 0, while a node without a length is done on every visit.
        Assert.Equal(["0", "1", "loopDone", "0"], _app.Enter(new ForeachNode { LoopLength = 2 }, times: 4));
        Assert.Equal(["loopDone", "loopDone"], _app.Enter(new ForeachNode(), times: 2));
    }

    [Fact]
    public void WhoeverGoesBackToACheckpointIsInNoOldLoop()
    {
        var (countdown, each) = (new CountdownNode { Count = "2" }, new ForeachNode { LoopLength = 2 });
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal(["isNotZero", "0"], [.. _app.Enter(countdown, times: 1), .. _app.Enter(each, times: 1)]);
            // The same two nodes are entered in both rounds. Unless ending the stay cleared their
            // counters, the second round would give “exit” and “1” instead.
            Stay.InUnit.End();
        }
    }

    [Theory]
    [InlineData(BranchOnConfigNode.ConditionType.Equals, "on", true)]
    [InlineData(BranchOnConfigNode.ConditionType.NotEquals, "on", false)]
    [InlineData(BranchOnConfigNode.ConditionType.Boolean, "True", true)]
    [InlineData(BranchOnConfigNode.ConditionType.Boolean, null, false)]
    [InlineData(BranchOnConfigNode.ConditionType.IsEmpty, "", true)]
    [InlineData(BranchOnConfigNode.ConditionType.IsEmpty, null, false)]
    public void SettingsDecide(BranchOnConfigNode.ConditionType condition, string? value, bool expected)
    {
        // With null the setting is left unset, which counts neither as true nor as empty.
        // TestValue matters only to Equals and NotEquals: the Boolean case passes with “True”
        // although TestValue is “on”.
        if (value is not null)
            ConfigManager.Set("test/setting", value);
        Assert.Equal(Exit(expected), _app.Enter(
            new BranchOnConfigNode { ConfigKey = "test/setting", Condition = condition, TestValue = "on" }));
    }

    [Fact]
    public void WhatTheLearnerHasDoneDecides()
    {
        var user = UserProfileManager.Instance!.UserProfile;
        // The learner has answered, but with no. The default condition asks for consent and fails;
        // the other one asks only whether there is an answer.
        user.UserSubmitResponseToAgreement("sharing", false);
        Assert.Equal(Exit(false), _app.Enter(new BranchOnAgreementNode { AgreementKey = "sharing" }));
        Assert.Equal(Exit(true), _app.Enter(new BranchOnAgreementNode
        {
            AgreementKey = "sharing",
            Condition = BranchOnAgreementNode.ConditionType.UserHasSubmittedResponseToAgreement,
        }));

        // 99.5 is not enough for the default percentage, but it meets a limit of exactly 99.5. It
        // does not count for the pathway.
        user.ModuleProgression.Set("unit", null, null, 99.5f, isSkipped: false);
        Assert.Equal(Exit(false), _app.Enter(new BranchOnCompletionNode()));
        Assert.Equal(Exit(true), _app.Enter(new BranchOnCompletionNode { Percentage = 99.5f }));
        Assert.Equal(Exit(false), _app.Enter(
            new BranchOnCompletionNode { CompletionType = BranchOnCompletionNode.CompletionTypes.Pathway }));

        // Completing the last checkpoint here concerns the one before. “first” itself stays open
        // until CompleteLastCheckpoint is called.
        _app.Session.PassCheckpoint("first", 50, completeLastCheckpoint: true, PercentageType.Absolute);
        var checkpoint = new BranchOnCompletionNode
        {
            CompletionType = BranchOnCompletionNode.CompletionTypes.Checkpoint,
            CheckpointID = "first",
        };
        Assert.Equal(Exit(false), _app.Enter(checkpoint));
        _app.Session.CompleteLastCheckpoint();
        Assert.Equal(Exit(true), _app.Enter(checkpoint));
    }

    /// <summary>
    /// A listed avatar leaves by the port of its own name and an unlisted one by “exit”. Having no
    /// avatar is a case of its own.
    /// </summary>
    [Theory]
    [InlineData(null, "noAvatar")]
    [InlineData("grace", "grace")]
    [InlineData("mei", "exit")]
    public void LearnersGoOnByWhoTheyAre(string? avatar, string port)
    {
        UserProfileManager.Instance!.UserProfile.CurrentAvatar = avatar;
        Assert.Equal(port, _app.Enter(new AvatarBranch { Avatars = ["grace"] }));
    }

    [Theory]
    [InlineData(AppBranchNode.ConditionType.IsDesktop, true)]
    [InlineData(AppBranchNode.ConditionType.IsVR, false)]
    [InlineData(AppBranchNode.ConditionType.IsConnectedToCoachApp, false)]
    public void TheDeviceDecides(AppBranchNode.ConditionType condition, bool expected) =>
        Assert.Equal(Exit(expected), _app.Enter(new AppBranchNode { Condition = condition }));

    private static string Exit(bool isTrue) => isTrue ? "trueExit" : "falseExit";
}
