/*
 * Plays talks in question-and-answer mode and checks what the audience asks about a speech, in
 * which order people ask, and how often help is fetched. Where there is a speech, it is handed in
 * before the talk starts, three answers are typed, and the lines that were said are read at the
 * exit. The order is checked on QuestionRound directly, without playing. xUnit creates the class
 * anew for each test case, so a case has a TalkApp of its own.
 */
using Mirevo.LocalServices;
using Mirevo.Roleplay;

namespace Mirevo.App.Tests.Roleplay;

/// <summary>After a speech, people ask about what was said.</summary>
public sealed class AudienceTests : IDisposable
{
    private const string Questions = """{ "conversationMode": "QnA" }""";

    private readonly TalkApp _talk = new();

    public void Dispose() => _talk.Dispose();

    [Theory]
    [InlineData("On Tuesday a woman put her kitchen table in the road. Nine chairs stood around the table that evening. We want one more summer without cars.", "kitchen table|Nine chairs|table|summer")]
    [InlineData("My neighbour is eighty and walks to the pharmacy. It takes him nineteen minutes and he rests on a bench. Let the cars back in before ten.", "neighbour|nineteen|bench|cars")]
    public void ThreeQuestionsTakeUpTheSpeech(string speech, string words)
    {
        _talk.Play(fields: Questions, before: () => _talk.HandIn(speech));
        for (int i = 0; i < 3; i++)
            _talk.Type("That is a good question, I think.");
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        Assert.Equal(3, _talk.Said.Distinct().Count());
        // One of the words is enough for a line, and case matters: “Nine chairs” would not be
        // found in “nine chairs”.
        Assert.All(_talk.Said, line => Assert.Contains(words.Split('|'), line.Contains));
    }

    /// <summary>
    /// The same word is judged by its context: in “nine chairs” it counts things and is asked about
    /// as a figure, in “By nine” it tells the time and is not.
    /// </summary>
    [Theory]
    [InlineData("We carried nine chairs into the road that evening, and nobody had planned it.", true)]
    [InlineData("By nine there were eleven of us in the road, and nobody had planned it.", false)]
    public void OnlyWhatWasCountedIsAFigure(string speech, bool isFigure)
    {
        _talk.Play(fields: Questions, before: () => _talk.HandIn(speech));
        for (int i = 0; i < 3; i++)
            _talk.Type("That is a good question, I think.");
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        Assert.Equal(isFigure, _talk.Said.Any(static line => line.Contains("a figure: nine")));
    }

    /// <summary>Also without anything to ask about, and when the questions cannot be read.</summary>
    [Theory]
    [InlineData("""{"chatId":"7","reply":{"data":[]}}""")]
    [InlineData("""{"chatId":"7","reply":{"data":[{"messageType":"chat","componentName":"QG","content":"nonsense"}]}}""")]
    public void WithoutQuestionsTheRoundEnds(string reply)
    {
        // Set before Play, so that the fault already meets the request that opens the talk.
        _talk.Backend.Faults.Add(new Fault { Path = "/llm/conversation", Reply = reply });
        _talk.Play(fields: Questions);
        _talk.App.RunUntil(() => TalkApp.Step == "exit");
        Assert.Empty(_talk.Said);
    }

    [Theory]
    [InlineData(3, 5)]
    [InlineData(1, 3)]
    [InlineData(0, 3)]
    [InlineData(5, 2)]
    public void EverybodyAsksBeforeAnybodyAsksAgain(int people, int questions)
    {
        string[] audience = [.. Enumerable.Range(0, people).Select(static number => $"{number}")];
        // Repeated, because a single order drawn by chance could keep the rules by luck.
        for (int i = 0; i < 50; i++)
        {
            var order = QuestionRound.PickOrder(audience, questions);
            Assert.Equal(people == 0 ? 0 : questions, order.Count);
            // Cuts the order into passes as long as the audience: 3 people and 5 questions give
            // passes of 3 and 2, and nobody may occur twice in one. Chunk throws on a size of
            // zero, hence at least 1 for an empty audience.
            Assert.All(order.Chunk(Math.Max(1, people)), static pass => Assert.Distinct(pass));
            // Also covers the border between two passes, where the last of one could be the first
            // of the next. Somebody who is alone has to follow themselves and is exempt.
            Assert.DoesNotContain(order.Zip(order.Skip(1)), pair => people > 1 && pair.First == pair.Second);
        }
    }

    [Fact]
    public void HelpIsAskedForOnceInAnExchange()
    {
        _talk.Play();
        var first = Help();
        Assert.Same(first, Help());
        _talk.Type("How was the morning?");
        _talk.WaitForTurn("Type");
        Assert.NotEqual(first.ExchangeId, Help().ExchangeId);
    }

    private HelpTips Help()
    {
        _talk.WaitForTurn("Help");
        _talk.App.Press("Help");
        // Errors end the wait too, so that a failure shows in the next assertion with its message.
        _talk.App.RunUntil(() => _talk.App.Errors.Count > 0 || _talk.App.Find("Back to the talk") is not null);
        Assert.Empty(_talk.App.Errors);
        var tips = RoleplayState.Current.Tips!;
        Assert.NotNull(_talk.App.Find(tips.Tips[0].Text));
        _talk.App.Run(1);
        Assert.True(UserInterface.Of(_talk.App.World).Selection.Submit()); // Enter leads back to the talk.
        _talk.App.RunUntil(() => _talk.App.Find("Back to the talk") is null);
        return tips;
    }
}
