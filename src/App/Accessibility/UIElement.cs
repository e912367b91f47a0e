using System.Globalization;
using Mirevo.Engine.UI.Editing;
using Mirevo.UI;
using static Mirevo.Accessibility.Announcements;

namespace Mirevo.Accessibility;

/// <summary>What the keyboard is on, as somebody would describe it who reads it to another.</summary>
/// <param name="Words">What it is called, and what it is set to.</param>
public sealed record UIElement(UIElement.UIElementType Type, IReadOnlyList<string> Words)
{
    private const string Terms = "screen_reader/";

    public enum UIElementType
    {
        NotSpecified,
        Button,
        Toggle,
        Text,
        InputField,
        Slider,
        Dropdown,
    }

    /// <summary>
    /// What it is called among others: an answer by its number and text, a card by its title without what explains that.
    /// </summary>
    public IEnumerable<string> Name => Words.Take(1 + Words.TakeWhile(static word => int.TryParse(word, CultureInfo.InvariantCulture, out _)).Count());

    /// <summary>What one does with it. Empty for texts, which are heard as such.</summary>
    public string Kind => Type switch
    {
        UIElementType.Text or UIElementType.NotSpecified => "",
        UIElementType.Toggle => Localisation.GetText(TermOf(AnnouncementType.SelectionToggle)),
        UIElementType.Button => Localisation.GetText(TermOf(AnnouncementType.SelectionButton)),
        _ => Say($"{Type}"),
    };

    public static UIElement Of(SceneObject item)
    {
        if (item.Find<Control>() is not { } control)
            return item.Find<Graphic>() is { } part ? new(UIElementType.Text, [Read(part)]) : new(UIElementType.NotSpecified, []);
        return control switch
        {
            Toggle toggle => new(UIElementType.Toggle, [NameBeside(toggle), Say(toggle.IsOn ? "on" : "off")]),
            Slider slider => new(UIElementType.Slider, [NameBeside(slider), $"{PercentOf(slider):0} %"]),
            Dropdown list => new(UIElementType.Dropdown, [NameBeside(list), list.Options.ElementAtOrDefault(list.Chosen) ?? ""]),
            TextField field => new(UIElementType.InputField, [NameOf(field), ContentOf(field)]),
            Button button => new(UIElementType.Button, [.. WordsOf(button), button.IsChosen ? Say("chosen") : ""]),
            _ => new(UIElementType.NotSpecified, [NameBeside(control)]),
        };
    }

    /// <summary>Title and description: what stands on a popup before there is something to press, or beside a page's title.</summary>
    public static IReadOnlyList<string> OpeningOf(SceneObject panel)
    {
        var words = new List<(Graphic Part, string Text)>();
        foreach (var part in panel.FindAllInChildren<Graphic>())
        {
            if (part is Control && words.Count > 0)
                break;
            if (part.Object.FindInParents<Control>() is null && IsSeen(part, panel) && Read(part) is var text && text.Any(char.IsLetterOrDigit))
                words.Add((part, text));
        }
        if (panel.Find<PopupUI>()?.Summary is { Object.ActiveInTree: true } summary && !words.Exists(one => one.Part == summary))
            words.Add((summary, Read(summary)));
        bool isPage = panel.Find<PopupUI>() is null && panel.FindInChildren<Control>() is not null;
        return [.. words.Where(one => !isPage || one.Part.Object.Parent == words[0].Part.Object.Parent).Select(static one => one.Text)];
    }

    /// <summary>All that can be seen on a panel now, such as a slide, in its order.</summary>
    public static IReadOnlyList<string> TextsOn(SceneObject panel) =>
        [.. panel.FindAllInChildren<Graphic>().Where(part => IsSeen(part, panel)).Select(Read).Where(static text => text.Any(char.IsLetterOrDigit))];

    /// <summary>A number for what a control is set to, which is another one after each change.</summary>
    public static float SettingOf(SceneObject? item) => item?.Find<Control>() switch
    {
        Toggle toggle => toggle.IsOn ? 1 : 0,
        Slider slider => slider.Value,
        Dropdown list => list.Chosen,
        Button { IsChosen: true, Description: "" } => 1, // Who is described is named when chosen.
        _ => 0,
    };

    private static string Say(string term) => Localisation.GetText(Terms + term);

    /// <summary>Texts, and how full bars and rings are.</summary>
    private static string Read(Graphic part) => part switch
    {
        Text { Colour: { Alpha: 0 } } => "", // Comes later.
        Text text => text.PlainValue,
        ProgressBar bar => ReadShare(bar.Share),
        ProgressRing ring when ring.Object.FindInParents<Spinner>() is null => ReadShare(ring.Share),
        _ => part.Description,
    };

    /// <summary>Some parts of a panel come later, or have gone.</summary>
    private static bool IsSeen(Graphic part, SceneObject panel)
    {
        var at = part.Object;
        while (at != panel && at.Find<Group>() is not { Opacity: 0 })
            at = at.Parent!;
        return at == panel;
    }

    private static string ReadShare(float share) => $"{Say("value")} {(int)(100 * share)} {Say("percent")}";

    private static float PercentOf(Slider slider) => 100 * (slider.Value - slider.Least) / (slider.Most - slider.Least);

    /// <summary>Nobody hears a password.</summary>
    private static string ContentOf(TextField field) => (field.Value.Length, field.Kind) switch
    {
        (0, _) => Say("empty"),
        (_, TextKind.Password) => Say("filled"),
        _ => field.Value,
    };

    private static string NameOf(TextField field) => NameBeside(field) is { Length: > 0 } name ? name : field.Placeholder;

    /// <summary>All that stands on it; what it is called if nothing does.</summary>
    private static IEnumerable<string> WordsOf(Button button)
    {
        var texts = button.Object.FindAllInChildren<Text>()
            .FindAll(static text => text.Object.FindInParents<ButtonLabel>() is null).ConvertAll(static text => text.PlainValue);
        if (button.Description.Length > 0)
            texts.Add(button.Description);
        return texts.Exists(static text => text.Length > 0) ? texts : [button.Word];
    }

    /// <summary>The nearest text that is on no control itself: a label above or beside it.</summary>
    private static string NameBeside(Control control)
    {
        for (var around = control.Object.Parent; around is not null; around = around.Parent)
        {
            var label = around.FindAllInChildren<Text>()
                .Find(static text => text.Value.Length > 0 && text.Object.FindInParents<Control>() is null);
            if (label is not null)
                return label.PlainValue;
        }
        return "";
    }
}
