using System.Text.Json.Nodes;
using Dapper;
using Mirevo.LocalServices.Roleplay.Chats;
using Mirevo.LocalServices.Speech;

namespace Mirevo.LocalServices.Roleplay.Answers;

/// <summary>
/// Answers the single questions of units: with the learner's language model, or by rules where there are some. What was
/// answered is kept, with what learners think of it.
/// </summary>
internal sealed class ModelAnswers(string contentFolder, Database database, SpeechServices speech)
{
    /// <summary>Anybody says "I see" or "I don't know"; "I’m" counts as two words.</summary>
    private const int FewestCopied = 5;

    /// <returns>Null if nobody can judge this; without data if there is nothing to judge, such as in a talk of two words.</returns>
    public async Task<(string ID, JsonObject Data)?> Answer(string actionID, JsonObject parameters, CancellationToken end)
    {
        var answer = ChatService.IsIn(speech.Settings)
            ? await Ask(actionID, parameters, end)
            : AnswerByRules(actionID, parameters);
        if (answer is not { Count: > 0 })
            return answer is null ? null : ("", answer);
        string id = Database.NewID();
        using var connection = database.Open();
        connection.Execute(
            "INSERT INTO Answers (ID, Question, Answer) VALUES (@id, @actionID, @text)", new { id, actionID, text = answer.ToJsonString(ModelPartner.Readable) });
        return (id, answer);
    }

    /// <param name="answer">Its id; empty for something that was said in a talk.</param>
    /// <param name="opinion">A thumb, or what is wrong with it.</param>
    /// <param name="about">The part that it is about, or the words.</param>
    /// <returns>The opinion's id.</returns>
    public string Rate(string answer, string opinion, string about)
    {
        string id = Database.NewID();
        using var connection = database.Open();
        connection.Execute("INSERT INTO Opinions (ID, Answer, Opinion, About) VALUES (@id, @answer, @opinion, @about)", new { id, answer, opinion, about });
        return id;
    }

    private JsonObject? AnswerByRules(string actionID, JsonObject parameters) => actionID switch
    {
        "interviewFeedback" => InterviewFeedback.Load(contentFolder).Write(parameters, InterviewExample.Find(contentFolder, $"{parameters["interview_question"]}")) ?? [],
        "noAdviceAnalysis" => JudgeChat("no-advice", $"{parameters["transcript"]}") ?? [],
        _ => null,
    };

    private JsonObject? JudgeChat(string name, string transcript)
    {
        var turns = JsonNode.Parse(transcript)!.AsArray().OfType<JsonObject>().ToList();
        string language = SaidWords.GuessLanguage(string.Join(' ', turns.Select(static turn => $"{turn["transcript"]}")));
        var said = turns.ToLookup(static turn => $"{turn["speaker"]}" == "learner", static turn => $"{turn["transcript"]}");
        string partner = SaidWords.MakeBare(string.Join(' ', said[false]));
        return ChatAnalysis.Write(ChatScript.Find(contentFolder, name)!, [.. said[true].Where(turn => !IsCopied(SaidWords.MakeBare(turn), partner))], language);
    }

    /// <summary>Whoever says a whole sentence back speaks of "you". With the other's "I", it is only copied.</summary>
    private static bool IsCopied(string turn, string partner) =>
        SaidWords.CountWords(turn) >= FewestCopied && partner.Contains(turn, StringComparison.Ordinal) && turn.Split(' ').Intersect(["i", "je", "j", "ich"]).Any();

    private async Task<JsonObject?> Ask(string actionID, JsonObject parameters, CancellationToken end)
    {
        if (Prompt.Find(contentFolder, actionID) is not { } prompt
            || await prompt.Send(new ChatService(speech.Settings, speech.Web), parameters, "the language of the learner", end) is not { } answer)
            return null;
        // Whoever tells no story reads ours.
        if (answer.ContainsKey("good_example") && string.IsNullOrWhiteSpace($"{answer["good_example"]}"))
            answer["good_example"] = InterviewExample.Find(contentFolder, $"{parameters["interview_question"]}")?.Text;
        return answer;
    }
}
