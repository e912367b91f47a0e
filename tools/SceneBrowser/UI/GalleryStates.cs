/*
 * Draws a table with a row per control and a column per state, and poses each control as if it
 * were hovered, pressed, focused or disabled. Add goes through it from top to bottom: AddRow gets
 * one cell per state from AddCells, lets the given functions make their controls in it, and hands
 * each control to Pose. Steppers, text fields and tabs have loops of their own, because what they
 * set up depends on the state or because only a part of the control is posed.
 */
namespace Mirevo.SceneBrowser.UI;

/// <summary>The table of all controls in all states. They are live, too.</summary>
internal sealed class GalleryStates(Column page, GalleryTexts texts)
{
    private const float LabelWidth = 124;
    /// <summary>
    /// Five cells of 164 and the label of 124 make a row 944 wide, before any spacing.
    /// </summary>
    private const float CellWidth = 164;
    private const float FieldWidth = 144;
    private const float ButtonRow = 55;
    private const float ToggleRow = 43;

    /// <summary>
    /// Sets the order of the columns. The same words are the keys of the header texts and are
    /// compared in Pose, AddSteppers and AddTextFields, so a state renamed only here would be drawn
    /// like the normal one.
    /// </summary>
    private static readonly string[] _states = ["Normal", "Hover", "Pressed", "Focus", "Disabled"];

    public void Add()
    {
        AddHeader();
        AddRow("Primary button", ButtonRow, cell => cell.AddButton(texts["Continue"], Nothing, ControlStyle.Primary));
        AddRow("Secondary button", ButtonRow, cell => cell.AddButton(texts["Cancel"], Nothing));
        AddRow("Quiet button", ButtonRow, cell => cell.AddButton(texts["Transcript"], Nothing, ControlStyle.Quiet));
        AddRow("Danger button", ButtonRow, cell => cell.AddButton(texts["Delete"], Nothing, ControlStyle.Danger));
        AddRow("Icon button", ButtonRow, static cell => cell.AddIconButton("settings", "Settings", Nothing));
        AddRow("Toggle, off", ToggleRow, static cell => cell.AddChild<Switch>());
        AddRow("Toggle, on", ToggleRow, static cell => On(cell.AddChild<Switch>()));
        // Two functions, so each cell holds an empty and a ticked box side by side, both in the
        // same state.
        AddRow("Check box", ToggleRow, static cell => cell.AddChild<CheckBox>(), static cell => On(cell.AddChild<CheckBox>()));
        AddRow("Slider", height: 47, static cell => cell.AddChild<Slider>());
        AddSteppers();
        AddRow("Dropdown", ButtonRow, static cell => Languages(cell.AddChild<Dropdown>()));
        AddTextFields();
        AddTabs();
        AddRow("Card", height: 79, AddCard);
        AddRow("Answer", height: 63, AddAnswer);
    }

    /// <summary>
    /// The controls can really be clicked, so they need a handler, but a click should change
    /// nothing in the gallery.
    /// </summary>
    private static void Nothing()
    {
    }

    /// <summary>
    /// Gives the toggle back so that a row's lambda can make it and switch it on in one expression.
    /// </summary>
    private static Toggle On(Toggle toggle)
    {
        toggle.SetQuietly(true);
        return toggle;
    }

    private static Dropdown Languages(Dropdown dropdown)
    {
        dropdown.Options = ["English", "Deutsch", "العربية"];
        return dropdown.Sized(FieldWidth, Metrics.Field);
    }

    /// <summary>Shows the control as if somebody were at it.</summary>
    private static void Pose(Control control, string state)
    {
        // A pressed control gets the enter first and then the press, in the order a real pointer
        // would send them.
        if (state is "Hover" or "Pressed")
            control.OnPointerEnter(default);
        if (state == "Pressed")
            control.OnPointerDown(default);
        if (state == "Focus")
            control.OnSelect(byKeyboard: true);
        // Comes after the poses and runs for every state; only Disabled gives false. The line
        // below it touches sliders alone, as the cast yields null for other controls.
        control.IsInteractable = state != "Disabled";
        (control as Slider)?.SetQuietly(0.6f);
    }

