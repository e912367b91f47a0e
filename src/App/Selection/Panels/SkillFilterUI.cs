/*
 * Shows a switch for each content tag and answers with the IDs of those that are on. Apply reads
 * the switches only when its button is pressed and passes them on as the selection. Clear turns
 * them off and tells a listener of its own, without selecting anything.
 */
using Mirevo.Accounts;
using Mirevo.Selection.Cards;

namespace Mirevo.Selection.Panels;

/// <summary>The skills by which exercises can be found, all on one page.</summary>
public sealed class SkillFilterUI : SelectionPanel<IReadOnlyList<string>>
{
    private const string Terms = "dialog/content/exercises/filter";
    private const int PerRow = 3;

    /// <summary>
    /// In the order of ContentTags.Tags, which the answer keeps. Populate adds to this list and to
    /// the header without emptying them, so it is meant to run once per panel.
    /// </summary>
    private readonly List<FilterUI> _filters = [];
    private Action? _onCleared;

    /// <param name="chosen">The skills that count now.</param>
    public void Populate(IReadOnlyCollection<string> chosen)
    {
        SetTitle(Localisation.GetText($"{Terms}/title"), Localisation.GetText($"{Terms}/description"));
        Header.AddButton(Localisation.GetText($"{Terms}/clear"), Clear, ControlStyle.Quiet);
        Header.AddButton(Localisation.GetText($"{Terms}/show"), Apply, ControlStyle.Primary);
        var grid = AddPages().AddGrid(PerRow, Metrics.Gutter).FillAlong(Anchor.Top);
        foreach (string skill in ContentTags.Tags)
        {
            var filter = grid.AddChild<FilterUI>();
            filter.SetupFilter(skill, chosen.Contains(skill), Localisation.GetText($"tags/{skill}"));
            _filters.Add(filter);
        }
        Pagination.Setup();
    }

    /// <summary>Clearing counts at once, and the page stays.</summary>
    public void OnCleared(Action listener) => _onCleared = listener;

    /// <summary>
    /// With no filter on, this still answers, with an empty list.
    /// </summary>
    private void Apply() => Select([.. _filters.Where(static filter => filter.IsOn).Select(static filter => filter.ID)]);

    private void Clear()
    {
        foreach (var filter in _filters)
            filter.SetValue(false);
        _onCleared?.Invoke();
    }
}
