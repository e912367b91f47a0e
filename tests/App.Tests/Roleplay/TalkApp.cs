/*
 * Sets up a small unit around one talk step and plays it as a learner would, by pressing buttons,
 * typing and answering error popups. The constructor brings in content, settings and the
 * customisation, Play writes the unit's graph and starts it, and the other public methods act on
 * the session that then runs. Waiting means running the app until a condition holds, so tests read
 * as plain sequences of calls. What people say is gathered in Said from construction on, and Step
 * tells which way the talk was left.
 */
using Mirevo.Analysis.Reports;
using Mirevo.App.Tests.Sessions;
using Mirevo.Dialogs;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.Sessions.Customisations;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Roleplay;

/// <summary>
/// A unit with a free talk that the local services answer by their script. Nobody has a body or a voice: lines are read.
/// </summary>
internal sealed class TalkApp : IDisposable
{
    /// <summary>
    /// Names both the unit that is played and its folder below "units", so scripts and graph land
    /// where UnitApp is told to look.
    /// </summary>
    private const string Unit = "talk";

    private readonly UnitApp _units = new(Unit);

    public TalkApp(string customisation = "forgotten-colleague")
    {
        // Nested entries such as "people/coaches.json" and "terms/analysis" are listed by their
        // own paths, because Copy takes over a single file or the direct files of a folder.
        foreach (string item in new[] { "partners", "coaches", "people/coaches.json", "prompts", "audience", "interviews", "feedback", "terms/analysis", "customisations", "voices", "hearing" })
            Copy(item, item);
        // The scripts come from another unit but go into this one's folder, where the default
        // fields of Play name them.
        foreach (string script in new[] { "opening", "closing", "leaving" })
            Copy($"units/difficult-talk/{script}.json", $"units/{Unit}/{script}.json");
        // Requests to this path are answered with 501, so the talk has to get by without that
        // service.
        Backend.Faults.Add(new Fault { Path = "/cognitiveservices", Status = 501 });
        Keys.AIEnabled.Set(true);
        Keys.VoiceAlternativeInput.Set(true);
        // The customisation is selected and its data fetched here, so both are done before a test
        // can call Play.
        ContentTracker.Current.SelectedCustomisationID = customisation;
        Backend.Finish(CustomisationsStorage.Current.FetchCustomisationData(customisation, "en"));
        // The event's argument is ignored and the part is read from the manager at that moment. An
        // entry looks like "Mei: Hello".
        AnimationManager.Instance!.OnSpeechPartChange += _ =>
            Said.Add($"{AnimationManager.Instance.CurrentPart!.Character}: {AnimationManager.Instance.CurrentPart.Transcript}");
    }

    public TestApp App => _units.App;

    public TestBackend Backend => _units.Backend;

    /// <summary>Where the local services find theirs.</summary>
    public string Content => _units.Content;

    /// <summary>All that people said so far.</summary>
    public List<string> Said { get; } = [];

    /// <summary>The step after the talk tells by its name how that was left: "exit" or "restart".</summary>
    public static string? Step => UnitApp.CurrentStep;

