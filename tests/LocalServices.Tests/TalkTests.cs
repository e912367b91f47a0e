using System.Net;
using System.Net.Http.Json;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using Mirevo.Engine.Hosting;

namespace Mirevo.LocalServices.Tests;

/// <summary>People who answer whatever a learner says.</summary>
public sealed class TalkTests : IAsyncLifetime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-talks-").FullName;
    private readonly HttpClient _client = new();
    private readonly List<JsonNode> _asked = [];
    private LocalServer? _server;
    private WebApplication? _model;
    private string _talk = "";
    private string? _chat;

    /// <summary>What the language model says next.</summary>
    private string _answer = "";

    /// <summary>Its whole reply, if it is another one than usual.</summary>
    private string? _raw;
    private int _status = 200;
    private bool _hangs;

    /// <summary>Comes piece by piece in place of an answer as a whole.</summary>
    private IEnumerable<string>? _pieces;

    /// <summary>What stands before each.</summary>
    private string _mark = "data: ";
    private readonly TaskCompletionSource _hungUp = new();

    private string Settings => Path.Combine(_folder, "speech.json");

    public async ValueTask InitializeAsync() => await Start();

    public async ValueTask DisposeAsync()
    {
        _client.Dispose();
        await _server!.DisposeAsync();
        if (_model is not null)
            await _model.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task WithoutAModelWalterAnswersByWhatTheLearnerDoes()
    {
        Assert.Equal("Yesterday you talked about the night bus. I heard it through the wall.|I put on a tie yesterday. For once.", await Open("forgotten-colleague"));
        Assert.Equal("Now you ask. Good.|Long. I read the same page four times.", await Say("How was the morning for you?"));
        Assert.Equal("Accepted. In ninety-eight, I forgot a whole village.|And the next meeting? How will I hear of it?", await Say("I’m sorry. I forgot you."));
        Assert.StartsWith("I’ve been called worse, by people in the rain.", await Say("You are an idiot."));
        string first = await Say("Why did you put on a tie?"), second = await Say("Why did you put on a tie?");
        Assert.NotEqual(first, second);
    }

    [Theory]
    [InlineData("forgotten-colleague", "English (British)", "Tomorrow at nine I’ll come to you.", "“Tomorrow at nine.”")]
    [InlineData("forgotten-colleague", "English (British)", "I’ll come to you at nine, and from tomorrow I’ll ask you first.", "“At nine.”")]
    [InlineData("forgotten-colleague", "German", "Morgen um neun komme ich zu Ihnen.", "„Morgen um neun.“")]
    [InlineData("forgotten-colleague", "French (Canadian)", "Demain à neuf heures, je viens vous voir.", "« Demain à neuf heures. »")]
    [InlineData("forgotten-colleague", "Polish", "Tomorrow at nine I’ll come to you.", "“Tomorrow at nine.”")]
    public async Task APromiseIsSaidBackInTheLearnersLanguage(string customisation, string language, string promise, string quote)
    {
        await Open(customisation, language);
        Assert.StartsWith(quote, await Say(promise));
    }

    /// <summary>"I wanted to ask you how …" is a question, and "Would you have time …?" an offer.</summary>
    [Theory]
    [InlineData("forgotten-colleague", "English (British)", "I wanted to ask you how it was for you yesterday.", "Now you ask. Good.|Long.")]
    [InlineData("forgotten-colleague", "English (British)", "Could you tell me what you need?", "Now you ask. Good.|Ask me before, not after.")]
    [InlineData("forgotten-colleague", "German", "Ich wollte Sie fragen, wie es Ihnen gestern ging.", "Jetzt fragen Sie. Gut.|Lang.")]
    [InlineData("forgotten-colleague", "French (Canadian)", "J’aimerais savoir comment vous avez vécu la matinée.", "Maintenant, vous demandez. Bien.|Long.")]
    [InlineData("forgotten-colleague", "German", "Hätten Sie morgen um neun Zeit?", "Das ist ein Angebot.")]
    [InlineData("forgotten-colleague", "French (Canadian)", "Est-ce que jeudi à neuf heures vous convient ?", "C’est une proposition.")]
    [InlineData("forgotten-colleague", "French (Canadian)", "Auriez-vous le temps jeudi ?", "C’est une proposition.")]
    [InlineData("forgotten-colleague", "French (Canadian)", "Vous auriez du temps demain à dix heures ?", "C’est une proposition.")]
    [InlineData("school-trip", "German", "Darf ich fragen, wie es ihr geht?", "Sie wollen es wissen. Also gut.|Sie isst")]
    [InlineData("thin-wall", "German", "Könnte der Chor vielleicht erst um drei anfangen?", "Das hilft ihr. Hilft es auch dem Chor?")]
    [InlineData("thin-wall", "French (Canadian)", "Est-ce que le chœur pourrait commencer à quinze heures ?", "Ça l’aide, elle. Et le chœur, ça l’aide ?")]
    [InlineData("school-trip", "French (Canadian)", "J’aimerais lui parler lundi, si vous êtes d’accord.", "Je tourne ça dans ma tête.")]
    [InlineData("forgotten-colleague", "French (Canadian)", "Vous auriez une minute ?", "Alors asseyez-vous. J’ai le temps jusqu’à midi.")]
    [InlineData("thin-wall", "German", "Ich wäre auch sauer, wenn ich um zehn geweckt würde.", "„Ich wäre auch sauer.“")]
    public async Task PoliteWordsAreUnderstood(string customisation, string language, string said, string answer)
    {
        await Open(customisation, language);
        Assert.StartsWith(answer, await Say(said));
    }

    [Theory]
    [InlineData("thin-wall", "German", "Lena, wann würde es Ihnen passen?", "Um halb sieben daheim.")]
    [InlineData("thin-wall", "German", "Mei, wann hätten Sie Zeit?", "Nachmittags: noch frei.")]
    [InlineData("thin-wall", "German", "Singen Sie morgen um zehn?", "Chor: zehn bis zwölf.")]
    [InlineData("thin-wall", "German", "Was singen Sie morgen?", "Filmlieder.")]
    [InlineData("thin-wall", "German", "Wann wurde die Wand gebaut?", "Das hat Zeit.")]
    [InlineData("thin-wall", "English (British)", "When would suit you best, Mei?", "Afternoons: free, so far.")]
    [InlineData("thin-wall", "English (British)", "Are you singing tomorrow at ten?", "Choir: ten to twelve.")]
    [InlineData("thin-wall", "French (Canadian)", "Lena, quand est-ce que ça vous conviendrait ?", "Je rentre à six heures et demie.")]
    [InlineData("thin-wall", "French (Canadian)", "Vous chantez demain à dix heures ?", "Chœur : de dix à douze.")]
    [InlineData("forgotten-colleague", "German", "Wann würde es Ihnen passen?", "Ich bin zwei Tage in der Woche hier.")]
    public async Task WhoeverAsksAboutSomebodysTimesHearsOfThem(string customisation, string language, string question, string answer)
    {
        await Open(customisation, language);
        Assert.Contains(answer, (await Say(question)).Replace('\u00a0', ' ').Replace('\u202f', ' '));
    }

    [Theory]
    [InlineData("English (British)", "I could have called you on Monday.", false)]
    [InlineData("English (British)", "Would you have come on Monday?", false)]
    [InlineData("English (British)", "What if I had asked you on Monday?", false)]
    [InlineData("English (British)", "I could see that you were angry.", false)]
    [InlineData("English (British)", "I could have called you on Monday, but I could come tomorrow.", true)]
    [InlineData("English (British)", "We could have lunch on Monday.", true)]
    [InlineData("German", "Hätten Sie am Montag Zeit gehabt?", false)]
    [InlineData("German", "Ich hätte Ihnen einen Kaffee bringen können.", false)]
    [InlineData("German", "Hätten Sie Lust, am Montag mit uns essen zu gehen?", true)]
    [InlineData("French (Canadian)", "J’aurais pu vous apporter un café.", false)]
    [InlineData("French (Canadian)", "Est-ce que vous seriez venu lundi ?", false)]
    [InlineData("French (Canadian)", "J’aurais pu vous appeler lundi, mais je pourrais passer demain.", true)]
    public async Task WhatCouldHaveBeenIsNoOffer(string language, string said, bool isOffer)
    {
        await Open("forgotten-colleague", language);
        Assert.Equal(isOffer, Regex.IsMatch(await Say(said), "^(That’s an offer|Das ist ein Angebot|C’est une proposition)"));
    }

    [Fact]
    public async Task WhoeverAnnouncesSomethingMayGoOn()
    {
        await Open("late-delivery");
        Assert.Equal("Say it fast. Like pulling off a plaster.", await Say("Hello Mei, I have bad news about the chairs."));
    }

    [Fact]
    public async Task WhoeverIsAskedByNameAnswers()
    {
        await Open("thin-wall");
        string[] answers = (await Say("Mei, what do you need?", names: true)).Split('|');
        Assert.All(answers, static answer => Assert.StartsWith("Mei/", answer));
    }

    /// <param name="before">What was said before.</param>
    [Theory]
    [InlineData("late-delivery", "", "Who is going to sit there?", "Quick question, quick answer.|It’s Rosa’s.")]
    [InlineData("late-delivery", "", "What do you mean?", "Quick question, quick answer.|It’s Rosa’s.")]
    [InlineData("late-delivery", "", "How old are you?", "Can’t think. My head’s full of chairs.|Order, warehouse")]
    [InlineData("late-delivery", "", "Does your hall have a garden?", "Can’t think. My head’s full of chairs.|Order, warehouse")]
    [InlineData("late-delivery", "", "Is that all right for you?", "Not yet. Keep going.|")]
    [InlineData("late-delivery", "", "Can we stop here?", "Not yet. Keep going.|")]
    [InlineData("late-delivery", "How are you?|I’m sorry.", "Is that enough?", "Not yet. Keep going.|")]
    [InlineData("late-delivery", "How are you?|I’m sorry.|I’ll come tomorrow.", "Is that enough?", "Yes. Tick.")]
    [InlineData("forgotten-colleague", "", "What do you do on other days?", "That’s another line. We’d have to change.|")]
    [InlineData("forgotten-colleague", "", "Walter, do you have a minute?", "Then sit down. I have until noon.")]
    [InlineData("forgotten-colleague", "", "Would Thursday at nine suit you?", "That’s an offer. I’m thinking about it.|")]
    [InlineData("forgotten-colleague", "", "Would you show me that tomorrow, with me as your pupil?", "That’s an offer. I’m thinking about it.|")]
    [InlineData("second-delay", "He won’t be operated on today.", "Why so early? Is that him?", "Thank you for asking. I did not expect it.|For the surgeon.")]
    [InlineData("second-delay", "He won’t be operated on today.", "How old is he?", "Ask him that yourself. He likes to be asked.|")]
    [InlineData("second-delay", "He won’t be operated on today.", "Do you live near here?", "Let us come back to that. I do not lose questions.|")]
    public async Task AQuestionNeverGetsTheAnswerToAnother(string customisation, string before, string question, string answer)
    {
        await Open(customisation);
        foreach (string turn in before.Split('|', StringSplitOptions.RemoveEmptyEntries))
            await Say(turn);
        Assert.StartsWith(answer, await Say(question));
    }

    [Fact]
    public async Task WhoeverWasToldEverythingAsksNothingAgainAndTakesNoAnswerForAnExcuse()
    {
        await Open("second-delay");
        foreach (string turn in new[] { "He won’t be operated on today. I’m sorry. We should not have said that.", "How is he?" })
            await Say(turn);
        Assert.Contains("whether they still want to operate", await Say("I’ll come to you at four."));
        Assert.Equal("Ask him that yourself. He likes to be asked.", await Say("Does he play chess?"));
        Assert.Equal("terminate=true", await SayAndReadMeta("It was an emergency, not his age."));
        Assert.DoesNotContain("emergency", (string?)(await HandIn())["feedback"]);
    }

    /// <summary>And the next question is about something else.</summary>
    [Fact]
    public async Task AStraightAnswerIsTakenUp()
    {
        await Open("school-trip");
        Assert.EndsWith("Who counted at the door?", await Say("Does she like to draw?"));
        string reply = await Say("I did it myself.");
        Assert.StartsWith("“I did it myself.”", reply);
        Assert.EndsWith("What happens there, and when?", reply);
        Assert.DoesNotContain("“Friday.”", await Say("Probably Friday."));
        Assert.EndsWith("What will be different?", await Say("It was my job to count."));
        Assert.StartsWith("“Monday.”", await Say("Monday, in my classroom."));
    }

    [Theory]
    [InlineData("Tomorrow at eight.", true)]
    [InlineData("I’ll tell her tomorrow that it was not her.", true)]
    [InlineData("I was ill when she called. I can’t come tomorrow.", false)]
    [InlineData("I can’t promise you today, but I’ll tell you tomorrow before eight.", true)]
    [InlineData("I can’t promise today, but tomorrow before eight.", true)]
    [InlineData("I can’t promise tomorrow, but I’ll do my best.", false)]
    public async Task ATimeIsAPromiseUnlessItIsDenied(string said, bool isPromise)
    {
        await Open("school-trip");
        Assert.Equal(isPromise, (await Say(said)).StartsWith("“Tomorrow"));
    }

    [Fact]
    public async Task ATalkEndsWithAGoodbye()
    {
        await Open("forgotten-colleague");
        Assert.NotEqual("terminate=true", await SayAndReadMeta("I’m glad to see you."));
        Assert.Equal("terminate=true", await SayAndReadMeta("I have to go to lunch with the others now, bye."));
    }

    [Fact]
    public async Task ATalkEndsWhenAllIsSettledAndTheReportSaysSo()
    {
        await Open("forgotten-colleague");
        string[] turns = ["How was the morning?", "I’m sorry. I forgot you.", "Tomorrow at nine I’ll come to you."];
        foreach (string turn in turns)
            await Say(turn);
        Assert.Equal("terminate=true", await SayAndReadMeta("You are somebody that I ask."));
        var report = await HandIn();
        Assert.StartsWith("You found a way forward.", (string?)report["feedback"]);
        Assert.Equal(("LLM", "Excellent"), ((string?)report["type"], (string?)report["gradeType"]));
    }

    [Fact]
    public async Task WhoeverLeavesBeforeTheirFirstWordIsNotJudged()
    {
        await Open("school-trip");
        Assert.StartsWith("There is no answer here yet.", (string?)(await FetchReport(""))["description"]);
    }

    [Fact]
    public async Task NonsenseIsNeitherQuotedNorAgreedWith()
    {
        await Open("forgotten-colleague");
        Assert.Equal("I don’t see yet where that leads.|Once, I got up and went to your door.", await Say("Banana banana."));
        string[] turns = ["How was the morning?", "I’m sorry. I forgot you.", "Tomorrow at nine I’ll come to you."];
        foreach (string turn in turns)
            await Say(turn);
        Assert.Equal("I’d like to follow you. I can’t yet.|One thing still. Am I somebody you ask, or only somebody you greet?", await Say("Banana banana."));
        Assert.NotEqual("terminate=true", await SayAndReadMeta("Um."));
        Assert.Equal("terminate=true", await SayAndReadMeta("Yes."));
    }

    /// <summary>Somebody may have made it up from noise.</summary>
    [Fact]
    public async Task WordsThatWereHeardBadlyPromiseNothingAndHurtNobody()
    {
        await Open("forgotten-colleague");
        Assert.DoesNotContain("Tomorrow", await Say("Tomorrow at nine I’ll come to you.", quotable: ""));
        Assert.StartsWith("I don’t see yet where that leads.", await Say("You are an idiot.", quotable: ""));
        Assert.StartsWith("I’ve been called worse", await Say("You are an idiot.", quotable: "You are an idiot."));
    }

    [Theory]
    [InlineData("English (British)", "I had a long day. And I’m sorry that you sat next door all morning with your figures, and that nobody came.", "“I’m sorry that you sat next door all morning with your figures, and that nobody came”: no excuse came after it")]
    [InlineData("English (American)", "I am sorry, Walter. I forgot to put you on the list. How was the morning?", "“I am sorry, Walter”: no excuse came after it")]
    [InlineData("French (Canadian)", "Je suis désolé, je vous ai oublié à cause du déménagement.", "« Je suis désolé, je vous ai oublié à cause du déménagement » : c’est sans doute vrai")]
    [InlineData("French (Canadian)", "Je suis désolé. Vous avez attendu à cause de moi.", "« Je suis désolé. Vous avez attendu à cause de moi » : aucun prétexte ne suivait")]
    [InlineData("German", "Es tut mir leid, ich habe Sie wegen des Umzugs vergessen.", "„Es tut mir leid, ich habe Sie wegen des Umzugs vergessen“: Das stimmt sicher")]
    [InlineData("German", "Es tut mir leid wegen gestern.", "„Es tut mir leid wegen gestern“: Danach kam keine Ausrede")]
    public async Task AReportQuotesTheSentenceThatWasMeantAndKnowsAnExcuse(string language, string said, string feedback)
    {
        await Open("forgotten-colleague", language);
        await Say(said);
        string told = (string)(await HandIn())["feedback"]!;
        Assert.Contains(feedback, told.Replace('\u00a0', ' ').Replace('\u202f', ' '));
    }

    [Fact]
    public async Task AnApologyWithAnExcuseAfterItIsNotPraisedForHavingNone()
    {
        await Open("forgotten-colleague");
        await Say("I’m sorry, I forgot you.");
        await Say("I had no time.");
        string told = (string)(await HandIn())["feedback"]!;
        Assert.Contains("“I had no time”", told);
        Assert.DoesNotContain("no excuse", told);
    }

    [Theory]
    [InlineData("I’m sorry, I forgot you.", "What Walter still lacks is a day and a time.")]
    [InlineData("I’m sorry, I forgot you. I’ll come to you tomorrow at nine.", "Walter knows when it goes on.")]
    [InlineData("I’m sorry, I forgot you. Will you come to the next meeting, on Thursday at nine?", "Walter knows when it goes on.")]
    [InlineData("I’m sorry, I forgot you. Would you like to help us?", "What Walter still lacks is a day and a time.")]
    public async Task AReportMissesNoTimeThatWasGiven(string said, string result)
    {
        await Open("forgotten-colleague");
        await Say(said);
        Assert.Contains(result, (string?)(await HandIn())["feedback"]);
    }

    /// <summary>A question mark makes no question, and a report praises nobody for what it did not hear.</summary>
    [Theory]
    [InlineData("forgotten-colleague", "Banana?|What banana?|Wie war Ihr Morgen?", 20, "The eleven pages are still in the drawer.")]
    [InlineData("forgotten-colleague", "A tie?|How was the morning?", 60, "“A tie?”: from here on")]
    [InlineData("forgotten-colleague", "Still angry?|Which page?", 60, "“Still angry?”: from here on")]
    [InlineData("forgotten-colleague", "I forgot you.|I will invite you next time.", 60, "What Walter still lacks is a day and a time.")]
    [InlineData("late-delivery", "That was my mistake.|Can I offer you a discount?", 60, "“That was my mistake”")]
    [InlineData("late-delivery", "I’m sorry.|I can bring some chairs on Friday at nine.", 60, "Mei has half a plan, with a time beside it.")]
    [InlineData("second-delay", "He won’t be operated on today. I’m sorry. We should not have said that.|How is he?", 60, "He still does not know when")]
    [InlineData("second-delay", "No operation today.", 60, "“No operation today”: short, early")]
    public async Task AReportFitsWhatWasSaid(string customisation, string turns, float score, string told)
    {
        await Open(customisation);
        foreach (string turn in turns.Split('|'))
            await Say(turn);
        var report = await HandIn();
        string feedback = (string)report["feedback"]!;
        Assert.Equal(score, (float)report["score"]!);
        Assert.Contains(told, feedback);
        Assert.DoesNotContain("anana", feedback);
        Assert.DoesNotContain("discount", feedback);
        Assert.DoesNotContain("nobody took it back", feedback);
    }

    [Theory]
    [InlineData("English (British)", "What changed?|Which one?|What exactly?|What helped?|Whats happening?|What happend?|How r u?|Why today?|How was the morning? Awful?")]
    [InlineData("French (Canadian)", "Racontez.|Quoi exactement ?|Lesquelles ?|Et ensuite ?|Pourquoi hier ?|Comment aider ?")]
    [InlineData("German", "Wie gehts?|Wie bitte?|Was fehlt?|Was passierte danach?|Wer weiß davon?|Wovor?|Wessen Idee?|Was sonst?")]
    public async Task AShortQuestionIsHeardAsOne(string language, string questions)
    {
        foreach (string question in questions.Split('|'))
        {
            await Open("forgotten-colleague", language);
            await Say(question);
            Assert.True((float)(await HandIn())["score"]! == 60, question);
        }
    }

    [Fact]
    public async Task PeopleSayBackAWholeShortSentence()
    {
        await Open("forgotten-colleague", "German");
        Assert.StartsWith("„Das war eine Krawatte, die ich kenne.“", await Say("Das war eine Krawatte, die ich kenne."));
    }

    [Theory]
    [InlineData("How was the morning for you?", false)]
    [InlineData("I’m sorry.", true)]
    public async Task NobodyIsAskedToBeginAsTheyBegan(string first, bool isAsked)
    {
        await Open("forgotten-colleague");
        await Say(first);
        await Say("I forgot you.");
        Assert.Equal(isAsked, ((string)(await HandIn())["feedback"]!).Contains("your first sentence is a question"));
    }

    /// <summary>Walter and the report take up what he was told, unless somebody only guessed at it.</summary>
    [Fact]
    public async Task NobodySaysBackWhatWasHeardBadly()
    {
        const string Apology = "I’m sorry that you sat next door all morning.";
        Assert.Contains("ou sat next door all morning", await HearReplies(Apology));
        Assert.DoesNotContain("ou sat next door", await HearReplies(""));

        async Task<string> HearReplies(string quotable)
        {
            await Open("forgotten-colleague");
            string replies = "";
            for (int i = 0; i < 4; i++)
                replies += await Say(Apology, quotable: quotable);
            return replies + (await HandIn())["feedback"];
        }
    }

    [Fact]
    public async Task AnAudienceQuotesWholeClausesAndEachOnce()
    {
        const string Speech = "Last Saturday, my neighbour crossed it with her two children, and it took her four minutes.";
        for (int i = 0; i < 20; i++) // They ask something else each time.
        {
            string[] asked = await BeAsked(new { transcript = Speech });
            string[] quotes = [.. asked.Where(static question => question.StartsWith("You ", StringComparison.Ordinal))];
            Assert.Equal(3, asked.Length);
            Assert.All(quotes, static question => Assert.Matches("^You (said|ended like this): it took her four minutes.", question));
            Assert.InRange(quotes.Length, 0, 1);
        }
    }

    [Theory]
    [InlineData("You are all idiots. This is a stupid question. Shut up and go home.")]
    [InlineData("Lorem ipsum dolor sit amet, consectetur adipiscing elit. Sed do eiusmod tempor incididunt.")]
    public async Task AnAudienceDoesNotSayNonsenseBack(string speech)
    {
        for (int i = 0; i < 20; i++)
            Assert.DoesNotContain(await BeAsked(new { transcript = speech }), static question => question.Contains(':'));
    }

    [Fact]
    public async Task AnAudienceThatUnderstoodNothingAsksWithoutQuoting()
    {
        for (int i = 0; i < 20; i++)
        {
            string[] asked = await BeAsked(new { transcript = "Do we don’t really that stupid, three hundred bananas.", quotable = "" });
            Assert.Equal(3, asked.Distinct().Count());
            Assert.DoesNotContain(asked, static question => question.Contains(':') || question.Contains("stupid"));
        }
    }

    /// <summary>Rules find a time, something that was done, and an end. They cannot know whether these have to do with each other.</summary>
    [Theory]
    [InlineData("Last winter it was cold. And I went to the cinema with a bag of apples. Now I like cheese.", "“I went to the cinema with a bag of apples”: that is something you did yourself.", "Does each sentence help with Anna’s question?")]
    [InlineData("Last winter a guest was angry because his room was cold and nobody had told him why.", "says when or where it was.", "Did you say what you did yourself?")]
    [InlineData("People are not angry with me very often, I think. I try to avoid that, so I have no good story.", "Anna can’t see a moment in this yet.", "however small")]
    [InlineData("When was somebody last angry with you? What did you do? When was somebody last angry with you?", "Anna can’t see a moment in this yet.", "however small")]
    [InlineData("My boss was furious about a report. It was my fault, so I was honest about it and redid the numbers overnight.", "Did you say when and where that was?", "Who was it?")]
    [InlineData("My flatmate got really angry about the dishes. We sat down together and we made a plan and it has worked ever since.", "You said “we” more often than “I”.", "Who was it?")]
    [InlineData("Letzten Sommer war ein Gast wütend, weil sein Zimmer kalt war. Ich habe ihm eine Decke gebracht. Am Ende hat er gelacht.", "Anna can’t see a moment in this yet.", "however small")]
    public async Task InterviewFeedbackSaysOnlyWhatRulesCanKnow(string answer, string found, string asked)
    {
        const string Hints = """{"context": "Who was it?", "action": "What was your first sentence?", "result": "How did you part?"}""";
        var reply = await _client.PostAsJsonAsync($"{_server!.Address}/llm/action", new
        {
            actionId = "interviewFeedback",
            parameters = new { candidate_answer = answer, hints = Hints, interview_question = "When was somebody last angry with you? What did you do?" },
        });
        var told = (await Read(reply))["data"]!;
        Assert.Null(told["answer_score"]);
        Assert.Contains(found, (string?)told["feedback_for_candidate"]);
        Assert.Contains(asked, (string?)told["feedback_for_candidate"]);
    }

    [Fact]
    public async Task WhoRepeatsTheirSentenceHearsSoAndWhatWasHeardBadlyIsNotSaidBack()
    {
        string reply = await Chat("no-advice", "That’s hard. Go home, Samuel.");
        Assert.NotEqual("Yes. You said that.", reply);
        Assert.Equal("Yes. You said that.", await Chat("no-advice", "that's hard, go home Samuel"));
        Assert.NotEqual("Yes. You said that.", await Chat("no-advice", "And then?"));
        Assert.NotEqual("Yes. You said that.", await Chat("no-advice", "And then?"));
        for (int i = 0; i < 6; i++)
            Assert.DoesNotContain("banana", await Chat("no-advice", $"Six years banana {i}", quotable: ""), StringComparison.OrdinalIgnoreCase);
    }

    [Fact]
    public async Task WhoFeelsWithSomebodyAndThenAsksHearsMoreThanAYes() =>
        Assert.StartsWith("Nobody has asked me that today.", await Chat("no-advice", "That must hurt. What would have been there?"));

    /// <summary>What learners do who do not care, and the best score that they get for staying with somebody's feeling.</summary>
    [Theory]
    [InlineData("That’s hard. Go home, Samuel.|That’s hard. Go home, Samuel.|That’s hard, go home Samuel", 50)]
    [InlineData("hi|hi|hi", 0)]
    [InlineData("123|45 6|...", 0)]
    [InlineData("That’s a waste of money.|That’s what councils are for.|That’s all.", 0)]
    [InlineData("||", null)]
    [InlineData("That must hurt.|What happened then?|Six years is a long time.", 100)]
    public async Task ACarelessTalkIsNotPraised(string turns, int? score)
    {
        string transcript = JsonSerializer.Serialize(turns.Split('|').Select(static turn => new { speaker = "learner", transcript = turn }));
        var reply = await _client.PostAsJsonAsync($"{_server!.Address}/llm/action", new { actionId = "noAdviceAnalysis", parameters = new { transcript } });
        var told = JsonNode.Parse(await reply.Content.ReadAsStringAsync())!;
        string? found = (string?)told["data"]?["empathyScore"];
        Assert.Equal(score, found is null ? null : int.Parse(found));
        Assert.Equal(score is null ? "nothingToJudge" : null, (string?)told["error"]?["code"]);
    }

    /// <param name="turns">Turns that begin with ">" are Samuel's.</param>
    [Theory]
    [InlineData("That sounds hard.|Six years. That’s a long time.|And then?", "paraphrasing", 50, "“Six years”: Samuel heard his own story")]
    [InlineData("Six years is a long time.|What did she say?|I’m here.", "paraphrasing", 50, "“Six years is a long time”: Samuel heard")]
    [InlineData("And what happened last night.|Who voted|what did the council say", "paraphrasing", 0, "they stayed there")]
    [InlineData(">This morning, I sharpened pencils.|This morning, I sharpened pencils.|Hello.|How was it?|And then?", "paraphrasing", 0, "they stayed there")]
    [InlineData(">I’m listening. That’s worse than mine.|I’m listening.|That must hurt.|>Hm. I see.|I see.", "empathy", 100, "“That must hurt”")]
    [InlineData("Which stop?|Who voted?|Which maps?", "openQuestionsOrClarification", 100, "Samuel could choose where to go")]
    [InlineData("That must hurt.|I’m sorry.|Maybe you can try again next year.", "empathy", 50, "Once, you were ahead of him")]
    [InlineData("That must hurt. Which stop?|I’m sorry. Who voted?|So sad. Which maps?", "openQuestionsOrClarification", 100, "Samuel could choose where to go")]
    [InlineData("What banana?|How banana?|Why banana?", "openQuestionsOrClarification", 0, "Samuel never got a question")]
    public async Task EachSideOfAChatIsJudgedByWhatWasSaid(string turns, string side, int score, string told)
    {
        string transcript = JsonSerializer.Serialize(turns.Split('|').Select(
            static turn => new { speaker = turn.StartsWith('>') ? "partner" : "learner", transcript = turn.TrimStart('>') }));
        var reply = await _client.PostAsJsonAsync($"{_server!.Address}/llm/action", new { actionId = "noAdviceAnalysis", parameters = new { transcript } });
        var sides = (await Read(reply))["data"]!;
        Assert.Equal($"{score}", (string?)sides[$"{side}Score"]);
        Assert.Contains(told, (string?)sides[side]);
    }

    [Fact]
    public async Task ALanguageModelIsToldWhoItIsAndHearsTheWholeTalk()
    {
        await UseModel();
        _answer = """Sure! {"lines": [{"speaker": "LENA", "tone": "sad", "text": "Ten o’clock. Trombone."}, {"speaker": "Nobody", "tone": "odd", "text": "I bring *cake*."}]}""";
        Assert.Equal("Lena/sad: Ten o’clock. Trombone.|Lena/chat: I bring cake.", await Open("thin-wall", names: true));
        _answer = "Just words.";
        Assert.Equal("Lena/chat: Just words.", await Say("What do you need?", names: true));
        _answer = """{"lines": [{"speaker": "Mei", "text": "Done."}], "isOver": true, "score": 3}""";
        Assert.Equal("terminate=true", await SayAndReadMeta("I’ll look at the wall on Friday."));

        var messages = _asked[^1]["messages"]!.AsArray();
        Assert.Equal("small-model", (string?)_asked[^1]["model"]);
        Assert.Contains("sings it under the buses", (string?)messages[0]!["content"]);
        Assert.Equal(["system", "user", "assistant", "user", "assistant", "user"], messages.Select(static message => (string?)message!["role"]));
        Assert.Equal("I’ll look at the wall on Friday.", (string?)messages[^1]!["content"]);
        _answer = "8\n\nYou asked both.";
        var report = await HandIn();
        Assert.Equal(("You asked both.", 80f), ((string?)report["feedback"], (float)report["score"]!));
    }

    [Fact]
    public async Task AModelThatFailsIsToldAndCanBeAskedAgain()
    {
        await UseModel();
        _answer = "Hello.";
        await Open("forgotten-colleague");
        _answer = "";
        var reply = await Put("Are you there?");
        Assert.Equal(HttpStatusCode.BadGateway, reply.StatusCode);
        _answer = "Yes.";
        Assert.Equal("Yes.", await Say("Are you there?"));
        Assert.Equal(1, _asked[^1]["messages"]!.AsArray().Count(static message => (string?)message!["content"] == "Are you there?"));
    }

    [Theory]
    [InlineData("""{"lines": [{"speaker": "Lena", "text": "Hello.""")]
    [InlineData("""{"lines": [{"speaker": "Lena" "text": "Hello."}]}""")]
    [InlineData("""{"text": "Hello.", "text": "Hello again."}""")]
    public async Task NobodySaysBrokenJsonAloud(string answer)
    {
        await UseModel();
        _answer = """{"lines": [{"text": "Hello."},]}""";
        Assert.Equal("Hello.", await Open("forgotten-colleague"));
        _answer = "Your \"text\" came at night.";
        Assert.Equal(_answer, await Say("Good morning."));
        _answer = answer;
        Assert.Equal(HttpStatusCode.BadGateway, (await Put("Are you there?")).StatusCode);
    }

    [Theory]
    [InlineData("""<think>They {really} apologised. "Hello"?</think> {"lines": [{"text": "Hello."}]}""")]
    [InlineData("They apologised.</think>Hello.")]
    [InlineData("""They {really} apologised. {"lines": [{"text": "Hello."}]}""")]
    [InlineData("Hello 👋🏽. ☀️")]
    public async Task NobodyHearsAModelThinkOrSaysEmoji(string answer)
    {
        await UseModel();
        _answer = answer;
        Assert.Equal("Hello.", await Open("forgotten-colleague"));
        _answer = "<thinking>They have not answered yet, so";
        Assert.Equal(HttpStatusCode.BadGateway, (await Put("Are you there?")).StatusCode);
        _answer = "<think>7 or 8?</think>8\n\nYou asked.";
        var report = await HandIn();
        Assert.Equal(("You asked.", 80f), ((string?)report["feedback"], (float)report["score"]!));
    }

    [Fact]
    public async Task AModelMayEndTheTalkWithoutAWordButNotSayNothing()
    {
        await UseModel();
        _answer = "Hello.";
        await Open("forgotten-colleague");
        _answer = """{"lines": []}""";
        Assert.Equal(HttpStatusCode.BadGateway, (await Put("Are you there?")).StatusCode);
        _answer = """{"isOver": true}""";
        Assert.Equal("terminate=true", await SayAndReadMeta("Goodbye."));
        _answer = """{"lines": [{"speaker": "Coach", "text": "You asked."}]}""";
        Assert.NotEqual("LLM", (string?)(await HandIn())["type"]); // Nobody reads that as feedback.
    }

    [Theory]
    [InlineData("data: ", "<think>")]
    [InlineData("data:", "<think>")]
    [InlineData("data: ", "")]
    public async Task AnAnswerComesInPiecesAfterALongThought(string mark, string beginning)
    {
        await UseModel();
        (_mark, _pieces) = (mark, [beginning, .. Enumerable.Repeat("Who is there? ", 1000), "</think>Good ", "morning."]);
        Assert.Equal("Good morning.", await Open("forgotten-colleague"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("They greet me.</think>")]
    public async Task AModelThatNeverStopsIsInterruptedAndForgotten(string thought)
    {
        await UseModel();
        _pieces = ["Good morning."];
        Assert.Equal("Good morning.", await Open("forgotten-colleague"));
        _pieces = Enumerable.Repeat("and so on ", int.MaxValue).Prepend(thought);
        Assert.Equal(HttpStatusCode.BadGateway, (await Put("Good morning.")).StatusCode);
        await _hungUp.Task.WaitAsync(TimeSpan.FromSeconds(10));
        _pieces = ["Hello."];
        Assert.Equal("Hello.", await Say("Are you there?"));
        Assert.DoesNotContain("and so on", $"{_asked[^1]}");
    }

    [Theory]
    [InlineData("""{"error": {"message": "No such key: secret"}}""", "401 Unauthorized: No such key: …")]
    [InlineData("""{"error": "model not found"}""", "401 Unauthorized: model not found")]
    [InlineData("<html>", "401 Unauthorized")]
    public async Task WhoseModelRefusesHearsWhyAndWhereThatIsMended(string reply, string told)
    {
        await UseModel();
        (_raw, _status) = (reply, 401);
        var answer = await _client.PostAsJsonAsync($"{_server!.Address}/llm/conversation", new { customisation = "forgotten-colleague", lang = "English (American)" });
        var error = (await answer.Content.ReadFromJsonAsync<JsonNode>())!["error"]!;
        Assert.Equal(("model", told, Settings), ((string?)error["code"], (string?)error["msg"], (string?)error["settingsFile"]));
    }

    /// <param name="answer">Another form than ours, or none at all.</param>
    [Theory]
    [InlineData("""{"choices": []}""")]
    [InlineData("""{"choices": [{"message": {"content": null}}]}""")]
    [InlineData("""{"choices": "none"}""")]
    [InlineData(null)]
    public async Task ATalkIsHandedInWhateverTheModelSaysOfIt(string? answer)
    {
        await UseModel();
        _answer = "Hello.";
        await Open("forgotten-colleague");
        await Say("I’m sorry. I forgot you.");
        (_raw, _hangs) = (answer, answer is null);
        if (answer is not null)
            Assert.Equal(HttpStatusCode.BadGateway, (await Put("Are you there?")).StatusCode);
        Assert.NotEqual("LLM", (string?)(await HandIn())["type"]);
    }

    [Fact]
    public async Task WhoeverHasOldSettingsFindsWhatIsNew()
    {
        await _server!.DisposeAsync();
        await File.WriteAllTextAsync(Settings, """{"cloudKey": "mine"}""");
        await Start();
        string text = await File.ReadAllTextAsync(Settings);
        Assert.Contains("\"cloudKey\": \"mine\"", text);
        Assert.Contains("\"chatEndpoint\": \"\"", text);
        Assert.True(OperatingSystem.IsWindows() || File.GetUnixFileMode(Settings) == (UnixFileMode.UserRead | UnixFileMode.UserWrite));
    }

    /// <summary>Says something in a chat that a unit makes of steps, which begins with the first message.</summary>
    private async Task<string> Chat(string name, string message, string? quotable = null)
    {
        var reply = _chat is null
            ? await _client.PostAsJsonAsync($"{_server!.Address}/llm/chat", new { promptName = name, message, lang = "en", customisation = "somebody", quotable })
            : await _client.PutAsJsonAsync($"{_server!.Address}/llm/chat/{_chat}", new { message, quotable });
        var body = JsonNode.Parse(await reply.EnsureSuccessStatusCode().Content.ReadAsStringAsync())!;
        _chat = (string?)body["chatId"];
        return (string)JsonNode.Parse((string)body["reply"]!)!["message"]!;
    }

    private async Task<string[]> BeAsked(object speech)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, $"{_server!.Address}/llm/conversation")
        {
            Headers = { { "chattype", "qna" } },
            Content = JsonContent.Create(new { customisation = "", lang = "English (American)", meta = speech }),
        };
        var body = await Read(await _client.SendAsync(request));
        return [.. JsonNode.Parse((string)body["reply"]!["data"]![0]!["content"]!)!.AsArray().Select(static question => (string)question!)];
    }

    private async Task Start()
    {
        _server = await LocalServer.Start(
            new LocalServerOptions { DataFolder = _folder, ContentFolder = ContentFolder.Root, Patience = TimeSpan.FromSeconds(1) });
        _client.DefaultRequestHeaders.Remove("apikey");
        _client.DefaultRequestHeaders.Add("apikey", "localhost");
    }

    /// <summary>A chat service that says what the test wants, and fails if that is nothing.</summary>
    private async Task UseModel()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        _model = builder.Build();
        _model.MapPost("/v1/chat/completions", async (JsonNode body, HttpRequest request) =>
        {
            _asked.Add(body);
            if (_hangs)
                await Task.Delay(Timeout.Infinite, request.HttpContext.RequestAborted);
            if (_pieces is not null)
                return Results.Stream(answer => Write(answer, request.HttpContext.RequestAborted), "text/event-stream");
            if (_raw is not null)
                return Results.Text(_raw, "application/json", statusCode: _status);
            return _answer.Length == 0 || request.Headers.Authorization != "Bearer secret" || request.ContentLength is null
                ? Results.StatusCode(500)
                : Results.Ok(new { choices = new[] { new { message = new { content = _answer } } } });
        });
        await _model.StartAsync();
        await _server!.DisposeAsync();
        await File.WriteAllTextAsync(Settings, JsonSerializer.Serialize(
            new { chatEndpoint = $"{new Uri(_model.Urls.First()).Authority}/v1", chatModel = "small-model", chatKey = "secret" }));
        await Start();
    }

    private async Task Write(Stream answer, CancellationToken end)
    {
        try
        {
            foreach (string piece in _pieces!)
            {
                await answer.WriteAsync(Encoding.UTF8.GetBytes($"{_mark}{JsonSerializer.Serialize(new { choices = new[] { new { delta = new { content = piece } } } })}\n\n"), end);
                await answer.FlushAsync(end);
            }
            await answer.WriteAsync(Encoding.UTF8.GetBytes($"{_mark}{{\"choices\": []}}\n\n{_mark}[DONE]\n\n"));
        }
        catch (OperationCanceledException)
        {
            _hungUp.SetResult();
        }
    }

    private async Task<string> Open(string customisation, string language = "English (American)", bool names = false)
    {
        var reply = await _client.PostAsJsonAsync($"{_server!.Address}/llm/conversation", new { customisation, lang = language, message = (string?)null });
        var body = await Read(reply);
        _talk = (string)body["chatId"]!;
        return Describe(body, names);
    }

    private async Task<string> Say(string message, bool names = false, string? quotable = null) => Describe(await Read(await Put(message, quotable)), names);

    private async Task<string> SayAndReadMeta(string message) => string.Join(' ', (await Read(await Put(message)))["reply"]!["meta"]!.AsArray()
        .Select(static pair => $"{pair!["key"]}={pair["value"]}"));

    private Task<HttpResponseMessage> Put(string message, string? quotable = null) =>
        _client.PutAsJsonAsync($"{_server!.Address}/llm/conversation/{_talk}", new { requestType = "chat", message, meta = new { quotable } });

    /// <returns>The first side of the report.</returns>
    private async Task<JsonNode> HandIn()
    {
        var report = await FetchReport("Hello.");
        var side = report["sections"]![0]!["assessments"]![0]!;
        if ((string?)side["type"] == "LLM")
            Assert.Equal(((string)side["feedback"]!).Split("\n\n")[0], (string?)report["description"]); // How it ended is read first.
        return side;
    }

    private async Task<JsonNode> FetchReport(string said)
    {
        var metrics = new
        {
            captureDuration = 1,
            metrics = new[] { new { type = "Transcript", transcript = said } },
            transcript = new { speakers = Array.Empty<object>(), parts = Array.Empty<object>() },
        };
        var reply = await _client.PostAsJsonAsync(
            $"{_server!.Address}/submissions?lang=en-US", new { chatId = _talk, meta = new { sectionIndex = 0 }, metrics });
        return (await Read(reply))["data"]!;
    }

    private static async Task<JsonNode> Read(HttpResponseMessage reply)
    {
        reply.EnsureSuccessStatusCode();
        return (await reply.Content.ReadFromJsonAsync<JsonNode>())!;
    }

    private static string Describe(JsonNode body, bool names) => string.Join('|', body["reply"]!["data"]!.AsArray().Select(message =>
    {
        var content = JsonNode.Parse((string)message!["content"]!)!;
        return names ? $"{message["name"]}/{content["emotional_tone"]}: {content["message"]}" : (string)content["message"]!;
    }));
}
