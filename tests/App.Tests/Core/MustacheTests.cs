/*
 * Checks how Mustache.Replace fills {{name}} placeholders from a dictionary, and that it comes to
 * an end when values refer to themselves.
 */
namespace Mirevo.App.Tests.Core;

public sealed class MustacheTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Names may hold dots, hyphens and underscores but no inner blanks, and unknown ones stay as
    /// written. Values are filled in turn: "outer" gives {{userName}}, then "Ann". "$1 \0" must
    /// come out literally, not as a regex substitution.
    /// </summary>
    [Theory]
    [InlineData("Hello {{ userName }}", "Hello Ann")]
    [InlineData("{{a.b-c_d}} {{a b}}", "dots {{a b}}")]
    [InlineData("{{{userName}}}", "{Ann}")]
    [InlineData("{{userName}}, {{userName}}, {{ userName }}", "Ann, Ann, Ann")]
    [InlineData("{{price}}", @"$1 \0")]
    [InlineData("{{outer}}!", "Ann!")]
    [InlineData("{{ missing }}", "{{ missing }}")]
    [InlineData("{{UserName}}", "{{UserName}}")]
    [InlineData("a{{empty}}b", "ab")]
    [InlineData("  ", "  ")]
    public void PlaceholdersAreFilled(string template, string expected) =>
        Assert.Equal(expected, Mustache.Replace(template, new Dictionary<string, string?>
        {
            ["userName"] = "Ann",
            ["a.b-c_d"] = "dots",
            ["price"] = @"$1 \0",
            ["outer"] = "{{userName}}",
            ["empty"] = "",
        }));

    /// <summary>
    /// Only the end and a remaining placeholder are required, not how often it was filled.
    /// </summary>
    [Theory]
    [InlineData("{{self}}")]
    [InlineData("x {{self}}")]
    [InlineData("{{self}} {{self}}")]
    public void PlaceholdersThatReferToThemselvesEnd(string value) =>
        Assert.Contains("{{self}}", Mustache.Replace("{{self}}", new Dictionary<string, string?> { ["self"] = value }));
}
