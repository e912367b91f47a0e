using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Popups;

/// <summary>What all popups that authors fill have in common: the panel, its texts and pictures.</summary>
public abstract class PopupTemplate : StepTemplate
{
    /// <summary>Reference pixels.</summary>
    public float Width { get; set; } = 400;

    public float PictureHeight { get; set; } = 160;

    /// <summary>Names of further paragraphs. Like "title" and "text" they are terms, and hide where there is none.</summary>
    public List<string> MoreTexts { get; set; } = [];

    /// <summary>Words that stand in the texts only sometimes.</summary>
    public List<GPConditionalLocalisation> ConditionalLocalisations { get; set; } = [];

    /// <summary>Makes the dialog with its texts.</summary>
    /// <param name="content">Where they stand. It scrolls if the screen is too low, and what is added to the dialog itself does not.</param>
    protected DialogUI AddDialog(SceneObject root, out Column content)
    {
        var dialog = root.Box().AddDialog<DialogUI>(GetType().Name, Width + 2 * Surface.FocusReach);
        content = (dialog.ScrollView = dialog.AddChild<ScrollView>()).Content;
        content.Spacing = Space.Tiny;
        content.Padding = new Edges(Surface.FocusReach, 0, Surface.FocusReach, Surface.FocusReach); // Rings end here, too.
        var pictures = content.AddRow(Space.Tiny);
        pictures.Padding = new Edges(0, 0, 0, Space.Tiny);
        root.Add(new GPImageHandler { Holder = pictures, Height = PictureHeight });
        var texts = new Dictionary<string, Component> { ["title"] = content.AddText("", TypeStyle.Title) };
        foreach (string name in MoreTexts.Prepend("text"))
            texts.Add(name, content.AddChild<LinkedTextPages>());
        foreach (var (name, text) in texts)
            text.Object.Name = name;
        root.Add(new GPTextHandler { TextFields = texts, ConditionalLocalisations = ConditionalLocalisations });
        return dialog;
    }

    /// <summary>A place for buttons side by side.</summary>
    protected static Row AddAnswers(DialogUI dialog)
    {
        var answers = dialog.AddRow(Space.Small, Align.End);
        answers.Padding = new Edges(Surface.FocusReach, Space.Normal, Surface.FocusReach, 0);
        return answers;
    }
}
