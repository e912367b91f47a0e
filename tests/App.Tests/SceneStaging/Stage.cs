/*
 * Sets up a playing unit for the tests of rooms, seats and swaps, and gives them short ways to
 * stage scenes. The constructor writes the scenario, loads the catalogue and starts the unit, in
 * that order. After that, tests build a staging with Meeting and hand it to Play, which runs the
 * app until the step is over, or to Begin, which returns without running time. The static
 * properties read singletons, so they only work while a stage exists.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.App.Tests.StepGraph;
using Mirevo.Avatars;
using Mirevo.Engine.Packs;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.SceneStaging;

/// <summary>A unit that plays, whose rooms and people change as tests want it.</summary>
public sealed class Stage : IDisposable
{
    private readonly UnitApp _units;

    /// <param name="components">Those of the unit, as they stand in its list.</param>
    public Stage(string components = "")
    {
        _units = new UnitApp("talk");
        // The doubled dollar sign leaves single braces as JSON, so only the components in double
        // braces are filled in. An empty string gives an empty list.
        _units.Write("talk/scenario.json", $$"""
            {
                "graph": "graph",
                "localisation": "terms",
                "castGroups": [{ "cast": [
                    { "character": "Grace", "bankID": "grace" },
                    { "character": "Walter", "bankID": "walter" },
                    { "character": "Lena", "bankID": "lena" }
                ] }],
                "cameraDirectionBank": "rooms:cameras.json",
                "initSessionState": [{ "key": "mood", "value": "calm" }],
                "components": [{{components}}]
            }
            """);
        _units.Backend.Finish(UnitApp.Packs.LoadCatalogAsync());
        _units.Play("talk");
    }

    public TestApp App => _units.App;

    public static EnvironmentManager Rooms => EnvironmentManager.Instance!;

    public static AvatarManager People => AvatarManager.Instance!;

    public static PlayerRig Rig => PlayerRigManager.Instance!.ActiveRig;

    /// <summary>
    /// Each entry is a character's name, or a name and an avatar as in "Grace=mei". Tests change
    /// the rest of the staging by copying it with other values.
    /// </summary>
    public static Staging Meeting(params string[] characters) => new()
    {
        Scene = new AssetReference("rooms", "meeting_room.glb"),
        CharacterEntries = characters,
        StartDirectionsChoice = Staging.StartingDirectionChoice.Node,
    };

    /// <summary>Gives the learner a body.</summary>
    public void Embody(string avatar)
    {
        // The change goes on over several frames, so the app has to run until its task is
        // complete.
        var change = People.ChangeUserAvatar(avatar);
        App.RunUntil(() => change.IsCompleted);
    }

    /// <summary>Plays a step up to the next one.</summary>
    public void Play(StepNode step)
    {
        // A step that finishes at once is no longer the current one after Begin, and then there is
        // nothing to wait for.
        Begin(step);
        App.RunUntil(() => StepSequencer.Instance!.CurrentStep != step);
    }

    public void Play(Staging staging) => Play(new StagingNode { Staging = staging });

    /// <summary>
    /// The waiting step behind it gives the sequencer something to move on to, which is how Play
    /// notices that the step is over.
    /// </summary>
    public static void Begin(StepNode step) => StepSequencer.Instance!.PopToTopOfStackAndPlay(Sample.Graph("scene", step, new WaitingStep()));

    public void Dispose() => _units.Dispose();
}
