using System.Text.Json.Nodes;

namespace Mirevo.LocalServices.Roleplay.Coaching;

/// <summary>
/// Thinks a talk over with the learner by rules, for those without a language model. The learner says first how it was; then
/// the coach takes up one sentence of theirs, and one thing to try.
/// </summary>
internal sealed class CoachPartner(string coach, CoachStyle lines, TalkReview talk, IReadOnlyDictionary<string, string> tones, string language) : IPartner
{
    private const int FewestWords = 4;

    private readonly CoachPoint _point = lines.Points[talk.Point];
    private int _answers;
    private bool _hasAskedForMore;

    public Task<Turn> Begin(LearnerWords? message, CancellationToken end) => Say(lines.Opening);

    public Task<Turn> Answer(LearnerWords message, CancellationToken end)
    {
        if (!_hasAskedForMore && SaidWords.CountWords(message.Text) < FewestWords)
        {
            _hasAskedForMore = true;
            return Say(lines.More);
        }
        return _answers++ switch
        {
            0 => Say([.. talk.Quote is null ? [] : lines.TakeUp, .. _point.Question]),
            1 => Say(_point.Reply),
            _ => Say(lines.Closing, isLast: true),
        };
    }

    /// <summary>Coaches help by themselves.</summary>
    public Task<Tip[]> Help(JsonObject? meta, CancellationToken end) => Task.FromResult<Tip[]>([]);

    public Task<TalkFeedback?> TellHowItWent(CancellationToken end) => Task.FromResult<TalkFeedback?>(null);

    private Task<Turn> Say(CoachLine[] said, bool isLast = false) => Task.FromResult(new Turn(
        [.. said.Select(line => new Spoken(
            coach, line.Texts[language].Replace("{quote}.", talk.Quote + talk.QuoteMark).Replace("{partner}", talk.Partner), tones[line.Mood]))],
        isLast));
}
