/*
 * Ties each panel type to the template that builds it and to the panels on either side of it by
 * default. PanelFlow looks a request up with Find, runs the template as an activity and hands
 * NextPanel on in the SelectorData. PreviousPanel counts only where neither the trail, the request
 * nor kiosk mode decides the way back. A type without an entry gives null, which PanelFlow logs
 * before it requests another panel.
 */
using Mirevo.Selection.Handlers;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Selection;

/// <summary>What makes a panel, and where it leads by itself. Categories that lead to a panel without a setup are not offered.</summary>
internal sealed record PanelSetup(Template PanelTemplate, PanelType NextPanel, PanelType PreviousPanel)
{
    /// <summary>
    /// Modules and ModulesFlat share one handler, which gets the panel type in its SelectorData.
    /// None as a neighbour means that the table names no panel on that side.
    /// </summary>
    private static readonly Dictionary<PanelType, PanelSetup> _all = new()
    {
        [PanelType.Categories] = Make<CategorySelectorHandler>(PanelType.None, PanelType.None),
        [PanelType.Series] = Make<SeriesSelectorHandler>(PanelType.Modules, PanelType.Categories),
        [PanelType.Modules] = Make<ModuleSelectorHandler>(PanelType.Checkpoints, PanelType.Series),
        [PanelType.ModulesFlat] = Make<ModuleSelectorHandler>(PanelType.Checkpoints, PanelType.Categories),
        [PanelType.ClassView] = Make<ClassViewSelectorHandler>(PanelType.Checkpoints, PanelType.None),
        [PanelType.Courses] = Make<CourseSelectorHandler>(PanelType.Units, PanelType.Categories),
        [PanelType.Units] = Make<CourseUnitSelectorHandler>(PanelType.Checkpoints, PanelType.Courses),
        [PanelType.Exercises] = Make<ExerciseSelectorHandler>(PanelType.Checkpoints, PanelType.Categories),
        [PanelType.Simulators] = Make<SimulatorSelectorHandler>(PanelType.Customisations, PanelType.Categories),
        [PanelType.Customisations] = Make<CustomisationSelectorHandler>(PanelType.Checkpoints, PanelType.Simulators),
        [PanelType.CustomisedUnits] = Make<CustomisedUnitsSelectorHandler>(PanelType.Checkpoints, PanelType.Categories),
        [PanelType.Checkpoints] = Make<CheckpointSelectorHandler>(PanelType.AvatarSelection, PanelType.Categories),
        [PanelType.AvatarSelection] = Make<AvatarSelectorHandler>(PanelType.OutfitSelection, PanelType.Checkpoints),
        [PanelType.OutfitSelection] = Make<OutfitSelectorHandler>(PanelType.None, PanelType.Checkpoints),
    };

    /// <summary>Null for a panel that does not exist.</summary>
    public static PanelSetup? Find(PanelType type) => _all.GetValueOrDefault(type);

    /// <summary>
    /// The template takes its name from the handler's type, so two entries with the same handler
    /// have templates of the same name.
    /// </summary>
    private static PanelSetup Make<T>(PanelType next, PanelType previous) where T : ActivityHandler, new() => new(
        new Template(typeof(T).Name, static root =>
        {
            root.Add<Box>().Fill();
            root.Add<T>();
        }),
        next,
        previous);
}
