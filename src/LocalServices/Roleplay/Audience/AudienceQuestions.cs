using Mirevo.LocalServices.Submissions;

namespace Mirevo.LocalServices.Roleplay.Audience;

/// <summary>What an audience asks without a language model: content/audience/questions.json.</summary>
internal sealed record AudienceQuestions
{
    private const int Count = 3;
    private const string None = "none";

    /// <summary>It ends well, so it comes last.</summary>
    private const string LastKind = "step";

    public required Dictionary<string, QuestionKind> Kinds { get; init; }

    public required AudienceQuestion[] Questions { get; init; }

    /// <summary>Each of another kind, and as far as possible about something that was said. Nothing is quoted twice.</summary>
    /// <param name="quotable">What of the speech was heard well.</param>
    public AskedQuestion[] Choose(string quotable, FeedbackTexts texts, string language)
    {
        var said = SpeechNotes.Take(quotable, texts, language);
        var possible = Questions.Where(question => question.Needs == None || said.ContainsKey(question.Needs)).ToArray();
        Random.Shared.Shuffle(possible);
        var rounds =
            from first in possible
            from second in possible
            from last in possible
            where last.Kind == LastKind && first.Kind != LastKind && second.Kind != LastKind && first.Kind != second.Kind
            let quotes = new[] { first, second, last }.Select(question => said.GetValueOrDefault(question.Needs)).OfType<string>().ToList()
            where quotes.Distinct().Count() == quotes.Count
            orderby quotes.Count descending
            select new[] { first, second, last };
        return [.. (rounds.FirstOrDefault() ?? []).Take(Count).Select(question => new AskedQuestion(
            question.Kind, question.Texts[language].Replace($"{{{question.Needs}}}", said.GetValueOrDefault(question.Needs))))];
    }
}

/// <param name="Wants">Why somebody asks so.</param>
/// <param name="Advice">How to answer.</param>
internal sealed record QuestionKind(Dictionary<string, string> Wants, Dictionary<string, string> Advice);

/// <param name="Needs">What of the speech stands in it, such as "quote", or "none".</param>
internal sealed record AudienceQuestion(string Kind, string Needs, Dictionary<string, string> Texts);

internal sealed record AskedQuestion(string Kind, string Text);
