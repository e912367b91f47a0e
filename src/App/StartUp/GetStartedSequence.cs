/*
 * Offers one card for each way to begin and leaves the node by the port that bears the chosen
 * way's name. Cards, texts and ports all come from Ways: a card reports its index, RunCR ends with
 * that index in SelectedOption, and the index is turned back into the name for OnExit.
 */
using System.Collections;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.StartUp;

/// <summary>Asks how somebody wants to begin, and leaves by the port of their answer.</summary>
public sealed class GetStartedSequence : Sequence
{
    /// <summary>
    /// Each name is at once an output port of GetStartedNode and the last part of a localisation
    /// term, so renaming one affects both.
    /// </summary>
    internal static IReadOnlyList<string> Ways { get; } = ["coach", "learner", "browse"];

    public override bool AllowUserSkip() => false;

    protected override IEnumerator TimelineCR()
    {
        const string Terms = "dialog/getStarted";
        var dialog = this.AddDialog<DialogUI>("Get started");
        dialog.AddTexts();
        var cards = dialog.AddColumn(Space.Tiny, new Edges(0, Space.Small, 0, 0));
        for (int i = 0; i < Ways.Count; i++)
        {
            // A copy for each round, because the callback runs after the loop, when i is already
            // Ways.Count.
            int way = i;
            cards.AddTextCard(Localisation.GetText($"{Terms}/{Ways[i]}"), () => dialog.ButtonClicked(way));
        }
        dialog.PopulateWithLocalisationIDs($"{Terms}/header", $"{Terms}/text", null);
        yield return dialog.RunCR();
        NodeOwner?.OnExit(Ways[dialog.SelectedOption]);
    }
}

/// <summary>The question how to begin.</summary>
public sealed class GetStartedTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<GetStartedSequence>();
}
