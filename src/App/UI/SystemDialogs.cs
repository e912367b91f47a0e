/*
 * Builds the popups that SystemUIManager puts on the screen, without showing them. Make chooses
 * width and content by the type of popup, while MakeNotification builds a strip without buttons
 * that has its own look and finds its place through FreePlace. Texts are created empty here and
 * filled in afterwards.
 */
using Mirevo.UI.Placement;
using static Mirevo.UI.SystemUIManager;

namespace Mirevo.UI;

/// <summary>How each kind of system popup looks.</summary>
internal static class SystemDialogs
{
    private const float Ring = 56;

    /// <summary>
    /// The dialog comes back hidden from the manager's point of view: its Update calls Show once
    /// the popup is wanted and nothing goes before it.
    /// </summary>
    public static DialogUI Make(UIType type, Component parent)
    {
        var dialog = parent.AddDialog<DialogUI>($"{type}", WidthOf(type));
        dialog.Layer = PopupUI.Layers.System;
        switch (type)
        {
            case UIType.Loading:
                AddLoading(dialog);
                break;
            case UIType.Error:
                AddError(dialog);
                break;
            // Both take the long texts but differ in width: FitText gets 520, FitTextSmall falls
            // through to the 400 of WidthOf.
            case UIType.FitText or UIType.FitTextSmall:
                dialog.AddLongTexts();
                dialog.AddAnswers();
                break;
            default:
                dialog.AddTexts();
                dialog.AddAnswers();
                break;
        }
        return dialog;
    }

    /// <summary>A strip that says something in passing.</summary>
    public static DialogUI MakeNotification(Component parent, Anchor place)
    {
        var strip = parent.AddRow();
        strip.Object.Name = "Notification";
        AddNotice(strip).Object.Name = PopupUI.Body;
        // ShowNotification fetches this component from the strip to react when the place gets
        // crowded, so it has to be on the same object as the dialog.
        strip.Object.Add(new FreePlace { Wanted = place });
        // IsNotice keeps NoteOpened from counting the strip as something the learner has opened,
        // which would let a crowded place hide it.
        return strip.Object.Add(new DialogUI { IsNotice = true });
    }

    /// <summary>Makes a row look like a notice, and gives its text.</summary>
    public static Text AddNotice(Row strip)
    {
        (strip.Spacing, strip.Padding) = (Space.Small, new Edges(Space.Normal, (Metrics.Strip - TypeStyle.Body.Line) / 2));
        strip.Box.MaxWidth = (AppSettings.Features.VR ? 4 : 8) * Metrics.Column; // In the room, faces are beside it.
        strip.Object.Add<Background>().Surface = Surface.Strip;
        strip.AddIcon("info", colour: Palette.Accent);
        return strip.AddText("");
    }

    private static float WidthOf(UIType type) => type switch
    {
        UIType.Loading => 380,
        UIType.Error => 440,
        UIType.FitText => 520,
        _ => 400,
    };

    private static void AddLoading(DialogUI dialog)
    {
        var row = dialog.AddRow(Space.Wide);
        row.AddChild<Spinner>().Sized(Ring, Ring);
        row.AddColumn(Space.Hair).Grow().AddTexts();
        dialog.AddAnswers().EmphasisesLast = false;
    }

    private static void AddError(DialogUI dialog)
    {
        var row = dialog.AddRow(Space.Normal);
        // Keeps the icon beside the top of the texts, however many lines they take.
        row.Across = Align.Start;
        row.AddIcon("error", Metrics.IconLarge + 2, Palette.Negative);
        row.AddColumn(Space.Tiny).Grow().AddTexts();
        dialog.AddAnswers();
    }
}
