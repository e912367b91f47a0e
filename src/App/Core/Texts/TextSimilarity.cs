/*
 * Compares each option with the reference when the component starts, and logs the distance in
 * words, not letters.
 */
using Mirevo.Engine;

namespace Mirevo.Core.Texts;

/// <summary>Logs by how many words sentences differ from another, to find out where to draw the line.</summary>
public sealed class TextSimilarity : Component
{
    /// <summary>
    /// Beyond this the distance is int.MaxValue: "Where is the station?" shares none of the
    /// reference's 11 words, so 2147483647 is logged.
    /// </summary>
    private const int Most = 10;

    public string Reference { get; init; } = "Do you feel able to tell me more about what happened?";

    public JsonStringList Options { get; init; } =
    [
        "Do you feel able to tell me more about what happened?", "Do you fell able to tell me more about what hapened?",
        "Do you feel able to tell me what happened?", "Can you tell me more about what happened?", "Would you like to tell me more?",
        "What happened?", "What happened then?", "Do you feel better?", "How do you feel about it?", "Shall I tell you what happened to me?",
        "Where is the station?",
    ];

    protected override void OnStart()
    {
        foreach (string option in Options)
            Log.Info("Texts", $"{option}: {TextUtils.DamerauLevenshteinDistance(Split(Reference), Split(option), Most)}");
    }

    /// <summary>
    /// A null separator splits at white space; punctuation stays on its word, so "happened?" and
    /// "happened" count as different.
    /// </summary>
    private static string[] Split(string text) => text.ToLowerInvariant().Split((char[]?)null);
}
