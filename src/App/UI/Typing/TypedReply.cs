using Mirevo.Engine.UI.Typography;

namespace Mirevo.UI.Typing;

/// <summary>What a form needs while somebody waits for the answer: it is small and below the faces, and tells what was said last.</summary>
public static class TypedReply
{
    /// <summary>Two lines, with the question that comes last.</summary>
    private const int MostLetters = 140;

    public static Text AddLastWords(this BoxComponent panel, string words)
    {
        var text = panel.AddText(TextUtils.KeepLastSentences(words, MostLetters), TypeStyle.Label);
        (text.IsLiteral, text.MaxLines, text.Overflow) = (true, 2, Overflow.Ellipsis);
        return text;
    }

    /// <summary>A few lines to write on, and enter sends them.</summary>
    public static void MakeBrief(this FreeformTypeInFormHandler form)
    {
        (form.Field.Lines, form.Field.SendsOnEnter) = (3, true);
        form.Hints.Object.ActiveSelf = false; // It has none, and they would take room.
        form.Field.Submitted.Add(_ => form.SubmitButton.OnSubmit());
    }

    /// <summary>Leaves the faces free.</summary>
    public static void StandBelowFaces(this DialogUI panel)
    {
        (panel.Stage, panel.MakesWay) = (null, true);
        panel.Pin(Anchor.Bottom, y: Metrics.MarginY);
    }
}
