/*
 * Reads raw JSON through the serializer that StrictContracts makes and compares the outcome with
 * what the target types declare in code. Read does the parsing, while Line and Scores supply the
 * declarations: a record with constructor defaults and a class with an initialised list.
 */
using Mirevo.Core.Content;
using Newtonsoft.Json;

namespace Mirevo.App.Tests.Core;

/// <summary>A file says what differs from the declaration in code.</summary>
public sealed class StrictContractsTests
{
    private enum Mood
    {
        Calm,
        Cross,
    }

    [Fact]
    public void WhatIsLeftOutIsAsInCode()
    {
        var line = Read<Line>("""{ "text": "Hello" }""");
        Assert.Equal(new Line("Hello"), line);
        Assert.Equal(new Line("Hello", Seconds: 3), Read<Line>("""{ "text": "Hello", "seconds": 3 }"""));
        Assert.Equal(["A", "B"], Read<Scores>("{}").Categories);
    }

    [Fact]
    public void AListStandsForItself() =>
        Assert.Equal(["word", "fact"], Read<Scores>("""{ "categories": ["word", "fact"] }""").Categories);

    /// <summary>
    /// Text has no default, so leaving it out fails just as null does. Speaker may be left out, but
    /// an explicit null fails because its type does not allow it.
    /// </summary>
    [Theory]
    [InlineData("{}", "text")]
    [InlineData("""{ "text": null }""", "text")]
    [InlineData("""{ "text": "Hello", "speaker": null }""", "speaker")]
    public void WhatCannotBeLeftOutIsMissed(string json, string field) =>
        Assert.Contains($"'{field}'", Assert.ThrowsAny<JsonException>(() => Read<Line>(json)).Message);

    private static T Read<T>(string json)
    {
        using var reader = new JsonTextReader(new StringReader(json));
        return StrictContracts.MakeSerializer().Deserialize<T>(reader)!;
    }

    /// <summary>
    /// Mood defaults to its second value and Turns to 4, so a default replaced by zero or null
    /// would make the records unequal.
    /// </summary>
    private sealed record Line(string Text, string Speaker = "Anna", float Seconds = 2, int? Tries = null, int? Turns = 4, Mood Mood = Mood.Cross, Mood? Next = Mood.Cross, Vector2 Place = default);

    private sealed class Scores
    {
        /// <summary>
        /// Starts non-empty on purpose: a serializer that added to the list would yield A, B, word,
        /// fact.
        /// </summary>
        public List<string> Categories { get; set; } = ["A", "B"];
    }
}
