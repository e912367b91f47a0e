using Mirevo.Core.Content;
using Newtonsoft.Json.Linq;

namespace Mirevo.Activities.Waiting;

/// <summary>
/// The words that a step waits for have to tell something: they match inside others too, and a blank too many matches whatever
/// is said.
/// </summary>
public sealed class PhrasesCheck : ContentCheck
{
    private const int FewestLetters = 2;

    public override void Run(ContentReport report)
    {
        foreach (string folder in report.Folders("terms").Concat(report.Folders("units").Select(static unit => $"{unit}/terms")))
        {
            foreach (string file in report.Files(folder))
            {
                foreach (var prompt in report.ReadObject(file).DescendantsAndSelf().OfType<JObject>())
                    Check(report, file, prompt);
            }
        }
    }

    private static void Check(ContentReport report, string file, JObject prompt)
    {
        // Popups have phrases as well, without a button below the same term.
        if (prompt["phrase"] is not JValue { Type: JTokenType.String } phrase || prompt["button"] is null)
            return;
        string[] words = ((string)phrase!).Split(' ');
        if (words.FirstOrDefault(static word => word.Trim().Length < FewestLetters) is { } word)
            report.Add(file, phrase, word.Trim().Length == 0 ? "a phrase has a blank too many" : $"\"{word}\" is in nearly everything that people say");
    }
}