    private void AddHeader()
    {
        var row = page.AddRow();
        row.Padding = new Edges(0, 27, 0, 6);
        row.AddChild<Box>().Sized(LabelWidth);
        foreach (string state in _states)
            row.AddText(texts[state], TypeStyle.Small, Palette.TextSoft).Sized(CellWidth);
        page.AddDivider();
    }

    /// <summary>
    /// Calls each function once per state, so one function makes five separate controls, and two
    /// put two controls into each cell.
    /// </summary>
    private void AddRow(string name, float height, params Func<Component, Control>[] controls)
    {
        foreach (var (cell, state) in AddCells(name, height))
        {
            foreach (var add in controls)
                Pose(add(cell), state);
        }
    }

    private List<(Row Cell, string State)> AddCells(string name, float height)
    {
        var row = page.AddRow().Sized(height: height);
        row.AddText(texts[name], TypeStyle.BodySmall, Palette.TextSoft).Sized(LabelWidth);
        // The divider goes to the page, below the row. The cells made next go into the row, so
        // they still stand above it.
        page.AddDivider();
        // The spread runs the lazy Select here and once, so the cells are made in the order of
        // _states and not while a caller loops.
        return [.. _states.Select(state => (row.AddRow(spacing: 6).Sized(CellWidth), state))];
    }

    private void AddSteppers()
    {
        foreach (var (cell, state) in AddCells("Stepper", ButtonRow))
        {
            var stepper = cell.AddChild<Stepper>();
            stepper.Value = 3;
            stepper.IsInteractable = state != "Disabled";
            // Hover, press and focus go to the second button inside the stepper, so at least two
            // must be found. Disabled belongs to the stepper as a whole and was set above.
            if (state != "Disabled")
                Pose(stepper.Object.FindAllInChildren<Button>()[1], state);
        }
    }

    private void AddTextFields()
    {
        foreach (var (cell, state) in AddCells("Text field", ButtonRow))
        {
            var field = cell.AddChild<TextField>().Sized(FieldWidth, Metrics.Field);
            field.Placeholder = texts["Your name"];
            // Normal and Hover stay empty and show the placeholder; Pressed, Focus and Disabled
            // show a filled field.
            if (state is not ("Normal" or "Hover"))
                field.Value = "Robin";
            Pose(field, state);
        }
    }

    private void AddTabs()
    {
        foreach (var (cell, state) in AddCells("Tab", ButtonRow))
        {
            var bar = cell.AddChild<TabBar>();
            // No tab has the index -1, so the single tab shows its posed state and not that of the
            // open one.
            bar.Open = -1;
            Pose(bar.AddTab(texts["Captions"]), state);
        }
    }

    /// <summary>
    /// Returns the button and not its texts, as that is the control Pose has to act on.
    /// </summary>
    private Control AddCard(Component cell)
    {
        var card = cell.AddButton(ControlStyle.Card, Nothing).Sized(FieldWidth, 64);
        card.Object.Add<Column>().Padding = new Edges(Metrics.CardPadding, Space.Small);
        card.AddText(texts["Pace"], TypeStyle.Heading);
        card.AddText(texts["142 a minute"], TypeStyle.Small, Palette.TextSoft);
        return card;
    }

    private Control AddAnswer(Component cell)
    {
        var answer = cell.AddButton(ControlStyle.Card, Nothing).Sized(FieldWidth, Metrics.Strip);
        // The row lies on the button's own object, so the key hint and the words stand side by
        // side.
        var row = answer.Object.Add<Row>();
        (row.Padding, row.Spacing) = (new Edges(Space.Small, 0), 10);
        answer.AddKeyHint("1");
        answer.AddText(texts["Yes, please"]);
        return answer;
    }
}
