/*
 * Opens role-play talks and keeps each one's partner in memory under a new ID, so that later
 * requests can find it. Open lets the mode choose between a coach, an audience and the people of a
 * customisation; the Find methods behind it then choose between a language model and written
 * content, by whether ChatService finds a model in the settings. That choice is made once: the
 * partner made at the opening stays for the whole talk. A null from any of them travels up as
 * "nobody can play this", and nothing is stored.
 */
using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Mirevo.LocalServices.Customisations;
using Mirevo.LocalServices.Roleplay.Audience;
using Mirevo.LocalServices.Roleplay.Coaching;
using Mirevo.LocalServices.Speech;
using Mirevo.LocalServices.Submissions;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>The talks that go on, each with a partner of its own. They last as long as the services run.</summary>
/// <param name="patience">For which a report waits for what the language model has to say.</param>
internal sealed class Conversations(string contentFolder, CustomisationShelf customisations, SubmissionStore submissions, SpeechServices speech, TimeSpan patience)
{
    /// <summary>What voices can do: the application knows these names.</summary>
    private static readonly string[] _tones =
        ["angry", "cheerful", "excited", "friendly", "hopeful", "sad", "shouting", "terrified", "unfriendly", "chat"];

    private readonly ConcurrentDictionary<string, IPartner> _partners = new();

    /// <summary>
    /// Built anew at each use from the settings of that moment, whereas a ModelPartner keeps the
    /// one it was given.
    /// </summary>
    private ChatService Model => new(speech.Settings, speech.Web);

    /// <returns>Null if nobody can play this.</returns>
    /// <param name="mode">Whom the learner talks to: "aicoach", "qna", or else the people of the customisation.</param>
    public async Task<(string ID, Turn Turn)?> Open(NewConversation talk, string mode, CancellationToken end)
    {
        var partner = mode switch
        {
            "aicoach" => FindCoach(talk),
            "qna" => await FindAudience(talk, end),
            _ => FindPartner(talk.Customisation, talk.Lang),
        };
        if (partner is null)
            return null;
        // A blank message becomes null, which tells the partner to speak first.
        var turn = await partner.Begin(
            string.IsNullOrWhiteSpace(talk.Message) ? null : new LearnerWords(talk.Message, (string?)talk.Meta?["quotable"]), end);
        // The ID is made only after Begin has succeeded, so a failed opening leaves no partner
        // behind.
        string id = Database.NewID();
        _partners[id] = partner;
        return (id, turn);
    }

    public IPartner? Find(string id) => _partners.GetValueOrDefault(id);

    /// <returns>Null if there was no such talk, or if the language model is silent.</returns>
    public async Task<TalkFeedback?> TellHowItWent(string? id, CancellationToken end)
    {
        // The dictionary throws on a null key, so a missing ID is looked up as empty text.
        if (Find(id ?? "") is not { } partner)
            return null;
        // Cancelled by the caller or by the time limit, whichever comes first.
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(end);
        limit.CancelAfter(patience);
        try
        {
            return await partner.TellHowItWent(limit.Token);
        }
        catch (Exception error) when (ChatService.IsFailure(error) || (error is OperationCanceledException && !end.IsCancellationRequested))
        {
            // The filter asks the caller's token, not the linked one: running out of patience ends
            // here with null, while a caller who has gone still gets the cancellation, unless
            // IsFailure counts it as a failure.
            speech.Log($"The language model writes no feedback: {error.Message}");
            return null;
        }
    }

    private IPartner? FindPartner(string customisation, string language)
    {
        // Read from disk for each talk, so changed rules hold from the next talk on.
        var rules = PartnerRules.Load(contentFolder);
        string code = CodeOf(language);
        if (!ChatService.IsIn(speech.Settings))
        {
            // The customisation serves as a file name here; without a case of that name there is
            // no partner.
            return PartnerFile.Read<PartnerCase>(contentFolder, customisation) is { } talk
                ? new ScriptedPartner(rules, PartnerFile.Read<Dictionary<string, WrittenTip>>(contentFolder, "tips")!, talk, customisation, code)
                : null;
        }
        // An empty cast is refused because ModelPartner takes its first member as the initial
        // speaker.
        if (customisations.Full(customisation, code) is not { } values || CastOf(values) is not { Length: > 0 } cast)
            return null;
        // The model gets the full language name, not the code, so it is not bound to the three
        // languages of the scripts.
        return new ModelPartner(Model, Prompt.Find(contentFolder, "tips")!, rules.Persona, values, cast, _tones, language);
    }

