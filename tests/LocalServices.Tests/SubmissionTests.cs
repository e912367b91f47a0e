/*
 * Checks what the report on an answer says: grades, quotations, advice, and who may read it. The
 * tests go through Judge, which sends an answer with made-up measurements to the server and
 * returns the sides of the report by name. It also keeps the ID and the description of that report
 * in fields, where a test finds those of the latest call only. SignIn changes who is sending from
 * then on.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text.Json.Nodes;
using Mirevo.Engine.Hosting;

namespace Mirevo.LocalServices.Tests;

/// <summary>What reports say about an answer.</summary>
public sealed class SubmissionTests : IAsyncLifetime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-reports-").FullName;
    /// <summary>
    /// The key goes with every request. SignIn later adds the token of an account to the same
    /// headers.
    /// </summary>
    private readonly HttpClient _client = new() { DefaultRequestHeaders = { { "apikey", "localhost" } } };
    private LocalServer? _server;
    /// <summary>
    /// Set by Judge, and replaced with each further call. Read it before judging the next answer.
    /// </summary>
    private string _id = "";
    private string _description = "";

    public async ValueTask InitializeAsync() =>
        _server = await LocalServer.Start(new LocalServerOptions { DataFolder = _folder, ContentFolder = ContentFolder.Root });

    public async ValueTask DisposeAsync()
    {
        _client.Dispose();
        await _server!.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Each row has the quotation that must appear, or null if the feedback must do without one. A
    /// greeting or a leading "And" is left out, and a long sentence may be cut at a clause. The
    /// full stops in "12. März", "Dr." and "z. B." do not end a sentence.
    /// </summary>
    [Theory]
    [InlineData("en", "And I made tea for everybody.", "I made tea for everybody")]
    [InlineData("en", "Yes. Last winter our heating failed at the hotel by the station, and then we made tea for everybody who was still awake.", "Last winter our heating failed at the hotel by the station")]
    [InlineData("en", "When our heating failed at the hotel by the station and I made tea, everybody stayed until the morning.", "When our heating failed at the hotel by the station and I made tea, everybody stayed until the morning")]
    [InlineData("en", "I had candles for all the forty rooms of the hotel and nobody to carry them up.", "I had candles for all the forty rooms of the hotel and nobody to carry them up")]
    [InlineData("en", "Good morning to all of you. I made tea for everybody.", "I made tea for everybody")]
    [InlineData("fr", "Mais j’ai fait du thé pour tout le monde.", "J’ai fait du thé pour tout le monde")]
    [InlineData("de", "Und dann habe ich Tee für alle gemacht.", "Dann habe ich Tee für alle gemacht")]
    [InlineData("de", "Ich habe am 12. März für alle Tee gemacht.", "Ich habe am 12. März für alle Tee gemacht")]
    [InlineData("de", "Dr. Weber hat im 2. Stock gezeigt, wie man z. B. richtig atmet.", "Dr. Weber hat im 2. Stock gezeigt, wie man z. B. richtig atmet")]
    [InlineData("fr", "M. Dupont m’a montré comment respirer.", "M. Dupont m’a montré comment respirer")]
    [InlineData("de", "Im Winter ist bei uns die Heizung ausgefallen, und ich habe für alle Tee gemacht, weil niemand schlafen konnte.", "Im Winter ist bei uns die Heizung ausgefallen")]
    [InlineData("en", "We had forty guests that night in the cold and one of them sang while the others looked for candles in all the drawers of the kitchen", null)]
    public async Task AQuotationIsAWholeSentence(string language, string answer, string? quote)
    {
        // The feedback is split at quotation marks of three languages, and one whole piece must
        // equal the expected text. A quotation that is longer or shorter by a word therefore
        // fails. The no-break spaces are removed because French puts them inside its marks.
        string feedback = (string)(await Judge(language, answer))["length"]!["feedback"]!;
        if (quote is null)
            Assert.DoesNotMatch("[“«„]", feedback);
        else
            Assert.Contains(quote, feedback.Trim('“').Split('“', '”', '„', '«', '»').Select(static piece => piece.Trim('\u00a0')));
    }

    [Fact]
    public async Task OnlyAStoryIsAskedForAMomentAndWithoutAGrade()
    {
        const string Plan = "I need a chair that does not squeak, and a good map of all your lines.";
        // The same text twice: without the mark for a story there is no such side at all, with it
        // there is one without a grade. The description must then not name it as the first thing
        // to work on either.
        Assert.False((await Judge("en", Plan)).ContainsKey("structure"));
        Assert.Equal("None", (string?)(await Judge("en", Plan, isStory: true))["structure"]!["gradeType"]);
        Assert.DoesNotContain("One thing to work on first: Structure", _description);
    }

    [Fact]
    public async Task GradeAndAdviceAgree()
    {
        // Lengths from far too short to long, several of them close together, where a grade and
        // its text could easily use different limits.
        foreach (int words in new[] { 5, 15, 22, 25, 30, 39, 100, 200, 250, 300 })
        {
            // Every second word is a new one: five words give "the guest1 the guest3 the". A long
            // answer is thus not the same few words repeated.
            var length = (await Judge("en", string.Join(' ', Enumerable.Range(0, words).Select(static i => i % 2 == 0 ? "the" : $"guest{i}"))))["length"]!;
            // Holds in both directions: a poor length must not be called enough, and any other
            // grade must say that it is.
            Assert.Equal((string?)length["gradeType"] != "Poor", ((string)length["feedback"]!).Contains("enough"));
        }
    }

    /// <summary>Whoever types reads about their words, and not that they should have spoken.</summary>
    [Theory]
    [InlineData("Good morning. My name is Tom. Last Saturday, a neighbour needed four minutes to cross Station Road with her children. I want a bench there, and trees. Thank you very much. Goodbye.",
        "opening: You began with “Good morning”. People know such sentences, and wait for what comes after them. Next time, begin with “Last Saturday, a neighbour",
        "ending: Your last words were “Goodbye”. That is polite, and nobody takes it home. Next time, stop at “I want a bench there, and trees”.")]
    [InlineData("Last Saturday, a neighbour needed four minutes to cross Station Road with her children. I want a bench there, and trees. On Monday, I will bring the first bench.",
        "opening: Your first sentence names a time or a place: “Last Saturday",
        "ending: People remember best what comes last: here, “On Monday, I will bring the first bench”.")]
    [InlineData("Last Saturday, a neighbour needed four minutes to cross Station Road with her children. I want a bench there, and trees. Who will help me?",
        "ending: People remember best what comes last. If they should remember a sentence other than your last, end with that one next time.")]
    [InlineData("We have talked about the road so often and nobody has ever asked the people who have to cross it with their children on the way to school and that is why I am here. I want trees.",
        "opening: Would your first sentence make somebody look up?",
        "sentences: Your sentences have 19 words on average, and nobody who listens can read them again. The longest begins with “We have talked about”.")]
    public async Task ATypedTalkIsJudgedByItsSentences(string talk, params string[] told)
    {
        var sides = await Judge("en", talk);
        // The exact list shows that a typed talk has no sides for pace or volume, and none for the
        // structure of a story.
        Assert.Equal(["ending", "fillers", "length", "opening", "sentences"], sides.Keys.Order());
        // The name goes before each feedback, so an expected text also says on which side it must
        // stand. The average in the last case comes from sentences of 35 and 3 words: 38 divided
        // by 2 is 19.
        string all = string.Join('\n', sides.Select(static side => $"{side.Key}: {side.Value["feedback"]}"));
        Assert.All(told, text => Assert.Contains(text, all));
        // No list can tell whether a sentence is good.
        Assert.All(["opening", "ending"], name => Assert.True((string?)sides[name]["gradeType"] is "Poor" or "None"));
    }

    [Theory]
    [InlineData("Thanks to those trees, the children play in the shade.", false)]
    [InlineData("The end of the road belongs to the children.", false)]
    [InlineData("Thanks for listening.", true)]
    [InlineData("The end.", true)]
    public async Task OnlyAGoodbyeIsCalledOne(string last, bool isGoodbye)
    {
        const string Talk = "Last Saturday, a neighbour needed four minutes to cross Station Road with her children. I want a bench there, and trees. On Monday, I will bring the first bench.";
        // The talk before it has no goodbye, so the answer depends on the added sentence alone.
        // "Thanks to those trees" and "The end of the road" begin like one and must not be taken
        // for it.
        Assert.Equal(isGoodbye, ((string)(await Judge("en", $"{Talk} {last}"))["ending"]["feedback"]!).Contains("That is polite"));
    }

    /// <summary>One word, another language, copied text, keys that were only hit, and the same again and again.</summary>
    [Theory]
    [InlineData("Banana", "One thing to work on first: Length.")]
    [InlineData("Letzten Winter ist bei uns im Hotel die Heizung ausgefallen, und ich habe Tee für alle gemacht, weil niemand schlafen konnte und alle froren.", "too few different words")]
    [InlineData("Lorem ipsum dolor sit amet, consectetur adipiscing elit, sed do eiusmod tempor incididunt ut labore et dolore magna aliqua. Ut enim ad minim veniam.", "too few different words")]
    [InlineData("asdf jkl qwer uiop yxcv asdf jkl qwer uiop yxcv asdf jkl qwer uiop yxcv asdf jkl qwer uiop yxcv asdf jkl qwer uiop yxcv", "too few different words")]
    [InlineData("I was at the hotel. I was at the hotel. I was at the hotel. I was at the hotel. I was at the hotel. I was at the hotel.", "too few different words")]
    public async Task NonsenseIsNotPraised(string answer, string description)
    {
        // Judged as a story, so that the structure is among the sides that must not praise it.
        var sides = await Judge("en", answer, isStory: true);
        Assert.Contains(description, _description);
        Assert.DoesNotContain(sides.Values, static side => (string?)side["gradeType"] is "Good" or "Excellent");
        // Nor may a side quote the whole answer back, as if it were worth repeating.
        Assert.DoesNotContain(sides.Values, side => ((string)side["feedback"]!).Contains(answer));
    }

    /// <summary>
    /// The other side of the limit: short notes have few of the small words by which a language is
    /// recognised, and must still be judged.
    /// </summary>
    [Theory]
    [InlineData("de", "Jemanden, der an jeder Tür zählt. Laut, damit jedes Kind seine Zahl hört.")]
    [InlineData("en", "I led night shift, guests complained, heating broken, made tea, talked, everybody calmed down.")]
    public async Task FewSmallWordsAreNoNonsense(string language, string answer) =>
        Assert.Equal("Ok", (string?)(await Judge(language, answer, isStory: true))["structure"]["status"]);

    [Theory]
    [InlineData("- ")]
    [InlineData("... ")]
    [InlineData("?! ")]
    public async Task SignsWithoutWordsAreNoAnswer(string sign)
    {
        // Fifty signs with spaces between them would pass for fifty words if only the spaces were
        // counted.
        var sides = await Judge("en", string.Concat(Enumerable.Repeat(sign, 50)));
        Assert.Equal("NotProcessed", (string?)sides["length"]["gradeType"]);
    }

    [Fact]
    public async Task NobodyIsToldToBeginAsTheyBegan()
    {
        const string Moment = "Last winter, our heating failed.", Rest = "I made tea, because everybody was cold. In the end, they all slept.";
        // The answer already opens with its moment, so the advice to begin with it would be
        // pointless.
        Assert.DoesNotContain("begin with", (string?)(await Judge("en", $"{Moment} {Rest}", isStory: true))["structure"]["feedback"]);
        // One sentence in front is enough to change that: now the moment comes second and the
        // advice is due.
        Assert.Contains("begin with", (string?)(await Judge("en", $"Our boss saved money. {Moment} {Rest}", isStory: true))["structure"]["feedback"]);
    }

    [Fact]
    public async Task AGreetingIsNoMoment()
    {
        // The greeting has a time of day in it, but does not tell when the story happened. The
        // feedback must therefore still ask for when and where.
        var structure = (await Judge("de", "Guten Abend, ich heiße Tom. Ich habe einen Fehler gemacht, weil ich müde war.", isStory: true))["structure"];
        Assert.Contains("wann und wo", (string?)structure["feedback"]);
        // Recognisers write no full stops: what follows a greeting counts all the same.
        structure = (await Judge("en", "good evening last winter our heating failed because nobody had looked at it", isStory: true, isSpoken: true))["structure"];
        Assert.DoesNotContain("when and where", (string?)structure["feedback"]);
    }

    /// <summary>
    /// A row expects either the first words of the moment or the question for when and where. "Am
    /// Dienstag" happened once. "jeden Morgen" and "Chaque samedi" are habits and the sentence
    /// about January is a general one, so their days and months do not count.
    /// </summary>
    [Theory]
    [InlineData("de", "Am Dienstag hat mich meine Chefin gefragt.", "Am Dienstag hat")]
    [InlineData("de", "Ich stehe jeden Morgen um fünf auf, auch am Sonntag.", "wann und wo")]
    [InlineData("en", "In January the buses are never where the screen says they are.", "when and where")]
    [InlineData("fr", "Chaque samedi, je vends des fromages au marché.", "quand et où")]
    public async Task OnlyWhatHappenedOnceIsAMoment(string language, string answer, string told) =>
        Assert.Contains(told, (string?)(await Judge(language, answer, isStory: true))["structure"]["feedback"]);

    /// <summary>
    /// Typed text is not searched for fillers, and two spoken words are too few. Three times "um"
    /// in 14 words is poor. Words such as "like" also have a proper use, so they lead to no grade.
    /// </summary>
    [Theory]
    [InlineData(false, "Um, I made tea, um, for everybody who was still awake, um, that night.", "NotProcessed")]
    [InlineData(true, "Good morning.", "NotProcessed")]
    [InlineData(true, "Um, I made tea, um, for everybody who was still awake, um, that night.", "Poor")]
    [InlineData(true, "I made, like, tea, you know, for everybody who was, like, still awake that night.", "None")]
    public async Task FillerWordsAreCountedWhereSomebodySpeaksForAWhile(bool isSpoken, string answer, string grade) =>
        Assert.Equal(grade, (string?)(await Judge("en", answer, isSpoken: isSpoken))["fillers"]!["gradeType"]);

    [Fact]
    public async Task WhatWasHeardBadlyIsNeitherQuotedNorJudged()
    {
        // The first sentence is what a recogniser might make of unclear speech. Only the second is
        // passed as clear.
        const string Answer = "Do we don’t really that stupid. I made tea for everybody.";
        var sides = await Judge("en", Answer, isStory: true, isSpoken: true, clear: "I made tea for everybody.");
        // What depends on the words or their number is left open. The volume is measured from the
        // sound, so it still has feedback, and that quotes the clear sentence.
        Assert.All(["length", "fillers", "structure", "pace"], name => Assert.Equal("NotProcessed", (string?)sides[name]["gradeType"]));
        Assert.Contains("I made tea for everybody", (string)sides["volume"]["feedback"]!);
        Assert.Contains("We did not understand enough", _description);

        // Very quiet this time: the advice on loudness must come first, followed by the reason why
        // the words were not judged. The whole description is compared, so nothing else may be
        // added.
        await Judge("en", Answer, isSpoken: true, clear: "I made tea for everybody.", decibels: -60);
        Assert.Equal("One thing to work on first: Loudness. We did not understand enough of what you said to judge your words.", _description);

        // The same words, now all understood. They are judged, which shows that the missing
        // clarity held the grades back and not the odd sentence.
        sides = await Judge("en", Answer, isStory: true, isSpoken: true);
        Assert.All(["length", "structure", "pace"], name => Assert.NotEqual("NotProcessed", (string?)sides[name]["gradeType"]));
        Assert.DoesNotContain("We did not understand enough", _description);
    }

    /// <param name="code">With which somebody signed in who handed it in; null for nobody.</param>
    [Theory]
    [InlineData(2, HttpStatusCode.NotFound)]
    [InlineData(null, HttpStatusCode.OK)]
    public async Task WhatSomebodyWithAnAccountHandedInIsTheirsAlone(int? code, HttpStatusCode forOthers)
    {
        // With null, nobody is signed in when the answer is handed in, and the report is open to
        // the account that signs in afterwards.
        await SignIn(code);
        await Judge("en", "I made tea for everybody.");
        // The one who handed it in must be able to read it, or the 404 for the other account would
        // prove nothing.
        Assert.Equal(HttpStatusCode.OK, await Read());
        await SignIn(0);
        Assert.Equal(forOthers, await Read());

        async Task<HttpStatusCode> Read() => (await _client.GetAsync($"{_server!.Address}/submissions/{_id}")).StatusCode;
    }

    /// <summary>Each on a computer of their own.</summary>
    private async Task SignIn(int? code)
    {
        // Leaves the headers as they are, so the next requests go without an account.
        if (code is null)
            return;
        // The hardware ID is made from the code, so two accounts never appear on the same
        // computer.
        var login = new { code = DemoData.Codes[code.Value], deviceType = "WINDOWS", uniqueHardwareID = $"{code}" };
        var reply = await _client.PostAsJsonAsync($"{_server!.Address}/auth/app-login/code", login);
        // Adding alone would append a second token to the header and not replace the first.
        _client.DefaultRequestHeaders.Remove("sessiontoken");
        _client.DefaultRequestHeaders.Add("sessiontoken", $"{(await reply.Content.ReadFromJsonAsync<JsonNode>())!["sessionToken"]}");
    }

    /// <param name="clear">What was heard well; null for all of it.</param>
    /// <returns>The sides of the report, by their names.</returns>
    private async Task<Dictionary<string, JsonNode>> Judge(string language, string answer, bool isStory = false, bool isSpoken = false, string? clear = null, float decibels = -20)
    {
        // Spoken and typed answers differ only in the sampling frequency, which is 0 for typed
        // ones. Without a clear part, the whole answer counts as clear and understood; with one,
        // the answer is marked as not understood.
        object[] measured =
        [
            new { type = "Transcript", transcript = answer, clearTranscript = clear ?? answer, isUnderstood = clear is null },
            new { type = "VoicePitch", samplingFrequency = isSpoken ? 16000 : 0, averagePitch = 120, deviation = 30 },
            new { type = "VoiceVolume", averageDecibels = decibels },
        ];
        // The mark for a story is sent as text and not as a JSON boolean.
        var reply = await _client.PostAsJsonAsync($"{_server!.Address}/submissions?lang={language}", new
        {
            meta = new { sectionIndex = 0, overrides = new { isStory = isStory ? "true" : "false" } },
            metrics = new { captureDuration = 20, metrics = measured, transcript = new { speakers = Array.Empty<object>(), parts = Array.Empty<object>() } },
        });
        reply.EnsureSuccessStatusCode();
        // The ID and the description are kept here for the tests that check more than the sides.
        var report = (await reply.Content.ReadFromJsonAsync<JsonNode>())!["data"]!;
        (_id, _description) = ((string)report["id"]!, (string)report["description"]!);
        // Takes the assessments of the first section, as one answer is sent at a time. A name that
        // came twice would throw here.
        return report["sections"]![0]!["assessments"]!.AsArray().ToDictionary(static side => (string)side!["id"]!, static side => side!);
    }
}
