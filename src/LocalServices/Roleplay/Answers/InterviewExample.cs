using System.Text.Json;

namespace Mirevo.LocalServices.Roleplay.Answers;

/// <summary>An answer to an interview question that we wrote: the units with such questions have them in questions.json.</summary>
/// <param name="Language">In which the question was asked.</param>
internal sealed record InterviewExample(string Language, string Text)
{
    private static readonly JsonSerializerOptions _json = new(JsonSerializerDefaults.Web);

    /// <returns>Null for a question that is not ours.</returns>
    public static InterviewExample? Find(string contentFolder, string question)
    {
        string units = Path.Combine(contentFolder, "units");
        var banks = Directory.Exists(units) ? Directory.EnumerateDirectories(units).Select(static unit => Path.Combine(unit, "questions.json")).Where(File.Exists) : [];
        return banks.SelectMany(static bank => JsonSerializer.Deserialize<Bank>(File.ReadAllText(bank), _json)!.Questions)
            .SelectMany(static known => known.InterviewQuestion.Select(text => (text.Value, Example: new InterviewExample(text.Key, known.Example[text.Key]))))
            .FirstOrDefault(known => known.Value == question).Example;
    }

    private sealed record Bank(Question[] Questions);

    private sealed record Question(Dictionary<string, string> InterviewQuestion, Dictionary<string, string> Example);
}
