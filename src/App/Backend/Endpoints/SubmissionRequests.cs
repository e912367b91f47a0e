namespace Mirevo.Backend.Endpoints;

/// <summary>Hands in an answer, which comes back with its scores.</summary>
public static class PostSubmission
{
    public static string Url(string locale) => $"submissions?lang={Uri.EscapeDataString(locale)}";
}

public static class GetSubmission
{
    public static string Url(string submissionId) => $"submissions/{Uri.EscapeDataString(submissionId)}";
}

/// <summary>Adds to an answer that was handed in.</summary>
public static class PutSubmission
{
    /// <param name="submit">The teacher may see it.</param>
    /// <param name="submitAiCoach">Also what the learner said to their coach.</param>
    public static string Url(string submissionId, bool submit, bool submitAiCoach, string locale) =>
        $"submissions/{Uri.EscapeDataString(submissionId)}/"
        + $"?submit={submit}&submitAiCoach={submitAiCoach}&lang={Uri.EscapeDataString(locale)}";
}
