/*
 * Enters single nodes of a scenario graph through NodeApp and checks what they leave behind in the
 * session, the results, the journal texts and the reports. Nodes pass values on through named
 * states of the session, and a text such as {{name}} is replaced by the state of that name when
 * the node is entered. The order in which states are set and nodes are entered therefore decides
 * the outcome. Selector and Draw serve the tests of nodes that hand out values from a pool.
 */
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Customisations.Steps;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.State;
using Mirevo.Sessions.Steps;
using Mirevo.StartUp;

namespace Mirevo.App.Tests.Sessions;

public sealed class StateNodeTests : IDisposable
{
    private readonly NodeApp _app = new();

    private Session Session => _app.Session;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void LaterTextsSeeWhatEarlierOnesHaveSet()
    {
        // The properties are set one after the other. When "b" has its turn, {{a}} is already "x",
        // which gives "xy".
        _app.Enter(new SetNode { Properties = [new("a", "x"), new("b", "{{a}}y")] });
        Assert.Equal("xy", Session.GetState("b"));
        // Entering the node has also saved the session; the test does not do so itself.
        Assert.Equal("xy", ScenarioManager.LoadSessionsFromLocalStorage().Single().GetState("b"));
    }

    /// <summary>
    /// A missing state counts as 0, so adding -2 gives -2. "2.5" is no whole number: it is logged
    /// and counts as 0 too, which gives 1. Sums and values beyond the range of an int stop at its
    /// limits instead of wrapping round.
    /// </summary>
    [Theory]
    [InlineData(null, -2, "-2")]
    [InlineData("5", -2, "3")]
    [InlineData("2.5", 1, "1")]
    [InlineData("2147483647", 1, "2147483647")]
    [InlineData("-99999999999999999999", 1, "-2147483648")]
    public void SumsStayWholeNumbers(string? before, int addend, string after)
    {
        if (before is not null)
            Session.SetState("count", before);
        _app.Enter(new SessionSumNode { Properties = [new("count", addend)] });
        Assert.Equal(after, Session.GetState("count"));
        Assert.Equal(before == "2.5", _app.App.Lines.Exists(static line => line.Text.Contains("no whole number")));
    }

    [Fact]
    public void ASecondGoIsJudgedByItselfAndTheNextLearnerByTheirs()
    {
        foreach (string words in new[] { "First go", "Second go" })
        {
            Session.SetState("words", words);
            // Create begins the result "talk" anew and Add puts the words in. In the second go,
            // Create has to drop "First go", or the chat would have two entries.
            foreach (var process in new[] { TranscriptResultNode.NodeProcess.Create, TranscriptResultNode.NodeProcess.Add })
                _app.Enter(new TranscriptResultNode { ID = "talk", Process = process, TranscriptState = "words" });
        }
        var talk = Assert.IsType<ChatResult>(Assert.Single(ResultStorage.Current.GetResults()));
        Assert.Equal("Second go", Assert.Single(talk.Chat).Transcript);

        ResultStorage.Current.ClearResults(); // As after a restart, in the same session.
        // The result is no longer in memory, so it has to be restored from the session, and again
        // with the second go only.
        talk = Assert.IsType<ChatResult>(ResultStorage.Current.GetResultById("talk"));
        Assert.Equal("Second go", Assert.Single(talk.Chat).Transcript);

        // With the profile the results go as well, so the next learner does not see those of the
        // one before.
        UserProfileManager.Instance!.Reset();
        Assert.Empty(ResultStorage.Current.GetResults());
    }

    [Fact]
    public void APoolIsHandedOutInItsOrderAndAgainFromTheStart()
    {
        // The filter is itself a text with a state in it. A value fits if it has one of the tags
        // separated by commas, so "odd,even" lets all four through and the fifth draw starts again
        // at "1".
        var node = Selector(SelectorNode.SelectionTypes.Sequential, "{{tags}}");
        Session.SetState("tags", "odd,even");
        Assert.Equal(["1", "2", "3", "4", "1"], Draw(node, 5));
    }

    [Fact]
    public void AnotherFilterBeginsAnewAndNothingLeavesTheStateAsItIs()
    {
        var node = Selector(SelectorNode.SelectionTypes.Sequential, "{{tags}}");
        Session.SetState("tags", "even");
        Assert.Equal(["2"], Draw(node, 1));
        Session.SetState("tags", "odd");
        // Another filter does not continue from the old position: the odd values come from their
        // first one.
        Assert.Equal(["1", "3"], Draw(node, 2));
        Session.SetState("tags", "none");
        // No value has the tag "none". The state keeps "3" from the draw before, and the next
        // filter begins anew with "1".
        Assert.Equal(["3"], Draw(node, 1));
        Session.SetState("tags", "odd");
        Assert.Equal(["1"], Draw(node, 1));
    }

