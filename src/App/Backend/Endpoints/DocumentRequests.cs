using Mirevo.Backend.Client;

namespace Mirevo.Backend.Endpoints;

/// <summary>A file that the learner keeps at the backend, or their class for them.</summary>
public sealed record UserDocument
{
    public string? Id { get; init; }

    public string? Name { get; init; }

    public string? Description { get; init; }

    public string? Created { get; init; }

    public string? CreatedAt { get; init; }

    public string? CreatedBy { get; init; }

    public string? UpdatedAt { get; init; }

    public string? UpdatedBy { get; init; }

    public string? UserID { get; init; }

    public string? Account { get; init; }

    public string? Type { get; init; }

    public string? Source { get; init; }

    public string? Url { get; init; }

    public string? Visibility { get; init; }

    /// <summary>Older documents have the one, newer ones the other.</summary>
    public string? EffectiveCreated => string.IsNullOrEmpty(Created) ? CreatedAt : Created;
}

/// <summary>Asks for documents, which come in an <see cref="APIDataWrapper{T}"/>.</summary>
public static class GetUserDocumentsResponse
{
    /// <param name="ids">None stand for all.</param>
    public static string Url(params IReadOnlyCollection<string> ids) =>
        ids.Count == 0 ? "documents/v2" : $"documents/v2?{Filters.ByIds(ids)}";
}

/// <summary>Deletes the documents of those who have no account.</summary>
public static class PostForgetDocuments
{
    public static string Url() => "documents/forget";
}

/// <summary>Where the learner adds documents by web browser, and nobody else.</summary>
public sealed record GetUploadPageResponse(string? Url);

/// <summary>Has the learner told by e-mail how documents get to the backend.</summary>
public sealed record PostUserSendMessage(string Type = "upload-instructions")
{
    public static string Url(string id) => $"users/{Uri.EscapeDataString(id)}/send-message";
}
