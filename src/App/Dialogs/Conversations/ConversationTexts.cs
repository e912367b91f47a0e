namespace Mirevo.Dialogs.Conversations;

/// <summary>The texts of a conversation, by the terms that authors give them.</summary>
public sealed class ConversationTexts(string conversation)
{
    private const string OnceMore = "CONTINUE";

    public string ResultsTitle => Find("results/header");

    public string ResultsText => Find("results/text");

    public string AllCorrect => Find("results/textAllCorrect");

    public static string Continue => Localisation.GetText(OnceMore);

    /// <param name="option">From 1.</param>
    public static string LocaleIDForMCQOption(string conversation, string part, int option) => $"{conversation}/{part}/option{option}";

    /// <summary>One of the two is enough, see <see cref="Advice"/>.</summary>
    /// <param name="option">From 1.</param>
    public static string AdviceTerms(string conversation, string part, int option) =>
        $"{conversation}/{part}/{option}/text|{conversation}/{part}/feedback{option}";

    /// <summary>What the review at the end shows, with each answer that could have been better.</summary>
    public static IEnumerable<string> FindReviewTerms(Conversation conversation) =>
    [
        .. new[] { "header", "text", "textAllCorrect" }.Select(text => $"{conversation.ID}/results/{text}"),
        .. from part in conversation.UserDialog
           from answer in Enumerable.Range(0, part.Answers.Count)
           where part.GetBestAnswerIndex(answer) != answer
           from text in new[] { "feedbackTitle", "feedback" }
           select $"{conversation.ID}/{part.ID}/{text}{answer + 1}",
    ];

    /// <summary>What was asked.</summary>
    public string Prompt(ConversationPart part) => Find($"{part.ID}/prompt");

    /// <summary>Null if the question has none of its own.</summary>
    public string? Header(ConversationPart part) => FindFirst("response/header", $"{part.ID}/header") is { Length: > 0 } text ? text : null;

    /// <summary>What the learner can say; alternatives that are only spoken follow behind bars. Empty for no answer.</summary>
    /// <param name="answer">From 0, as in the other texts.</param>
    public string Option(ConversationPart part, int answer) =>
        Localisation.GetText(LocaleIDForMCQOption(conversation, part.ID, answer + 1));

    public string ShownOption(ConversationPart part, int answer) => Option(part, answer).Split('|')[0];

    /// <summary>The advice after an answer. Without texts of its own, it is that of the review.</summary>
    public string AdviceTitle(ConversationPart part, int answer) =>
        FindFirst($"{part.ID}/{answer + 1}/header", $"{part.ID}/feedbackTitle{answer + 1}");

    public string Advice(ConversationPart part, int answer) =>
        FindFirst($"{part.ID}/{answer + 1}/text", $"{part.ID}/feedback{answer + 1}");

    /// <param name="button">1 or 2. The first always has a label.</param>
    public string AdviceButton(ConversationPart part, int answer, int button) =>
        Find($"{part.ID}/{answer + 1}/button{button}") is { Length: > 0 } text ? text : button == 1 ? Continue : "";

    /// <summary>Who sends a message with advice.</summary>
    public string Sender(ConversationPart part, int answer) => Find($"{part.ID}/{answer + 1}/name");

    public string ReviewTitle(ConversationPart part, int answer) => Find($"{part.ID}/feedbackTitle{answer + 1}");

    public string ReviewText(ConversationPart part, int answer) => Find($"{part.ID}/feedback{answer + 1}");

    private string Find(string term) => Localisation.GetText($"{conversation}/{term}");

    private string FindFirst(string term, string other) => Find(term) is { Length: > 0 } text ? text : Find(other);
}
