using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.StepGraph.Popups;

/// <summary>What all popups that authors fill have in common: the panel, its texts and pictures.</summary>
public abstract class PopupTemplate : StepTemplate
{
    /// <summary>Reference pixels.</summary>
    public float Width { get; set; } = 400;

    public float PictureHeight { get; set; } = 160;

    /// <summary>Words that stand in the texts only sometimes.</summary>
    public List<GPConditionalLocalisation> ConditionalLocalisations { get; set; } = [];

    /// <summary>Makes the dialog with its texts, which are the terms "title" and "text".</summary>
    protected DialogUI AddDialog(SceneObject root)
    {
        var dialog = root.Box().AddDialog<DialogUI>(GetType().Name, Width);
        var pictures = dialog.AddRow(Space.Tiny);
        pictures.Padding = new Edges(0, 0, 0, Space.Tiny);
        root.Add(new GPImageHandler { Holder = pictures, Height = PictureHeight });
        var title = dialog.AddText("", TypeStyle.Title);
        var text = dialog.AddChild<LinkedTextPages>();
        root.Add(new GPTextHandler
        {
            TextFields = new Dictionary<string, Component> { ["title"] = title, ["text"] = text },
            ConditionalLocalisations = ConditionalLocalisations,
        });
        return dialog;
    }

    /// <summary>A place for buttons side by side.</summary>
    protected static Row AddAnswers(DialogUI dialog)
    {
        var answers = dialog.AddRow(Space.Small, Align.End);
        answers.Padding = new Edges(0, Space.Normal, 0, 0);
        return answers;
    }
}
