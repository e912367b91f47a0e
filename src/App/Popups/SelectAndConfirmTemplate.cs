/*
 * Builds the panel for a choice with confirmation: the options go into the scrolling content, the
 * two answer buttons into a row of the dialog itself.
 */
using Mirevo.UI.Lists;

namespace Mirevo.Popups;

/// <summary>Options to choose from, below them a button to confirm.</summary>
public sealed class SelectAndConfirmTemplate : PopupTemplate
{
    public override void Build(SceneObject root)
    {
        var dialog = AddDialog(root, out var content);
        var options = content.AddColumn(padding: new Edges(0, Space.Small, 0, 0)).AddChild<SelectionUI>();
        (options.AreLiteral, options.CanBeTakenBack) = (false, false);
        var answers = AddAnswers(dialog);
        // Both buttons start without label or effect; the sequence's PreTimeline sets them from
        // its terms.
        root.Add(new SelectAndConfirmPopupSequence
        {
            DialogUI = dialog,
            Options = options,
            NoSelectionButton = answers.AddButton("", static () => { }),
            ConfirmButton = answers.AddButton("", static () => { }, ControlStyle.Primary),
        });
    }
}
