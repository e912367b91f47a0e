/*
 * Builds a dialog with a form for a name and an e-mail address, and a keyboard on the screen to
 * fill it in. BuildParts adds the input and keyboard managers, then the dialog and its form, and
 * shows the dialog last. The steps play the user: Select picks a field and Press submits a button.
 */
using Mirevo.Controls;
using Mirevo.Engine;
using Mirevo.Engine.UI.Editing;
using Mirevo.UI;
using Mirevo.UI.Keyboards;

namespace Mirevo.SceneBrowser.UI;

public sealed class KeyboardScene : ApplicationScene
{
    private UserInputUI _form = null!;
    private Text _result = null!;
    private DialogUI _dialog = null!;

    public override string Name => "keyboard";

    public override string About => "A form to fill in with the mouse or a finger alone.";

    /// <summary>
    /// The spread adds one step per letter of "Robin". Case is ignored, so the step for "o" finds
    /// its key whether that reads "o" or "O".
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Name", () => Select(0)),
        new("Capitals", static () => Press(static button => button.Term == "keyboard/shift")),
        .. "Robin".Select(static letter => new DemoStep($"{letter}", () => Press(button => string.Equals(button.Word, $"{letter}", StringComparison.OrdinalIgnoreCase)))),
        new("E-mail", () => Select(1)),
        new("Signs", static () => Press(static button => button.Word is "123" or "abc")),
        new("Close", static () => KeyboardManager.Instance?.Close()),
    ];

    protected override void BuildParts(World world)
    {
        AddBackdrop();
        new SceneObject("Managers").Add<NoVR_Input>();
        new SceneObject("Keyboard").Add<KeyboardManager>();
        var stage = DialogStage.AddTo(new SceneObject("Screen"), order: 0);
        _dialog = stage.AddDialog<DialogUI>("Form", 560);
        _dialog.AddText("Join the class", TypeStyle.Title);
        _result = _dialog.AddText("Your teacher will see both.", colour: Palette.TextSoft);
        _form = _dialog.AddChild<UserInputUI>();
        var answers = _dialog.AddRow(Space.Small, Align.End);
        // The form is read at the click, not here. Index 0 is the name, which comes first in
        // Populate.
        _form.ContinueButton = answers.AddButton("Join", () => _result.Value = $"Welcome, {_form.GetInputFieldValue()[0]}!", ControlStyle.Primary);
        _form.Populate(["Name", "E-mail"], [TextKind.Any, TextKind.Email]);
        // Has to follow Populate, which gives the form its fields. Inactive ones are included, as
        // the dialog is not shown yet.
        foreach (var field in _dialog.Object.FindAllInChildren<TextField>(inactive: true))
            field.Object.Add<InputFieldManager>();
        _dialog.Show();
    }

    /// <summary>
    /// Takes the first button that matches, and does nothing if there is none.
    /// </summary>
    private static void Press(Predicate<Button> isIt) => World.Current.Scenes.FindAll<Button>().Find(isIt)?.OnSubmit();

    /// <summary>
    /// Counts the dialog's fields from 0, so 1 is the e-mail address.
    /// </summary>
    private void Select(int field) =>
        UserInterface.Of(World.Current).Selection.Select(_dialog.Object.FindAllInChildren<TextField>()[field].Object);
}
