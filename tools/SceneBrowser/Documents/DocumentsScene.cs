/*
 * Shows the choice of slides and documents inside a running unit. BuildParts enters the room and
 * starts the unit without waiting for it, so Play and UploadAsync first check that a scenario has
 * loaded. Play puts a selection node on the sequencer, UploadAsync sends sample files to the
 * upload page as a browser would, and the remaining steps press buttons in the dialog that is
 * open.
 */
using Mirevo.Core.Texts;
using Mirevo.Documents;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.Popups;
using Mirevo.SceneBrowser.Sessions;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.SceneBrowser.Documents;

public sealed class DocumentsScene : ApplicationScene
{
    private const string Unit = "full-hall";

    public override string Name => "documents";

    public override string About => "Slides to choose from: a unit's and one's own, or only one's own.";

    /// <summary>
    /// "Choose" takes the first button that has the card style and a row on its own object. Both
    /// conditions are needed to tell an entry from other buttons.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Slides", static () => Play(new SlidesSelectionNode { LocalisationID = "slides" })),
        new("Documents", static () => Play(new DocumentBrowserNode())),
        new("Upload", static () => UploadAsync().Forget("Uploading")),
        new("Refresh", static () => Press(Localisation.GetText("icons/refresh"))),
        new("Choose", static () => World.Current.Scenes.Find<DocumentBrowserSelectionUI>()?.Object.FindAllInChildren<Button>().Find(static button => button.Style == ControlStyle.Card && button.Object.Find<Row>() is not null)?.Clicked.Raise()),
        new("Continue", static () => Press(Localisation.GetText("steps/continue"))),
        new("Add", static () => Press(Localisation.GetText("dialog/documentBrowser/addMyOwn"))),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        PlayScene.Play(world, Unit).Forget("Playing");
    }

    /// <summary>
    /// Wraps the node in a graph of its own, with a start node leading into it.
    /// </summary>
    private static void Play(StepNode node)
    {
        if (ScenarioManager.Instance?.CurrentScenario is null)
            return;
        var graph = new MVNodeGraph("Documents");
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("slides", node), "enter");
        // Stops the present sequence, then pushes onto the stack instead of clearing it, so the
        // unit's own graph stays beneath.
        StepSequencer.Instance!.AbortCurrentSequence();
        StepSequencer.Instance.PushStackAndPlay(graph);
    }

    /// <summary>As the learner does it in their browser.</summary>
    private static async Task UploadAsync()
    {
        if (ScenarioManager.Instance?.CurrentScenario is null)
            return; // The unit still loads, and the services may not have begun.
        using var web = new HttpClient();
        // The client follows redirects, and the request of the response then holds the final
        // address. The files must be posted to that one.
        var page = (await web.GetAsync(await DocumentManager.FindUploadPageAsync("documents/upload"))).RequestMessage!.RequestUri;
        foreach (string name in new[] { "My idea for the canteen.pdf", "Why I changed my mind.pdf", "Team day.pdf" })
        {
            // The same sample document is sent under three names, in a form field called "file". A
            // form is made for each, since it is disposed after its pass.
            using var form = new MultipartFormDataContent { { new ByteArrayContent(await File.ReadAllBytesAsync(SampleDocument.Write())), "file", name } };
            (await web.PostAsync(page, form)).Dispose();
        }
    }

    /// <summary>
    /// Compares the visible word, so callers pass text in the current language.
    /// </summary>
    private static void Press(string word) => World.Current.Scenes.FindAll<Button>().Find(button => button.Word == word)?.Clicked.Raise();
}
