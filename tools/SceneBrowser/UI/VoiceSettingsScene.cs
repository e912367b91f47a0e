/*
 * Shows a settings panel over the meeting room, with a title, tabs, rows of settings and two
 * answers. Build stacks these parts in one column, and AddSettings gets each of its rows from
 * AddSetting and adds a control to it. The values are only examples: the close button, Cancel and
 * Apply all just destroy the panel.
 */
using Mirevo.Engine;

namespace Mirevo.SceneBrowser.UI;

public sealed class VoiceSettingsScene : DemoScene
{
    private const float ControlWidth = 264;

    public override string Name => "voice-settings";

    public override string About => "A page of settings with all kinds of controls.";

    public override void Build(World world)
    {
        MeetingRoom.Enter();
        var canvas = new SceneObject("Screen").Add<Canvas>();
        canvas.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        // With a spacing of 0, the gaps between the parts come from their own paddings.
        var panel = canvas.AddPanel(Surface.Panel, new Edges(32, 20, 32, 24), spacing: 0)
            .Sized(720, 496).Pin(Anchor.Top, y: 40);
        AddTitle(panel);
        AddTabs(panel);
        // Grows into the height left over, which keeps the answers at the lower edge of the panel.
        AddSettings(panel.AddColumn(padding: new Edges(0, Space.Normal, 0, 0)).Grow());
        var answers = panel.AddRow(Space.Small, Align.End);
        answers.AddButton("Cancel", panel.Object.Destroy);
        answers.AddButton("Apply", panel.Object.Destroy, ControlStyle.Primary);
    }

    private static void AddTitle(Column panel)
    {
        var title = panel.AddRow();
        // The cross itself stands in line with what is below, not its button.
        title.Padding = new Edges(0, 0, -10, Space.Small);
        title.AddText("Settings", TypeStyle.Title).Grow();
        title.AddIconButton("close", "Close", panel.Object.Destroy, ControlStyle.Bare);
    }

    private static void AddTabs(Column panel)
    {
        var tabs = panel.AddChild<TabBar>();
        tabs.IsEven = true;
        tabs.AddTab("Language", "language");
        tabs.AddTab("Voice", "mic");
        tabs.AddTab("Captions", "subtitles");
        tabs.AddTab("Accessibility", "accessibility_new");
        // Counts from 0, so this opens Voice. It is set once the tabs are there.
        tabs.Open = 1;
    }

    private static void AddSettings(Column column)
    {
        var microphone = AddSetting(column, "Microphone").AddChild<Dropdown>().Sized(ControlWidth, Metrics.Field);
        microphone.Options = ["Headset microphone", "Webcam"];
        // The height of 44 goes to the row and replaces the one from AddSetting; the width further
        // on goes to the meter.
        AddSetting(column, "Say a few words to test it").Sized(height: 44)
            .AddChild<LevelMeter>().Sized(ControlWidth).Level = 0.62f;
        column.AddDivider(Space.Tiny);
        AddSetting(column, "Volume of voices").AddChild<Slider>().Sized(ControlWidth).Value = 0.7f;
        column.AddDivider(Space.Tiny);
        AddSetting(column, "Understand my speech", "Turns your answers into text while you speak")
            .AddChild<Switch>().IsOn = true;
    }

    /// <summary>
    /// Returns the whole row and not the column of words, so a control added by the caller stands
    /// beside the words. As the words grow, they push it to the far end, where controls of the same
    /// width line up.
    /// </summary>
    private static Row AddSetting(Column column, string name, string? hint = null)
    {
        var row = column.AddRow().Sized(height: Metrics.SettingRow);
        var words = row.AddColumn().Grow();
        words.AddText(name);
        // Without a hint no second text is made, so the name stands alone in its column.
        if (hint is not null)
            words.AddText(hint, TypeStyle.Small, Palette.TextSoft);
        return row;
    }
}