    private IPartner? FindCoach(NewConversation talk)
    {
        string name = TextOf(talk.Meta, "avatarName"), manner = TextOf(talk.Meta, "coachStyle"), code = CodeOf(talk.Lang);
        if (CoachLines.Find(contentFolder, name) is not { } coach)
            return null;
        var rules = PartnerRules.Load(contentFolder);
        // The name falls back to empty text if the customisation is unknown or lists nobody.
        var review = new TalkReview(
            submissions.Find(TextOf(talk.Meta, "submissionId")), CastOf(customisations.Full(talk.Customisation, code)).FirstOrDefault(""), rules,
            FeedbackTexts.Load(contentFolder, code), code);
        if (!ChatService.IsIn(speech.Settings))
            return new CoachPartner(name, coach.FindStyle(contentFolder, manner), review, rules.Tones, code);
        var about = new JsonObject { ["who"] = coach.Persona, ["speaks"] = manner, ["talk"] = review.Transcript };
        // The last argument replaces the default opening, and is used only if the learner has
        // written nothing.
        return new ModelPartner(
            Model, Prompt.Find(contentFolder, "tips")!, Prompt.Find(contentFolder, "coach")!.Ask, about, [name], _tones, talk.Lang,
            "(The learner has sat down. Ask how it was for them.)");
    }

    /// <summary>It asks about the speech that it has heard.</summary>
    private async Task<IPartner?> FindAudience(NewConversation talk, CancellationToken end)
    {
        string heard = TextOf(talk.Meta, "transcript"), code = CodeOf(talk.Lang);
        // The rest is what somebody made of sounds that they hardly understood.
        string quotable = talk.Meta?["quotable"] is null ? heard : TextOf(talk.Meta, "quotable");
        if (ChatService.IsIn(speech.Settings))
        {
            var answer = await Prompt.Find(contentFolder, "audience")!.Send(Model, new JsonObject { ["speech"] = heard, ["quotable"] = quotable }, talk.Lang, end);
            // An answer without a list of questions gives no audience, so Open returns null.
            return answer?["questions"] is JsonArray asked ? new AudiencePartner([.. asked.Select(static text => $"{text}")], AskForHelp) : null;
        }
        var written = PartnerFile.Read<AudienceQuestions>(contentFolder, "questions", "audience")!;
        var questions = written.Choose(quotable, FeedbackTexts.Load(contentFolder, code), code);
        // Help looks up the question just asked by its exact text and gives the advice for its
        // kind; a text that matches none yields no tips.
        return new AudiencePartner([.. questions.Select(static question => question.Text)], (meta, _) => Task.FromResult<Tip[]>(
        [
            .. questions.Where(question => question.Text == TextOf(meta, "last_question")).Select(question => written.Kinds[question.Kind])
                .Select(kind => new Tip(kind.Wants[code], kind.Advice[code])),
        ]));

        async Task<Tip[]> AskForHelp(JsonObject? meta, CancellationToken stop) =>
            Tip.Read(await Prompt.Find(contentFolder, "tips")!.Send(Model, meta ?? [], talk.Lang, stop));
    }

    /// <summary>
    /// Missing values, objects and arrays give empty text; a number such as 7 gives "7".
    /// </summary>
    private static string TextOf(JsonObject? values, string name) => values?[name] is JsonValue value ? $"{value}" : "";

    /// <summary>
    /// People without a name are dropped: [{"avatarName": "Ann"}, {}] gives just "Ann". Null values
    /// or a missing list give an empty cast.
    /// </summary>
    private static string[] CastOf(JsonObject? values) =>
        [.. (values?["avatars"] as JsonArray ?? []).Select(static person => (string?)person?["avatarName"]).OfType<string>()];

    /// <summary>Scripts know three languages; others get English.</summary>
    private static string CodeOf(string language) =>
        language.StartsWith("French", StringComparison.Ordinal) ? "fr"
        : language.StartsWith("German", StringComparison.Ordinal) ? "de"
        : "en";
}
