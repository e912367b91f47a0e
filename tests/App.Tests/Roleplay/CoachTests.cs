/*
 * Plays the talk with a coach that follows a difficult conversation, and the choice of the coach
 * before it. The first part hands in what the learner said, types an answer and compares the
 * coach's quotation and closing question with what that speech should lead to. The second part
 * plays the selection step, where Skip and the lack of language models lead to “restart” and
 * Continue leads to “exit”. The choice itself is read back from the settings and from the session.
 */
using Mirevo.Analysis.Reports;
using Mirevo.LanguageModel;
using Mirevo.LanguageModel.Coaching;

namespace Mirevo.App.Tests.Roleplay;

/// <summary>After a talk the learner thinks it over with somebody who knows how it went.</summary>
public sealed class CoachTests : IDisposable
{
    private const string CoachTalk = """{ "conversationMode": "AICoach", "aiCoachCategory": "SelfReflection" }""";

    private readonly TalkApp _talk = new("late-delivery");

    public void Dispose() => _talk.Dispose();

    /// <summary>
    /// The quotation is one sentence or pair of clauses from the speech, not the whole of it:
    /// “Banana?” is passed over for the sentence after it, and a bare “No.” gives nothing to quote.
    /// </summary>
    [Theory]
    [InlineData("I am sorry about that, but the lorry broke down. What do you need?", "I am sorry about that, but the lorry broke down.", "What was the “but” protecting?")]
    [InlineData("The lorry stands on the motorway since Tuesday.", "The lorry stands on the motorway since Tuesday.", "What don’t you know about Mei, even now?")]
    [InlineData("How is it going? We will find some way for you.", "We will find some way for you.", "What did Mei take home from that?")]
    [InlineData("How was it for you on Tuesday? I will call you on Thursday.", "How was it for you on Tuesday?", "How long would you have listened to yourself?")]
    [InlineData("Banana? I will call you on Thursday.", "I will call you on Thursday.", "What don’t you know about Mei, even now?")]
    [InlineData("I'm sorry, Mei. I have forty chairs in my showroom, and you can have them today. Who sits in the first row? I will call you tonight about the eighty others. Good luck, and see you at noon.", "I will call you tonight about the eighty others.", "When did it get easier?")]
    [InlineData("No.", null, "What don’t you know about Mei, even now?")]
    public void TheCoachTakesUpWhatWasSaid(string said, string? quote, string question)
    {
        _talk.Play(fields: CoachTalk, before: () => _talk.HandIn(said));
        _talk.Type("It was harder than I had thought.");
        _talk.WaitForTurn("Type");
        var lines = _talk.Said;
        Assert.All(lines, static line => Assert.StartsWith("Grace: ", line));
        // Without an expected quotation the search is for “…” in quotation marks, which must not
        // be found either, so an empty placeholder in a line would fail the test.
        Assert.Equal(quote is not null, lines.Exists(line => line.Contains($"“{quote ?? "…"}”")));
        Assert.Equal($"Grace: {question}", lines[^1]);

        _talk.Type("I would have liked to know what she needs.");
        _talk.Type("I will try that.");
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        Assert.Equal(LLMConversationMode.AICoach, RoleplayConversationTracker.Current.GetLatestConversation()!.ConversationMode);
    }

    [Fact]
    public void OnlyContinueKeepsTheChoice()
    {
        // Skip comes first, while the default is still in place: if it kept the choice, the coach
        // read back would be Arjun and not Grace.
        _talk.Play("AICoachSelectionNode", "{}");
        ChooseArjun();
        _talk.App.Press("Skip");
        _talk.App.RunUntil(() => TalkApp.Step == "restart");
        Assert.Equal("grace", AICoachSettingsHelper.GetSelectedCoach()!.ID);

        _talk.Play("AICoachSelectionNode", "{}");
        ChooseArjun();
        _talk.App.Press("Continue");
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        // Drops the volatile settings, so that what is read next can only come from a layer that
        // outlasts them.
        ConfigManager.Reset(Layer.Volatile);
        Assert.Equal(("arjun", "brisk"), (AICoachSettingsHelper.GetSelectedCoach()!.ID, AICoachSettingsHelper.GetSelectedStyle()!.ID));
        Assert.Equal("Arjun", ScenarioManager.Instance!.CurrentSession!.GetState("currentAiCoach"));
    }

    [Fact]
    public void WithoutLanguageModelsNobodyIsOfferedACoach()
    {
        // Switched off before Play, since the step decides at its start whether there is anything
        // to offer.
        Keys.AIEnabled.Set(false);
        _talk.Play("AICoachSelectionNode", "{}");
        _talk.App.RunUntil(() => TalkApp.Step == "restart");
        Assert.Null(_talk.App.Find("Change coach"));
    }

    /// <summary>
    /// Leaves the selection step with Arjun and the brisk style confirmed but neither Skip nor
    /// Continue pressed. The last wait makes sure that the view with these two is back before the
    /// caller presses one of them.
    /// </summary>
    private void ChooseArjun()
    {
        _talk.App.WaitFor("Change coach");
        _talk.App.Press("Change coach");
        _talk.App.WaitFor("Confirm");
        _talk.App.Press("Arjun");
        _talk.App.Press("Brisk");
        _talk.App.Press("Confirm");
        _talk.App.WaitFor("Skip");
    }
}
