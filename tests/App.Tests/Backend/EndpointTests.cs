/*
 * Pins the exact text of addresses that carry filters or flags, which the backend reads by name
 * and form.
 */
using Mirevo.Backend.Endpoints;

namespace Mirevo.App.Tests.Backend;

/// <summary>Addresses that are more than a text with an id in it.</summary>
public sealed class EndpointTests
{
    [Fact]
    public void DocumentsAreAskedForByTheirIds()
    {
        Assert.Equal("documents/v2", GetUserDocumentsResponse.Url());
        // Unescaped first, so that the filter can be compared as readable JSON.
        Assert.Equal(
            """documents/v2?filters={"id":{"opp":"in","val":["a","b"]}}""",
            Uri.UnescapeDataString(GetUserDocumentsResponse.Url("a", "b")));
    }

    [Fact]
    public void SubmissionsSayWhatElseIsHandedIn() => Assert.Equal(
        "submissions/s1/?submit=True&submitAiCoach=False&lang=en-US",
        PutSubmission.Url("s1", submit: true, submitAiCoach: false, "en-US"));
}
