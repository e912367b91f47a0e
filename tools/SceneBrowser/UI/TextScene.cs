/*
 * Shows what text can do in three columns of equal width: rich text in three scripts, text that
 * shrinks, is cut or flows on, and fields to type into. Build makes the page and gives one column
 * each to AddTexts, AddColumns and AddFields. The sample strings are shared constants, and Advice
 * appears in both of the first two columns.
 */
using Mirevo.Engine;
using Mirevo.Engine.UI.Editing;
using Mirevo.Engine.UI.Typography;

namespace Mirevo.SceneBrowser.UI;

public sealed class TextScene : DemoScene
{
    private const float ColumnWidth = 290;

    /// <summary>
    /// The tags are part of the example: bold, colours, indents and a link. A change here shows in
    /// three places, the full text, the one cut to two lines and the flowing one.
    /// </summary>
    private const string Advice =
        "Most of them came in the <b>first twenty seconds</b>, while you were still looking for your example. "
        + "Once you had it, you <color=#7BDCA6>spoke freely</color>.\n"
        + "<color=#FF9416>•</color><indent=5%>Take a breath before the first word. A pause feels long only to you.</indent>\n"
        + "<color=#FF9416>\u9998</color><indent=5%>Read <link=\"more\"><#FF9416><u>what others do</u></color></link>.</indent>";

    /// <summary>
    /// Holds a number and a name in Latin letters among right-to-left words, so both directions
    /// meet in one paragraph.
    /// </summary>
    private const string Arabic =
        "ثلاثة أشخاص ووظيفة واحدة وأنت. تدرّب على أن تبقى <b>واضحًا وودودًا</b> حين تأتيك الأسئلة من كل جانب.\n"
        + "<color=#FF9416>•</color><indent=5%>تدرّب 25 دقيقة كل يوم مع Mirevo، ثم اقرأ التقرير.</indent>";

    /// <summary>
    /// Has no spaces between its words, so lines have to break without them.
    /// </summary>
    private const string Chinese =
        "今天我们来练习面试。请先介绍一下你自己，然后说说你为什么<b>想要这份工作</b>。";

    public override string Name => "text";

    public override string About => "Rich text in three scripts, columns, and fields to type into.";

    public override void Build(World world)
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.AddChild<Background>().Fill().Surface = new Surface(Palette.PanelSolid, 0);
        var page = canvas.AddRow(Space.Huge).Fill(new Edges(Metrics.MarginX, Metrics.MarginY));
        page.Across = Align.Start;
        AddTexts(page.AddColumn(Space.Normal).Sized(ColumnWidth));
        AddColumns(page.AddColumn(Space.Normal).Sized(ColumnWidth));
        AddFields(page.AddColumn(Space.Normal).Sized(ColumnWidth));
    }

    private static void AddTexts(Column column)
    {
        var clicked = column.AddText("A link tells here that it was clicked.", TypeStyle.Small, Palette.TextSoft);
        var advice = column.AddText(Advice);
        // The handler writes into the line made above the advice, which therefore has to exist
        // first.
        advice.Object.Add<TextLinks>().Clicked.Add(link => clicked.Value = $"Clicked: {link}");
        // Set on this text's own box and not on the column, so the other texts keep their
        // direction.
        column.AddText(Arabic).Box.Direction = Direction.RightToLeft;
        column.AddText(Chinese);
    }

    private static void AddColumns(Column column)
    {
        // The box of 160 by 30 is small for a title on purpose. The text may shrink to fit, down
        // to a size of 10.
        var fitting = column.AddText("This shrinks until it fits", TypeStyle.Title).Sized(160, 30);
        fitting.SmallestSize = 10;
        var cut = column.AddText(Advice);
        (cut.MaxLines, cut.Overflow) = (2, Overflow.Ellipsis);
        var row = column.AddRow(Space.Normal);
        row.Across = Align.Start;
        // Only the first text has words. The empty ones take on what does not fit into the one
        // before.
        List<Text> columns = [row.AddText(Advice), row.AddText(""), row.AddText("")];
        foreach (var part in columns)
            part.Sized(88, 130).Overflow = Overflow.Cut;
        // Comes after the sizes are set, since they decide how much each part can hold.
        Text.Flow(columns);
    }

    /// <summary>
    /// Most lines use the field that AddField returns to show one thing more, such as an error, a
    /// limit of 3 or a height of 4 lines.
    /// </summary>
    private static void AddFields(Column column)
    {
        AddField(column, "Your name", TextKind.Name);
        AddField(column, "E-mail", TextKind.Email).Error = "This address has no @, so nothing would reach you there.";
        AddField(column, "Age", TextKind.WholeNumber).Limit = 3;
        AddField(column, "Password", TextKind.Password).Value = "secret";
        AddField(column, "What would you answer?", TextKind.Any).Lines = 4;
    }

    private static TextField AddField(Column column, string placeholder, TextKind kind)
    {
        var field = column.AddChild<TextField>();
        (field.Placeholder, field.Kind) = (placeholder, kind);
        return field;
    }
}
