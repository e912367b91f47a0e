/*
 * Carries out a single trigger according to its type: a command to a script target, a slide, a
 * journal event or a call on live things. The public InitTrigger hands over no component context,
 * so a Call then turns to the things of the unit. Slides end as commands too, as ShowSlide finds
 * the slide in the current scenario's bank and sends its id to the receiver named there.
 */
using Mirevo.Engine;
using Mirevo.SceneStaging.Components;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Triggers;

/// <summary>Makes happen what triggers ask for.</summary>
public static class TriggerManager
{
    public static void InitTrigger(Trigger trigger) => InitTrigger(trigger, null, null);

    /// <param name="handed">By the event of a component that asks for it.</param>
    /// <param name="things">What names mean to that component.</param>
    internal static void InitTrigger(Trigger trigger, object? handed, LiveThings? things)
    {
        switch (trigger.TriggerType)
        {
            // The search is part of the condition, so a name that is not found falls through to
            // the next case, which logs it. A trigger without an AnimationID sends an empty
            // command.
            case TriggerType.ScriptTarget when ScriptTarget.Find(trigger.Target) is { } target:
                target.SetCommand(trigger.AnimationID ?? "");
                break;
            case TriggerType.ScriptTarget:
                Log.Error("Triggers", $"Cannot find script target with name {trigger.Target}");
                break;
            case TriggerType.SlideBank:
                ShowSlide(StateManagement.GetStateString(trigger.SlideBankID));
                break;
            case TriggerType.JournalBank:
                // The event is broadcast even if no article is found, and then carries null.
                EventsManager.Broadcast(new JournalArticleEvent(FindArticle(trigger.JournalBankID ?? "")));
                break;
            // The component's own things take precedence over those of the unit; with neither,
            // nothing is called.
            case TriggerType.Call:
                (things ?? LiveThings.OfUnit())?.Call(trigger, handed);
                break;
            case TriggerType.None:
                Log.Error("Triggers", "You forgot to add a trigger type in the script. Trigger localisation ID: "
                    + StateManagement.GetStateString(trigger.LocalisationID));
                break;
        }
    }

    /// <summary>The first with this id; null if there is none.</summary>
    public static Trigger? GetTriggerByLocalisationID(string localisationID, IEnumerable<Trigger> triggers) =>
        triggers.FirstOrDefault(trigger => trigger.LocalisationID == localisationID);

    /// <summary>
    /// Gives the first match, and null for a null list as well as for no match.
    /// </summary>
    public static Trigger? GetTriggerBySlideBankID(string slideBankID, IEnumerable<Trigger>? triggers) =>
        triggers?.FirstOrDefault(trigger => trigger.SlideBankID == slideBankID);

    public static Trigger? GetTriggerByJournalBankID(string journalBankID, IEnumerable<Trigger>? triggers) =>
        triggers?.FirstOrDefault(trigger => trigger.JournalBankID == journalBankID);

    private static void ShowSlide(string id)
    {
        // If the scenario, its bank, the slide or the receiver is missing, nothing happens and
        // nothing is logged here.
        if (ScenarioManager.Instance?.CurrentScenario?.SlideBank?.GetSlideTriggerByID(id) is { } slide)
            ScriptTarget.Find(slide.SlideRecieverID)?.SetCommand(id);
    }

    private static JournalTrigger? FindArticle(string id)
    {
        var articles = ScenarioManager.Instance?.CurrentScenario?.JournalBank;
        // What GetStateString makes of the id is looked up first; only if that finds no article is
        // the id tried as written.
        return articles?.GetJournalTriggerByID(StateManagement.GetStateString(id)) ?? articles?.GetJournalTriggerByID(id);
    }
}
