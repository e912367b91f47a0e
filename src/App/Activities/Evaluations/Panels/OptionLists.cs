namespace Mirevo.Activities.Evaluations.Panels;

internal static class OptionLists
{
    /// <summary>The room for answers to choose from, which scrolls if there are many.</summary>
    public static Column AddOptionList(this EvaluationDialog dialog)
    {
        dialog.AddChild<Box>().Sized(height: Space.Small);
        var list = dialog.AddChild<ScrollView>().Content;
        list.Spacing = Space.Tiny;
        return list;
    }
}
