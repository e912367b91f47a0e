/*
 * Builds the pad from top to bottom: heading, code row, digit keys and the two actions. The
 * buttons call the same typing methods as the computer's keyboard, and those read _outputs to
 * limit, check and split the code. AddOutput puts its cells into the row that Build makes, so it
 * can only be called after Build, once for each part of the code.
 */
using Mirevo.Controls;

namespace Mirevo.UI;

// What the pad consists of. What is added to it later stands below the buttons.
public partial class KeyboardUI
{
    private const float PanelWidth = 376;
    private const float KeyHeight = 36;

    /// <summary>
    /// In reading order: ShowResult deals the characters out part by part, and the sums of the
    /// limits bound the whole code.
    /// </summary>
    private readonly List<OutputConfig> _outputs = [];
    private Row _code = null!;

    /// <summary>A part of the code, and how many characters it has.</summary>
    private sealed record OutputConfig(CodeField Output, int MinChar, int MaxChar);

    /// <summary>Stands above the code.</summary>
    public Column Heading { get; private set; } = null!;

    /// <summary>
    /// Locked by ShowResult while the code is not valid. Validate checks again, because the Enter
    /// key reaches it without this button.
    /// </summary>
    public Button ValidateButton { get; private set; } = null!;

    public Button BackspaceButton { get; private set; } = null!;

    public Button CancelButton { get; private set; } = null!;

    public void AddOutput(int minChar = 4, int maxChar = 4)
    {
        // Goes before each part but the first: two parts of 4 show a dash between them, which
        // never enters Result.
        if (_outputs.Count > 0)
            _code.AddChild<Background>("Dash").Sized(8, 2).Surface = new Surface(Palette.ControlLine, 0);
        var field = _code.AddChild<CodeField>();
        field.AddCells(maxChar);
        _outputs.Add(new OutputConfig(field, minChar, maxChar));
    }

    protected override void Build()
    {
        base.Build();
        var panel = Object.Add<Column>();
        (panel.Padding, panel.Spacing) = (Space.Huge, Space.Small);
        panel.Sized(PanelWidth);
        Object.Add<Background>().Surface = Surface.Panel;
        Heading = this.AddColumn(Space.Hair, new Edges(0, 0, 0, Space.Tiny));
        _code = this.AddRow(Space.Tiny);
        _code.Box.Direction = Direction.LeftToRight; // As digits are read in every language.
        AddKeys();
        var actions = this.AddColumn(Space.Hair);
        ValidateButton = actions.AddButton("", Validate, ControlStyle.Primary);
        CancelButton = actions.AddButton("", Cancel, ControlStyle.Quiet);
    }

    private void AddKeys()
    {
        var keys = this.AddGrid(columns: 3, Space.Tiny);
        keys.Box.Direction = Direction.LeftToRight;
        for (int digit = 1; digit <= 9; digit++)
            AddKey(keys, $"{digit}");
        // Fills the first place of the last row, so that 0 comes under 8 and backspace under 9.
        keys.AddChild<Box>("Gap");
        AddKey(keys, "0");
        BackspaceButton = keys.AddIconButton("arrow_back", "icons/delete", Backspace, ControlStyle.Secondary)
            .Sized(height: KeyHeight);
    }

    private void AddKey(Grid keys, string key)
    {
        var button = keys.AddButton(key, () => KeyPressed(key)).Sized(height: KeyHeight);
        button.Object.GetOrAdd<MVButton>().PlaySoundEffect = false; // Typing clicks already.
    }
}
