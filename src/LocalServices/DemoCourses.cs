/*
 * Builds three fixed courses as objects ready for JSON, fitted to the units that are at hand. The
 * properties are filled once, at construction, by Make, which filters their entries against the
 * list of units it is handed and numbers what remains. The result is a Course: an ID to store it
 * by, and a Value that repeats this ID beside the title, the note and the units. DemoData
 * serialises Value for the Courses table and for the tasks of classes.
 */
namespace Mirevo.LocalServices;

/// <summary>Courses to begin with, made of the units that there are.</summary>
/// <param name="units">Those that can be played by themselves.</param>
/// <param name="allUnits">With those that only courses lead to.</param>
internal sealed class DemoCourses(string[] units, string[] allUnits)
{
    /// <summary>In place of an account: a course for all learners.</summary>
    public const string Everybody = "";

    public Course FirstInterview { get; } = Make(
        "first-interview",
        new { en = "Your first interview", fr = "Votre premier entretien", de = "Dein erstes Gespräch" },
        new
        {
            en = "From the first hello to three people who have one job.",
            fr = "Du premier bonjour à trois personnes et un seul poste.",
            de = "Vom ersten Hallo bis zu drei Leuten mit einer Stelle.",
        },
        units,
        new("first-minute", "The first minute", "La première minute", "Die erste Minute"),
        new("active-listening", "Ask a little more", "Relancer", "Nachfragen", 5, IsSkippable: true),
        new("panel-interview", "Three people, one job", "Trois personnes, un poste", "Drei Leute, eine Stelle"));

    /// <summary>With a quiz and a questionnaire, whose titles are those of their customisations.</summary>
    public Course FirstCheck { get; } = Make(
        "first-check",
        new { en = "The first minute, with a quiz", fr = "La première minute, avec un quiz", de = "Die erste Minute, mit Quiz" },
        new
        {
            en = "Play it, see what stuck, and say how it was.",
            fr = "Faites l’unité, voyez ce qu’il en reste, et dites comment c’était.",
            de = "Mach mit, sieh nach, was geblieben ist, und sag, wie es war.",
        },
        allUnits,
        new("first-minute", "The first minute", "La première minute", "Die erste Minute"),
        new("mirevo.quiz") { Customisation = "first-minute-quiz" },
        new("mirevo.questionnaire") { Customisation = "first-check-questionnaire" });

    /// <summary>
    /// Made from units, not allUnits: an entry whose unit is hidden drops out here, where it would
    /// stay in FirstCheck.
    /// </summary>
    public Course SpeakUp { get; } = Make(
        "speak-up",
        new { en = "Speak up", fr = "Prendre la parole", de = "Das Wort ergreifen" },
        new
        {
            en = "Say it so that others want to hear the end.",
            fr = "Dites-le de façon que l’on veuille entendre la fin.",
            de = "Sag es so, dass andere das Ende hören wollen.",
        },
        units,
        new("one-moment", "Begin with a moment", "Commencer par un instant", "Mit einem Augenblick beginnen"),
        new("other-side", "Their best reason first", "D’abord leur meilleure raison", "Zuerst ihr bester Grund"),
        new("hold-the-thread", "Finish your thought", "Finir sa pensée", "Den Gedanken zu Ende bringen"));

    private static Course Make(string id, object title, object note, string[] units, params Entry[] entries)
    {
        // The entries keep the order in which they are written, and that becomes the order of the
        // course. Units are compared exactly, upper and lower case included.
        var known = entries.Where(entry => units.Contains(entry.Unit)).ToList();
        // Whoever serves other units gets a course of those.
        if (known.Count == 0)
            known = [.. units.Select(static unit => new Entry(unit))];
        // Numbers are given after the filter and so have no gaps: without active-listening,
        // panel-interview gets the id first-interview-1 and order 1. The id of an entry can
        // therefore shift when units come or go. The English title alone decides whether there is
        // a title at all; without it, title is null.
        var list = known.Select((entry, index) => new
        {
            id = $"{id}-{index}",
            contentId = entry.Unit,
            customisationId = entry.Customisation,
            order = index,
            duration = entry.Minutes,
            learnerSkippable = entry.IsSkippable,
            title = entry.English.Length > 0 ? new { en = entry.English, fr = entry.French, de = entry.German } : null,
        });
        // The names of these members become the keys in the JSON, here and in the list above, so
        // renaming a parameter such as note would rename a key.
        return new Course(id, new { id, title, note, units = list, enforceOrder = true, visibility = "account" });
    }

    internal sealed record Course(string ID, object Value);

    /// <param name="Minutes">0 for what the unit itself says, as for its title.</param>
    private sealed record Entry(
        string Unit, string English = "", string French = "", string German = "", int Minutes = 0, bool IsSkippable = false)
    {
        /// <summary>
        /// Null for a unit as it is, otherwise the id of the customisation to play it with.
        /// </summary>
        public string? Customisation { get; init; }
    }
}
