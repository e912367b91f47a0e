using Mirevo.Engine.Hosting;

namespace Mirevo.UI;

/// <summary>Makes dialogs and the parts that <see cref="DialogUI.Populate"/> fills.</summary>
public static class DialogExtensions
{
    /// <summary>An empty dialog, hidden until it is shown: then in the middle, or where the stage above finds room.</summary>
    public static T AddDialog<T>(this Component parent, string name, float width = 400) where T : DialogUI, new()
    {
        var panel = parent.AddPanel(Surface.Dialog).Sized(width).Pin(Anchor.Centre);
        panel.Object.Name = name;
        return panel.Object.Add(new T { Stage = parent.Object.FindInParents<DialogStage>(inactive: true) });
    }

    /// <summary>Title and description.</summary>
    public static void AddTexts(this Component parent)
    {
        parent.AddText("", TypeStyle.Title).Object.Name = PopupUI.Header;
        AddDescription(parent);
    }

    /// <summary>The same for a description that may be higher than the screen.</summary>
    public static void AddLongTexts(this DialogUI dialog)
    {
        dialog.AddText("", TypeStyle.Title).Object.Name = PopupUI.Header;
        AddDescription((dialog.ScrollView = dialog.AddChild<ScrollView>()).Content);
    }

    /// <summary>The buttons, which answer the dialog.</summary>
    public static Answers AddAnswers(this DialogUI dialog) => dialog.AddChild<Answers>();

    /// <summary>A cross in the upper corner, which counts as the first button unless it has a number of its own.</summary>
    public static void AddCloseButton(this DialogUI dialog, int option = 0)
    {
        var cross = dialog.AddIconButton("close", "icons/close", () => dialog.ButtonClicked(option), ControlStyle.Bare);
        cross.Pin(Anchor.TopRight, Space.Hair, Space.Hair).Box.IsFree = true;
        dialog.Cross = cross;
    }

    /// <summary>Opens the web pages that a text links to.</summary>
    public static Text OpenLinks(this Text text)
    {
        text.Object.Add<TextLinks>().Clicked.Add(link => text.World.Services.Find<WebBrowser>()?.Open(link));
        return text;
    }

    private static void AddDescription(Component parent) =>
        parent.AddText("", colour: Palette.TextSoft).OpenLinks().Object.Name = PopupUI.Body;
}
