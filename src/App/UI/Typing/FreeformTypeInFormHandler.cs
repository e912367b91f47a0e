using System.Collections;
using SkiaSharp;

namespace Mirevo.UI.Typing;

/// <summary>
/// A form for an answer that is typed instead of said. A line above the field says what to do, or what is wrong. The
/// owner waits for <see cref="Submitted"/>.
/// </summary>
public sealed class FreeformTypeInFormHandler : BoxComponent
{
    private const int Lines = 6;

    private FreeformValidationFeedback _feedback = new();
    private Icon _warning = null!;
    private Text _title = null!;
    private Button _submit = null!;
    private string _normalTitle = "";
    private string _text = "";

    /// <summary>The answer was accepted. Another one that is empty or wrong takes that back.</summary>
    public bool Submitted { get; private set; }

    /// <summary>An empty answer is one, too.</summary>
    public bool TakesSilence { get; set; }

    public SKColor DefaultMessageColour { get; set; } = Palette.TextSoft;

    public SKColor WarningMessageColour { get; set; } = Palette.Negative;

    public TextField Field { get; private set; } = null!;

    public Button SubmitButton => _submit;

    /// <summary>Below the field: for hints such as how much can still be written.</summary>
    public Column Hints { get; private set; } = null!;

    /// <summary>At the start of the line that ends with the submit button: for other things to do with the text.</summary>
    public Row Tools { get; private set; } = null!;

    public static bool IsValidInputText(string? inputText) => !string.IsNullOrEmpty(inputText) && FreeformCharacters.Allow(inputText);

    /// <summary>The accepted answer.</summary>
    public string GetText() => _text;

    /// <summary>Other terms than the usual ones. An empty one stays as it is by default.</summary>
    public void SetUpFreeformValidationFeedback(
        string defaultTitle = "",
        string emptyWarning = "",
        string invalidInput = "",
        string placeholderText = "",
        string invalidInputTitle = "",
        string invalidInputDescription = "")
    {
        var usual = new FreeformValidationFeedback();
        _feedback = new FreeformValidationFeedback
        {
            DefaultTitle = Choose(defaultTitle, usual.DefaultTitle),
            EmptyWarning = Choose(emptyWarning, usual.EmptyWarning),
            InvalidInput = Choose(invalidInput, usual.InvalidInput),
            PlaceholderText = Choose(placeholderText, usual.PlaceholderText),
            InvalidInputTitle = Choose(invalidInputTitle, usual.InvalidInputTitle),
            InvalidInputDescription = Choose(invalidInputDescription, usual.InvalidInputDescription),
        };

        static string Choose(string term, string usual) => term.Length > 0 ? term : usual;
    }

    /// <summary>Makes the form ready for a new answer.</summary>
    public void Setup()
    {
        (Submitted, _text, Field.Value) = (false, "", "");
        Field.Placeholder = Localisation.GetText(_feedback.PlaceholderText);
        SetPanelTitleText("");
    }

    /// <param name="text">Empty for the usual one.</param>
    public void SetPanelTitleText(string text)
    {
        _normalTitle = text.Length > 0 ? text : Localisation.GetText(_feedback.DefaultTitle);
        ShowNormalTitle();
    }

    /// <param name="text">Empty for the warning that fits.</param>
    public void SetPanelTitleTextToWarning(string text)
    {
        string usual = _text.Length == 0 ? _feedback.EmptyWarning : _feedback.InvalidInput;
        _warning.Object.ActiveSelf = true;
        (_title.Value, _title.Colour) = (text.Length > 0 ? text : Localisation.GetText(usual), WarningMessageColour);
        _warning.Colour = WarningMessageColour;
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Normal;
        var title = this.AddRow(Space.Tiny);
        _warning = title.AddIcon("error", Metrics.IconSmall);
        _title = title.AddText("").Grow();
        Field = this.AddChild<TextField>();
        (Field.Lines, Field.KeepsSelection) = (Lines, true);
        Field.Changed.Add(ForgetWarning);
        Hints = this.AddColumn();
        var actions = this.AddRow(Space.Small);
        Tools = actions.AddRow(Space.Small).Grow();
        _submit = actions.AddButton(
            Localisation.GetText("dialog/voiceAltInput/button/submit"), ValidateAndSubmitForm, ControlStyle.Primary);
        SetPanelTitleText("");
    }

    /// <summary>Typing can begin at once, each time that the form opens.</summary>
    protected override void OnEnable() => StartRoutine(FocusCR());

    private IEnumerator FocusCR()
    {
        yield return null; // The field is not switched on yet.
        UserInterface.Of(World).Selection.Select(Field.Object);
    }

    private void ShowNormalTitle()
    {
        _warning.Object.ActiveSelf = false;
        (_title.Value, _title.Colour) = (_normalTitle, DefaultMessageColour);
    }

    private void ForgetWarning(string newValue)
    {
        if (!string.IsNullOrWhiteSpace(newValue))
            ShowNormalTitle();
    }

    private void ValidateAndSubmitForm()
    {
        string input = Field.Value.Trim();
        Submitted = IsValidInputText(input) || (TakesSilence && input.Length == 0);
        if (Submitted)
        {
            _text = input;
            ShowNormalTitle();
            return;
        }
        SetPanelTitleTextToWarning(Localisation.GetText(input.Length == 0 ? _feedback.EmptyWarning : _feedback.InvalidInput));
        if (input.Length > 0)
            Explain();
    }

    private void Explain() => SystemUIManager.Show(SystemUIManager.UIType.Error, new PopupOptions(
        Localisation.GetText(_feedback.InvalidInputTitle),
        Localisation.GetText(_feedback.InvalidInputDescription),
        Localisation.GetText("dialog/voiceAltInput/tryAgain")));
}
