/*
 * Tries out rooms with one to four invited guests whose seats are not given. BuildParts starts
 * playing a unit, and each step calls Invite, which waits for that unit, stores the room and
 * guests as customisations and replaces the running sequence with a small graph of its own. The
 * graph goes from start through people and place to a pause.
 */
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.Sessions;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions.Customisations;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneBrowser.SceneStaging;

public sealed class InvitationsScene : ApplicationScene
{
    private const string Unit = "difficult-talk";

    private static readonly string[] _guests = ["Mei", "Walter", "Lena", "David"];

    public override string Name => "invitations";

    public override string About => "People whom a teacher invites to a room without saying where they sit.";

    /// <summary>
    /// One step for each room and number of guests, so two rooms would give eight.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. EnvironmentBank.Load().EnvironmentInfos.SelectMany(static room => Enumerable.Range(1, _guests.Length).Select(count =>
            new DemoStep($"{room.ID} {count}", () => Invite(World.Current, room.ID, count).Forget($"Inviting {count} to {room.ID}")))),
    ];

    protected override void BuildParts(World world) => PlayScene.Play(world, Unit).Forget($"Playing {Unit}");

    private static async Task Invite(World world, string room, int count)
    {
        // The pattern also fails while Instance is null, so this waits for the sequencer as well
        // as for its content.
        while (StepSequencer.Instance is not { InsideContent: true }) // The unit is still starting.
            await world.Tasks.Delay(1);
        // Stored before the graph plays. A count of 2 takes Mei and Walter, with the IDs mei and
        // walter; no seat is named.
        CustomisationsStorage.Current.Use(new JObject
        {
            ["environment"] = new JObject { ["sceneID"] = room },
            ["avatars"] = new JArray(_guests.Take(count).Select(static name =>
                new JObject { ["avatarName"] = name, ["avatarID"] = name.ToLowerInvariant() })),
        });
        var graph = new MVNodeGraph("Invitation");
        var people = graph.Add("people", new DynamicDownloadableContentNode());
        var place = graph.Add("place", new DynamicStagingNode());
        graph.Connect(graph.Add("start", new StartNode()), "exit", people);
        graph.Connect(people, "exit", place);
        // The pause keeps the sequence from ending as soon as the guests are placed.
        graph.Connect(place, "exit", graph.Add("stay", new PauseNode { Duration = 1000 }));
        // The unit's sequence is stopped first, so that the new graph takes its place.
        StepSequencer.Instance.AbortCurrentSequence();
        StepSequencer.Instance.PopToTopOfStackAndPlay(graph);
    }
}