    /// <param name="kind">The step that is played.</param>
    /// <param name="fields">Its fields.</param>
    /// <param name="before">Done in the same session, before the step begins.</param>
    public void Play(string kind = "LLMConversationNode", string fields =
        """{ "introScript": "opening.json", "terminationScript": "closing.json", "exitScript": "leaving.json" }""", Action? before = null)
    {
        // The way leads from "start" to "talk", then by "exit" or "restart" to "over"; with an
        // action given, "before" comes in between. A link reads as step, exit, next step, entry.
        // The second way out depends on the kind: "restart" for a conversation, "activitySkipped"
        // for the choice of a coach, none for other kinds. Those arms bring their own comma, so
        // that the empty one still leaves valid JSON.
        _units.Write($"{Unit}/graph.json", $$"""
            {
                "name": "Talk",
                "nodes": [
                    { "id": "start", "kind": "StartNode" },
                    { "id": "before", "kind": "PauseNode", "fields": { "duration": 1000 } },
                    { "id": "talk", "kind": "{{kind}}", "fields": {{fields}} },
                    { "id": "exit", "kind": "PauseNode", "fields": { "duration": 1000 } },
                    { "id": "restart", "kind": "PauseNode", "fields": { "duration": 1000 } },
                    { "id": "over", "kind": "EndNode" }
                ],
                "links": [
                    ["start", "exit", "{{(before is null ? "talk" : "before")}}", "enter"],
                    ["before", "exit", "talk", "enter"],
                    ["talk", "exit", "exit", "enter"],
                    {{kind switch
        {
            "LLMConversationNode" => """["talk", "restart", "restart", "enter"],""",
            "AICoachSelectionNode" => """["talk", "activitySkipped", "restart", "enter"],""",
            _ => "",
        }}}
                    ["exit", "exit", "over", "enter"],
                    ["restart", "exit", "over", "enter"]
                ]
            }
            """);
        // The graph must be on disk before the catalogue is loaded, and the catalogue must be
        // loaded before the unit is played.
        Backend.Finish(UnitApp.Packs.LoadCatalogAsync());
        _units.Play(Unit);
        if (before is null)
            return;
        // The session now stands on the step "before", so the action finds a running unit. Leaving
        // by "exit" follows the link to "talk" without waiting for the pause to run out.
        before();
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
    }

    public void Type(string text)
    {
        // The button can be pressed once it is the learner's turn, and the text field turns up
        // some frames later, hence two waits.
        WaitForTurn("Type");
        App.Press("Type");
        App.RunUntil(() => App.World.Scenes.Find<TextField>() is not null);
        var field = App.World.Scenes.Find<TextField>()!;
        field.Value = text;
        field.OnSubmit();
        // The field may be destroyed or merely hidden after it is submitted. Waiting for either
        // keeps the next call from finding the old one.
        App.RunUntil(() => !field.Exists() || !field.Object.ActiveInTree);
    }

    /// <summary>Something that was said to Mei, or before an audience.</summary>
    public void HandIn(string said)
    {
        // A typed sample is started and stopped, then an empty line by Mei and the learner's words
        // are put into the transcript. Both must be there before the submission is posted; the
        // check at the end makes sure that its ID reached the tracker.
        var reports = ReportManager.Instance!;
        reports.Initialise();
        Finish(reports.StartCollectingSample(isTyped: true));
        Finish(reports.StopCollectingSample(said));
        reports.ReportTranscript.AddTranscript(new("mei", "Mei"), new(default, default, 2, "mei", ""));
        reports.ReportTranscript.AddTranscript(new("me", Transcript.USER), new(default, default, 3, "me", said));
        Finish(reports.PostSubmission(0));
        Assert.NotNull(RoleplayConversationTracker.Current.GetSubmissionId());
    }

    /// <summary>The learner may speak or type.</summary>
    public void WaitForTurn(string button) => App.RunUntil(() => App.FindButton(button) is { IsInteractable: true });

    /// <summary>Waits for a popup with an error, and presses one of its buttons.</summary>
    public void Answer(string error, int button)
    {
        // The newest error is the one that is checked and answered, should several have come in.
        App.RunUntil(() => App.Errors.Count > 0, error);
        Assert.Contains(error, App.Errors[^1].Message);
        App.Errors[^1].Pressed(button);
    }

    public void Dispose() => _units.Dispose();

    /// <summary>
    /// Runs the app instead of blocking on the task, so that work which needs further frames can go
    /// on.
    /// </summary>
    private void Finish(Task task) => App.RunUntil(() => task.IsCompleted);

    private void Copy(string from, string to)
    {
        // The source decides the form: "people/coaches.json" is copied as a file, "prompts" as a
        // folder. Subfolders are not followed.
        string source = ContentFolder.PathOf(from), target = Path.Combine(_units.Content, to);
        if (File.Exists(source))
        {
            // File.Copy does not create folders, so the parent has to be there first.
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(source, target, overwrite: true);
            return;
        }
        Directory.CreateDirectory(target);
        foreach (string file in Directory.GetFiles(source))
            File.Copy(file, Path.Combine(target, Path.GetFileName(file)));
    }
}
