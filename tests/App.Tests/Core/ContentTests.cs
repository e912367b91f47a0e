/*
 * Runs ContentCheck on the application's content and on small made-up content in a temporary
 * folder, to see that faults are found, worded and placed correctly. WriteUnit lays down a sound
 * unit named "reden"; a test then overwrites one or more of its files through Write and collects
 * the faults with FindUnitFaults. Many expectations hold line numbers, so the line breaks inside
 * the JSON texts are part of the test data. Each test case has its own folder, which Dispose
 * deletes.
 */
using System.Text.RegularExpressions;
using Mirevo.Core.Content;

namespace Mirevo.App.Tests.Core;

public sealed class ContentTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("mirevo-test-");

    public void Dispose() => _folder.Delete(recursive: true);

    /// <summary>
    /// Without an argument RunAll does not look at the temporary folder, so this is the one test
    /// here that fails when the shipped content has a fault.
    /// </summary>
    [Fact]
    public void OurContentIsSound() => Assert.Empty(ContentCheck.RunAll());

    /// <summary>Nobody has to translate what is for one country.</summary>
    [Theory]
    [InlineData("de", false)]
    [InlineData("de,fr", true)]
    public void AUnitNeedsOnlyItsOwnLanguages(string languages, bool lacksFrench)
    {
        WriteUnit(languages);
        string[] faults = FindUnitFaults();
        // Assert.All also passes on an empty list, so the next line is what proves that French is
        // missed for "de,fr" and not for "de".
        Assert.All(faults, static fault => Assert.Contains("fr", fault));
        Assert.Equal(lacksFrench, faults.Length > 0);
    }

    /// <summary>An answer without one is not offered.</summary>
    [Fact]
    public void ATextMayBeEmptyOnPurpose()
    {
        WriteUnit("de");
        string terms = File.ReadAllText(Path.Combine(_folder.FullName, "units/reden/terms/de.json"));
        // The key stays and its text becomes empty. That differs from a missing key, which is a
        // fault, as the case that renames "option2" shows.
        Write("units/reden/terms/de.json", terms.Replace("\"Geht so\"", "\"\"", StringComparison.Ordinal));
        Assert.Empty(FindUnitFaults());
    }

    /// <summary>Each mistake alone, and none of what follows from it.</summary>
    [Theory]
    [InlineData("unit.json", "\"tags\"", "\"tgas\"", "unit.json:1: there is no field \"tgas\"; there are \"tags\", ")]
    [InlineData("unit.json", "\"Exercise\"", "\"Excercise\"", "unit.json:1: \"type\": there is no \"Excercise\"; there are \"Exercise\", ")]
    [InlineData("unit.json", "\"tags\": [", "\"tags\": ", "unit.json:1: ")]
    [InlineData("pack.json", "[\"rooms\"]", "\"rooms\"", "pack.json:1: \"dependsOn\": ")]
    [InlineData("terms/de.json", "Hallo", "Sch\uFFFDn", "terms/de.json:1: a letter cannot be read: save the file as UTF-8")]
    [InlineData("terms/de.json", "\"Hallo\"", "\"Sag \"Hallo\"\"", "terms/de.json:1: ")]
    [InlineData("terms/de.json", "option2", "option3", "graph.json:3: ConversationNode \"talk\" in graph \"Reden\": there is no text \"talk/how/option2\".")]
    [InlineData("graph.json", "ConversationNode", "KonversationNode", "graph.json:3: Node \"talk\": there is no kind \"KonversationNode\"; there are \"ConversationNode\", ")]
    [InlineData("graph.json", "talk.json", "talks.json", "graph.json:3: Node \"talk\": there is no file \"lines/first/talks.json\"")]
    [InlineData("graph.json", "\"links\": [", "\"links\": [\nnull, ", "graph.json:2: a list cannot hold null")]
    [InlineData("lines/first/talk.json", "\"score\"", "\"scores\"", "lines/first/talk.json:2: there is no field \"scores\"; there are \"score\", ")]
    [InlineData("lines/first/script.json", "\"parts\": [", "\"parts\": ", "lines/first/script.json:1: ")]
    [InlineData("lines/first/script.json", "\"de\": \"Hallo\"", "\"de\": \"Guten Tag\"", "lines/first/script.json: line \"hallo\" is not spoken in \"de\": ./run speak")]
    [InlineData("lines/first/script.json", "\"speech\": \"speech/captions.json\", ", "", "graph.json:3: ConversationNode \"talk\" in graph \"Reden\": nobody hears or reads the lines")]
    public void AMistakeIsNamedWhereItIs(string file, string right, string wrong, string fault)
    {
        WriteUnit("de");
        string text = File.ReadAllText(Path.Combine(_folder.FullName, "units/reden", file));
        // Guards the case itself: if WriteUnit no longer contained this text, Replace would change
        // nothing and the test would fail for a misleading reason.
        Assert.Contains(right, text);
        Write($"units/reden/{file}", text.Replace(right, wrong, StringComparison.Ordinal));
        // Single is the point here: a mistake must not drag further faults along. StartsWith
        // leaves the end open, because some messages go on with a list of the known names.
        Assert.StartsWith($"units/reden/{fault}", Assert.Single(FindUnitFaults()));
    }

    /// <summary>The unit would go no further, or ask for something that nobody can read.</summary>
    /// <param name="step">It stands alone between the first and the last step.</param>
    /// <param name="ports">Those of its ways out that lead on.</param>
    [Theory]
    [InlineData(""" "GenericStepNode" """, "exit", "the field \"prefab\" is missing")]
    [InlineData(""" "GenericPopup", "fields": { "translationID": "hallo" } """, "exit", "the field \"prefab\" is missing")]
    [InlineData(""" "GenericStepNode", "fields": { "prefab": { "template": "Mesage", "term": "hallo" } } """, "exit", "there is no template \"Mesage\"; there are \"Message\", ")]
    [InlineData(""" "GenericStepNode", "fields": { "prefab": "SilentAnswerAddon" } """, "exit, silent, short, silentAgain, shortAgain", "an add-on shows nothing by itself")]
    [InlineData(""" "GenericPopup", "fields": { "translationID": "hallo", "prefab": { "template": "Message", "term": "hallo" } } """, "exit", "its prefab has to be \"GenericPopup\"")]
    [InlineData(""" "SubGraphNode" """, "exit", "it has no graph to play")]
    [InlineData(""" "ExerciseNode", "fields": { "moduleID": "redne" } """, "exit", "there is no unit \"redne\"; there is \"reden\"")]
    [InlineData(""" "GenericStepNode", "fields": { "prefab": "Addon" } """, "exit", "there is no template \"Addon\"")]
    [InlineData(""" "GenericStepNode", "fields": { "prefab": { "template": "OpenJournalTutorial", "script": "lines/first/script.json", "step1ScriptSection": "all", "step1ReminderScriptSection": "al", "step2ScriptSection": "all" } } """, "exit", "there is no section \"al\"")]
    [InlineData(""" "SelectAndConfirmPopupNode", "fields": { "prefab": "SelectAndConfirm", "translationID": "talk/how", "buttons": ["option1"] } """, "buttons 0", "there is no text \"talk/how/confirm\"")]
    [InlineData(""" "ConversationNode", "fields": { "conversation": "advice.json" } """, "exit", "there is no text \"talk/how/1/text\" or \"talk/how/feedback1\"")]
    [InlineData(""" "ConversationNode", "fields": { "conversation": "tally.json" } """, "categories 0", "port \"skip\" or \"exit\" has to lead somewhere")]
    [InlineData(""" "ConversationNode", "fields": { "conversation": "tally.json" } """, "categories 0, skip", null)]
    [InlineData(""" "ConversationNode", "fields": { "conversation": "lines/first/talk.json", "conversationAddonsPrefabs": [{ "template": "ExitViaCustomPort", "exitTresholds": [1] }] } """, "categories 0, exit", "port \"categories 1\" leads nowhere")]
    [InlineData(""" "ConversationNode", "fields": { "conversation": "lines/first/talk.json", "conversationAddonsPrefabs": [{ "template": "ExitViaCustomPort", "exitTresholds": [1] }] } """, "categories 0, categories 1, skip", null)]
    [InlineData(""" "SurveyNode", "fields": { "branchResult": true } """, "A, B", "port \"exit\" leads nowhere")]
    [InlineData(""" "CheckpointSelectionNode" """, "exit", "the unit has no checkpoints to choose from")]
    [InlineData(""" "CheckpointSelectionNode", "fields": { "showCloseButton": true } """, "exit", null)]
    public void AStepThatNobodyGetsThroughIsNamed(string step, string ports, string? fault)
    {
        // The graph written below replaces the one from WriteUnit, while the terms, script,
        // captions and conversation of that unit stay in place for the steps to refer to.
        WriteUnit("de");
        Write("units/reden/texts.json", """["Hallo", "Guten Tag"]""");
        string talk = File.ReadAllText(Path.Combine(_folder.FullName, "units/reden/lines/first/talk.json"));
        // The first answer now asks for feedback after it is chosen, but the terms hold no
        // feedback text. The checker therefore names "talk/how/1/text" and "talk/how/feedback1",
        // where 1 is the first answer.
        Write("units/reden/advice.json", talk.Replace("\"score\": 2", "\"feedbackUIOptions\": \"Post\"", StringComparison.Ordinal));
        // One tally entry gives the step one category port, "categories 0". With that port alone
        // linked the step is faulty, and a link from "skip" makes it sound.
        Write("units/reden/tally.json", talk.Replace("\"userDialog\"", "\"categorisedAnswers\": true, \"categoryTally\": [{ \"name\": \"word\" }], \"userDialog\"", StringComparison.Ordinal));
        // Turns the list of ports into links to the end node. "A, B" becomes , ["b", "A", "c",
        // "enter"], ["b", "B", "c", "enter"]; the leading comma joins them to the first link. For
        // exitTresholds [1] both "categories 0" and "categories 1" have to be listed, as one
        // threshold splits the scores in two.
        string links = string.Concat(ports.Split(", ").Select(static port => $", [\"b\", \"{port}\", \"c\", \"enter\"]"));
        // The step text starts with the value of "kind" and may go on with "fields", so the braces
        // around it belong here. Node "b" has to stay on the second line, because the pattern
        // below expects graph.json:2.
        Write("units/reden/graph.json", $$"""
            { "name": "Reden", "links": [["a", "exit", "b", "enter"]{{links}}], "nodes": [{ "id": "a", "kind": "StartNode" }, { "id": "c", "kind": "EndNode" },
              { "id": "b", "kind": {{step}} }] }
            """);
        string[] faults = FindUnitFaults();
        if (fault is null)
            Assert.Empty(faults);
        else
            Assert.Matches($"^units/reden/graph.json:2: .*{Regex.Escape(fault)}", Assert.Single(faults));
    }

    [Fact]
    public void FaultsAreListedWithFileAndLine()
    {
        Write("terms/menu/en.json", """{ "quit": "Quit", "hello": "Hello {{name}}" }""");
        Write("terms/menu/fr.json", "{\n  \"quit\": \"\",\n  \"hello\": \"Bonjour {{nom}}\"\n}");
        Write("terms/menu/de.json", "{\n  \"quit\": \"Beenden\"\n  \"hello\": \"Hallo\"\n}");
        Write("errors.json", "[\n  { \"id\": \"E001\", \"button\": \"Explode\" },\n  { \"id\": \"E002\" }\n]");
        Write("deployment_options.json", "[\n  { \"id\": \"one\", \"launchGraph\": \"launch\", \"captions\": true }\n]");
        Write("units/talk/unit.json", "{\n  \"minutes\": 3\n}");
        Write("units/talk/scenario.json", "{\n  \"graph\": \"missing\",\n  \"castGroups\": [{ \"cast\": [{ \"character\": \"Anna\", \"bankID\": \"anna\" }] }]\n}");
        // English matches its caption. The French caption says "Bonjour" where the script says
        // "Salut", so it counts as not spoken although a sound file exists; German has neither
        // caption nor sound.
        Write("units/talk/script.json", """
            { "type": "Script", "speech": "speech/captions.json",
              "sections": [{ "id": "all", "parts": [{ "id": "hello", "character": "Anna", "texts": { "en": "Hello", "fr": "Salut", "de": "Hallo" } }] }] }
            """);
        Write("units/talk/speech/captions.json", """
            { "captions": { "en": { "hello": [{ "part": "Hello", "timeCode": 0 }] }, "fr": { "hello": [{ "part": "Bonjour", "timeCode": 0 }] } } }
            """);
        Write("units/drill/unit.json", """{ "type": "Exercise", "tags": ["listening"] }""");
        Write("units/talk/speech/en/hello.ogg", "");
        Write("units/talk/speech/fr/hello.ogg", "");
        Write("units/talk/graph.json", "{ \"name\": \"Talk\", \"links\": [], \"nodes\": [\n{ \"id\": \"a\", \"kind\": \"Nod\" }] }");
        Write("units/talk/rounds/first/graph.json", "{ \"name\": \"Round\", \"links\": [], \"nodes\": [\n\n{ \"id\": \"a\", \"kind\": \"Nod\" }] }");
        var faults = ContentCheck.RunAll(_folder.FullName);
        // Faults about a file as a whole have no line above zero. They are left out here and
        // checked by their text further down.
        string[] places = [.. faults.Where(fault => fault.Line > 0).Select(fault => $"{fault.File}:{fault.Line}")];
        // Compares the sequence as well as the places: faults come sorted by file and then by
        // line.
        Assert.Equal(
            ["deployment_options.json:2", "errors.json:2", "errors.json:3", "terms/menu/de.json:3", "terms/menu/fr.json:2", "terms/menu/fr.json:3",
                "units/talk/graph.json:2", "units/talk/rounds/first/graph.json:3", "units/talk/scenario.json:1", "units/talk/scenario.json:3", "units/talk/unit.json:2"],
            places);
        Assert.Equal(
            ["line \"hello\" is not spoken in \"fr\": ./run speak", "line \"hello\" is not spoken in \"de\": ./run speak"],
            faults.Where(static fault => fault.File == "units/talk/script.json").Select(static fault => fault.Text));
        // "listening" is not a known tag, and the message has to offer the right one.
        Assert.Contains(faults, static fault => fault.File == "units/drill/unit.json" && fault.Text.Contains("activeListening"));
    }

    /// <summary>A sound one in German.</summary>
    private void WriteUnit(string languages)
    {
        // Turns "de,fr" into "de", "fr" inside the quotes. The texts stay German whatever the
        // languages are, so a unit that also claims French is bound to have faults. Three dollar
        // signs make single and double braces plain JSON.
        Write("units/reden/unit.json", $$$"""
            { "type": "Exercise", "tags": ["activeListening"], "supportedLocales": ["{{{languages.Replace(",", "\", \"", StringComparison.Ordinal)}}}"],
              "texts": { "name": { "de": "Reden" }, "description": { "de": "Einfach reden." } } }
            """);
        Write("units/reden/pack.json", """{ "dependsOn": ["rooms"] }""");
        Write("units/reden/picture.jpg", "");
        Write("units/reden/scenario.json", """{ "graph": "graph", "localisation": "terms" }""");
        Write("units/reden/terms/de.json", """{ "hallo": { "text": "Hallo" }, "talk": { "how": { "option1": "Gut", "option2": "Geht so" } } }""");
        Write("units/reden/graph.json", """
            { "name": "Reden", "links": [["a", "exit", "b", "enter"], ["b", "exit", "talk", "enter"], ["talk", "exit", "c", "enter"]], "nodes": [
              { "id": "a", "kind": "StartNode" }, { "id": "c", "kind": "EndNode" },
              { "id": "talk", "kind": "ConversationNode", "fields": { "conversation": "lines/first/talk.json" } },
              { "id": "b", "kind": "GenericStepNode", "fields": { "prefab": { "template": "Message", "term": "hallo" } } }] }
            """);
        Write("units/reden/lines/first/talk.json", """
            { "type": "Conversation", "id": "talk", "script": "lines/first/script.json", "displayFinalReviewUI": false, "userDialog": [{ "id": "how",
              "answers": [{ "scriptSectionID": "all", "score": 2 }, { "scriptSectionID": "all", "score": 1 }] }] }
            """);
        Write("units/reden/lines/first/script.json", """
            { "type": "Script", "speech": "speech/captions.json", "sections": [{ "id": "all", "parts": [{ "id": "hallo", "character": "User", "texts": { "de": "Hallo" } }] }] }
            """);
        // The caption has to repeat the German text of the script, or the line counts as not
        // spoken.
        Write("units/reden/speech/captions.json", """{ "captions": { "de": { "hallo": [{ "part": "Hallo", "timeCode": 0 }] } } }""");
        // An empty file is enough, since the sound unit passes the check with it.
        Write("units/reden/speech/de/hallo.ogg", "");
    }

    /// <summary>
    /// The folder lacks content that the application has outside its units, so what the check says
    /// about other places is dropped.
    /// </summary>
    private string[] FindUnitFaults() =>
        [.. ContentCheck.RunAll(_folder.FullName).Select(static fault => fault.ToString()).Where(static fault => fault.StartsWith("units/", StringComparison.Ordinal))];

    private void Write(string file, string text)
    {
        string path = Path.Combine(_folder.FullName, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Overwrites a file that is already there, which lets tests spoil single files after
        // WriteUnit.
        File.WriteAllText(path, text);
    }
}
