/*
 * Prepares a unit for editing without playing it, and moves through the lines of its script.
 * InitialiseCR loads the unit, opens a session, stages the people with a small graph of its own
 * and only then sets _script. From there the section and part indices say which line is meant;
 * Next and Previous move them across the borders of sections and end in OnClipChanged. Exit takes
 * down what was set up, unless the editor runs within an experience.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Dialogs.Watching;
using Mirevo.Engine.Timing;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.DevTools.Animations;

/// <content>Alone, it brings the people and the room of a unit, and walks through what they say.</content>
public sealed partial class ScriptAnimEditor
{
    private Script? _script;
    private int _currentSectionIndex;
    /// <summary>
    /// Counts from 0 within the section, so it means nothing without _currentSectionIndex and both
    /// change together at a border.
    /// </summary>
    private int _currentPartIndex;

    /// <summary>Whose first scene to watch is edited alone.</summary>
    public UnitInfo? Unit { get; init; }

    /// <summary>Shows again when the editor closes.</summary>
    public SceneObject? SetupObject { get; init; }

    /// <summary>How much searches for movements tell the log meanwhile; see <see cref="AvatarAnimationSet.DebugLevel"/>.</summary>
    public int DebugLevel { get; init; } = 2;

    /// <summary>
    /// Null until the script is there, which makes Next do nothing but stop the playing.
    /// </summary>
    private ScriptSection? Section => _script?.Sections.ElementAtOrDefault(_currentSectionIndex);

    private IEnumerator InitialiseCR()
    {
        SetupObject?.ActiveSelf = false;
        AppSettings.AppIsLaunching = false; // Until then the room is dim, and no unit plays that would say so.
        var units = ScenarioManager.Instance!;
        yield return AddressablesManager.Current.DownloadForPlayAsync(Unit!);
        yield return AddressablesManager.Current.LoadForPlayAsync(Unit!);
        units.SetLaunchSettings(Unit!);
        yield return units.CreateOrResumeSession();
        var nodes = units.CurrentScenario!.Graph.Value.Nodes;
        // Nodes to watch that have no script are passed over, as there would be no lines to edit.
        var scene = nodes.OfType<WatchNode>().FirstOrDefault(static node => node.Script is not null);
        var staging = nodes.OfType<StagingNode>().FirstOrDefault()?.Staging;
        if (scene is null || staging is null)
        {
            _partInfo.Value = $"{Unit!.ID} has no scene to watch.";
            yield break;
        }
        StepSequencer.Instance!.PopToTopOfStackAndPlay(MakeGraph(staging));
        // The graph needs time to bring the room; the people of the script are set up only once
        // its staging is the current one.
        yield return Wait.Until(() => EnvironmentManager.Instance!.CurrentStaging == staging);
        _script = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, scene.Script);
        // A section that is not found gives -1, which becomes the first one.
        _currentSectionIndex = Math.Max(0, _script!.Sections.FindIndex(section => section.ID == scene.Section));
        AvatarManager.Instance!.SetupAvatarsFromScript(_script);
        AvatarAnimationSet.DebugLevel = DebugLevel;
        OnClipChanged();
    }

    /// <summary>Everybody comes as in the unit, and then nothing more happens.</summary>
    private static MVNodeGraph MakeGraph(Staging staging)
    {
        var graph = new MVNodeGraph("Animation editor");
        var people = graph.Add("people", new StagingNode { Staging = staging });
        graph.Connect(graph.Add("start", new StartNode()), "exit", people);
        // The longest possible duration holds the graph at this node, so it does not run out while
        // somebody edits.
        graph.Connect(people, "exit", graph.Add("wait", new PauseNode { Duration = float.MaxValue }));
        return graph;
    }

    private void Next()
    {
        StopPlaying();
        if (Section is not { } section)
            return;
        // After the last part of a section comes part 0 of the next; at the very end both indices
        // stay.
        if (_currentPartIndex + 1 < section.Parts.Count)
            _currentPartIndex++;
        else if (_currentSectionIndex + 1 < _script!.Sections.Count)
            (_currentSectionIndex, _currentPartIndex) = (_currentSectionIndex + 1, 0);
        OnClipChanged();
    }

    private void Previous()
    {
        StopPlaying();
        if (_currentPartIndex > 0)
            _currentPartIndex--;
        else if (_currentSectionIndex > 0)
            (_currentSectionIndex, _currentPartIndex) = (_currentSectionIndex - 1, Math.Max(0, _script!.Sections[_currentSectionIndex - 1].Parts.Count - 1));
        OnClipChanged();
    }

    private void Exit()
    {
        StopPlaying();
        // Within an experience the people and the session belong to the running unit and have to
        // stay.
        if (!InExperience)
        {
            AvatarManager.Instance?.UnloadAll(keepUser: false);
            ScenarioManager.Instance?.CurrentSession?.ClearAllState();
            SetupObject?.ActiveSelf = true;
        }
        Object.Destroy();
    }
}
