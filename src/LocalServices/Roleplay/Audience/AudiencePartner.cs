using System.Text.Json.Nodes;

namespace Mirevo.LocalServices.Roleplay.Audience;

/// <summary>Has all its questions at once, and listens to the answers.</summary>
/// <param name="questions">With their kind if they were written by rules.</param>
/// <param name="help">Gives tips for the question that was asked last.</param>
internal sealed class AudiencePartner(IReadOnlyList<string> questions, Func<JsonObject?, CancellationToken, Task<Tip[]>> help) : IPartner
{
    public Task<Turn> Begin(LearnerWords? message, CancellationToken end) => Task.FromResult(new Turn([], IsLast: false) { Questions = questions });

    public Task<Turn> Answer(LearnerWords message, CancellationToken end) => Task.FromResult(new Turn([], IsLast: false));

    public Task<TalkFeedback?> TellHowItWent(CancellationToken end) => Task.FromResult<TalkFeedback?>(null);

    public Task<Tip[]> Help(JsonObject? meta, CancellationToken end) => help(meta, end);
}
