using System.Text.RegularExpressions;
using Mirevo.Engine.UI.Editing;

namespace Mirevo.UI;

/// <summary>A text field with its label, and a hint where the text has to look a certain way.</summary>
public sealed partial class UserInputItem : BoxComponent
{
    private const string EmailHint = "dialog/message/enterValidEmail";

    private Text _header = null!;
    private Text _message = null!;

    public TextField Field { get; private set; } = null!;

    public void Init(string headerText, TextKind validation)
    {
        _header.Value = headerText;
        Field.Kind = validation;
        CheckInputValid();
    }

    public string GetInput() => Field.Value;

    /// <summary>Empty takes the message away.</summary>
    public void SetMessage(string text)
    {
        _message.Value = text;
        // A hint that comes and goes keeps its room, or the form would jump while somebody types.
        _message.Object.ActiveSelf = text.Length > 0 || Field.Kind == TextKind.Email;
        // Nothing is wrong yet with a field that nobody has filled in.
        _message.Colour = GetInput().Length > 0 ? Palette.Negative : Palette.TextSoft;
    }

    /// <summary>Also brings the hint up to date.</summary>
    public bool CheckInputValid()
    {
        if (Field.Kind != TextKind.Email)
            return !string.IsNullOrWhiteSpace(GetInput());
        bool isValid = EmailAddress().IsMatch(GetInput());
        SetMessage(isValid ? "" : Localisation.GetText(EmailHint));
        return isValid;
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Hair;
        _header = this.AddText("", TypeStyle.LabelSmall);
        Field = this.AddChild<TextField>();
        _message = this.AddText("", TypeStyle.Small).Sized(height: TypeStyle.Small.Line);
        _message.Object.ActiveSelf = false;
    }

    [GeneratedRegex(@"^[\w\.\+\-]+@([a-zA-Z0-9\-]+\.)+[a-zA-Z]{2,}$", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex EmailAddress();
}
