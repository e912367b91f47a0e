/*
 * Appends one row of icon-and-text labels to a card: the minutes stand there for any unit, while
 * captions and language model use get a label only if the unit has them.
 */
using Mirevo.Sessions.Units;

namespace Mirevo.Selection.Cards;

/// <summary>How long a unit takes, and what it has to offer.</summary>
internal static class UnitFacts
{
    public static void AddFacts(this Component parent, UnitDescription unit)
    {
        var facts = parent.AddRow(Space.Normal);
        Add(facts, "schedule", $"{unit.Duration} {Localisation.GetText("MINUTES")}");
        if (unit.CaptionsAvailable)
            Add(facts, "closed_caption", Localisation.GetText("unit/captions"));
        // A value other than None or Required reads as optional.
        if (unit.LlmUsage != LLMUsage.None)
            Add(facts, "psychology", Localisation.GetText(unit.LlmUsage == LLMUsage.Required ? "llm/required" : "llm/optional"));
    }

    private static void Add(Row facts, string icon, string text) =>
        facts.AddLabel(icon, text, Palette.TextSoft, TypeStyle.BodySmall);
}