    [Fact]
    public void WhoPlaysAgainGetsWhatTheyHaveNotHadYet()
    {
        var first = Draw(Selector(SelectorNode.SelectionTypes.Random), 2);
        // This is a new node, so what was drawn before cannot be remembered in the node itself.
        // The two draws must give exactly the values that the first two left over.
        var second = Draw(Selector(SelectorNode.SelectionTypes.Random), 2);
        Assert.Equal(["1", "2", "3", "4"], first.Concat(second).Order());
    }

    [Fact]
    public void ArticlesKeepTheirTextsInTheSession()
    {
        // "topic" is set before "name" and still becomes "About Ann", because its text is filled
        // in only when the node is entered.
        Session.SetState("topic", "About {{name}}");
        Session.SetState("name", "Ann");
        var source = new TermSource("unit");
        source.Add("en", [new("praise/header", "Well done"), new("praise/text", "{{name}} has listened.")]);
        Localisation.LoadLocalisationFromScenario(source);
        GenerateJournalNode.TriggerStructureData praise = new() { Template = "praise" };

        // The same template is used twice. The articles are numbered from 1, so each has keys of
        // its own and the second does not overwrite the first.
        _app.Enter(new GenerateJournalNode
        {
            Sections = [new() { SectionState = "topic", TriggersStructure = [praise, praise] }],
        });
        Assert.Equal("About Ann", Session.GetState("generatedSection_1_section"));
        Assert.Equal("Well done", Session.GetState("generatedJournal_1/header"));
        Assert.Equal("Ann has listened.", Session.GetState("generatedJournal_2/text"));
    }

    [Theory]
    [InlineData(true, "Accepted sharing ")]
    [InlineData(false, null)]
    public void OnlyAgreeingIsReported(bool answer, string? report)
    {
        var reporter = new TestReporter();
        // This handler takes the place of the registered one and has to be there before the node
        // is entered.
        ReportingManager.RegisterHandler(reporter);
        _app.Enter(new SetAgreementNode { AgreementKey = "sharing", State = answer });
        Assert.Equal(answer, UserProfileManager.Instance!.UserProfile.Agreements["sharing"]);
        Assert.Equal(answer ? "true" : "false", Session.GetState("sharing"));
        // With no report at all, SingleOrDefault gives null, which is what a refusal expects. More
        // than one report would make it throw.
        Assert.Equal(report, reporter.Told.SingleOrDefault());
    }

    [Fact]
    public void AGraphCanBeTriedWithValuesInPlaceOfACustomisation()
    {
        _app.Enter(new CustomisationStorageSetupNode
        {
            SerializedTemplateData = """{ "data": [{ "Key": "rounds", "Value": "4" }, { "Key": "topic", "Value": "the bus" }] }""",
        });
        // The JSON has both values as strings. The storage converts "4" to the type asked for, and
        // the same values can be read as parameters that begin with "customisation.".
        Assert.Equal(4, CustomisationsStorage.Current.GetCurrentCustomisationValue<int>("rounds"));
        Assert.Equal("the bus", Parameters.Get("customisation.topic"));
    }

    /// <summary>
    /// Odd and even keys have the tags of the same names, so a filter's result can be told from the
    /// numbers. Without a filter all four can be drawn.
    /// </summary>
    private static SelectorNode Selector(SelectorNode.SelectionTypes type, string filter = "") => new()
    {
        SelectionType = type,
        FilterBy = filter,
        Key = "drawn",
        FilterSet = new SelectionSet
        {
            Values =
            [
                new() { Key = "1", Tags = ["odd"] },
                new() { Key = "2", Tags = ["even"] },
                new() { Key = "3", Tags = ["odd"] },
                new() { Key = "4", Tags = ["even"] },
            ],
        },
    };

    /// <summary>
    /// Enters the same node several times and notes the state after each. The list is filled at
    /// once, so a test can change the tags between two calls without touching earlier draws.
    /// </summary>
    private List<string?> Draw(SelectorNode node, int times) =>
        [.. Enumerable.Range(0, times).Select(_ =>
        {
            _app.Enter(node);
            return Session.GetState("drawn");
        })];
}
