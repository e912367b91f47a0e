/*
 * Shows one made-up unit with nine checkpoints, which between them cover several categories and
 * progress states. The steps pick the layout: each stores a menu type and refills, and Show passes
 * that type to a new panel. The checkpoints stay the same, so only the layout differs from step to
 * step.
 */
using Mirevo.Core.Texts;
using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using static Mirevo.Sessions.Session;

namespace Mirevo.SceneBrowser.Menu;

public sealed class CheckpointsScene : MenuScene
{
    /// <summary>
    /// Starts as the enum's zero value, and outlasts a language change because it is kept here and
    /// not in the panel.
    /// </summary>
    private CheckpointMenuType _menuType;

    public override string Name => "checkpoints";

    public override string About => "Where a unit can begin, in all states and layouts.";

    /// <summary>
    /// One step for each value of the enum, named after it, so a new menu type gets its step
    /// without a change here.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. base.Steps,
        .. Enum.GetValues<CheckpointMenuType>().Select(type => new DemoStep($"{type}", () =>
        {
            _menuType = type;
            Refill();
        })),
    ];

    protected override void Show(Canvas canvas)
    {
        var panel = canvas.AddChild<CheckpointSelectionUI>();
        var unit = new UnitDescription
        {
            Title = Localisation.GetText("demo/panel/name"),
            Description = Localisation.GetText("demo/panel/description"),
            Image = PictureOf("panel-interview"),
            Duration = 25,
            CaptionsAvailable = true,
        };
        panel.Populate(unit, _menuType,
        [
            Make(1, CheckpointCategory.Reflection, CheckpointProgressState.Passed),
            Make(2, CheckpointCategory.Conversation, CheckpointProgressState.Complete),
            Make(3, CheckpointCategory.Monologue, CheckpointProgressState.Complete),
            Make(4, CheckpointCategory.Conversation, CheckpointProgressState.Passed) with { IsNext = true },
            Make(5, CheckpointCategory.Conversation, CheckpointProgressState.NotPassed) with { IsWithoutVoice = true },
            Make(6, CheckpointCategory.Observation, CheckpointProgressState.NotPassed),
            Make(7, CheckpointCategory.BodyLanguage, CheckpointProgressState.NotPassed),
            Make(8, CheckpointCategory.Reflection, CheckpointProgressState.Disabled),
            Make(9, CheckpointCategory.Generic, CheckpointProgressState.NotPassed),
        ]);
        // Only the modular layout gets these two extra buttons; their actions are empty, as the
        // scene has no unit to start.
        if (_menuType == CheckpointMenuType.Modular)
        {
            panel.AddWay("play_arrow", Localisation.GetText("checkpointButtons/playAll"), static () => { });
            panel.AddWay("timer", Localisation.GetText("checkpointButtons/special"), static () => { });
        }
        panel.OnCancel(static () => { });
        panel.Show();
    }

    /// <summary>
    /// There are six demo titles, so higher numbers begin again: 6 gives "demo/checkpoint6", 7
    /// gives (7 - 1) % 6 + 1 = 1, and 9 gives 3. The number itself, shown as text, does not wrap.
    /// </summary>
    private static CheckpointDescription Make(int number, CheckpointCategory category, CheckpointProgressState state) =>
        new($"{number}", Localisation.GetText($"demo/checkpoint{(number - 1) % 6 + 1}"), category, state);
}
