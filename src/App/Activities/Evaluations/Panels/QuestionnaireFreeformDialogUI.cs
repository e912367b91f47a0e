/*
 * Shows an open question with a text form, a counter for the characters left, and buttons to
 * dictate and to clear. BuildFooter puts these together and lends the form's submit button to the
 * base class; Fill then sets up the form and listens to it. ShowText and ShowDictation bring the
 * buttons in line with the text and the dictation after each change. Press hands the text back
 * once the form has accepted it.
 */
using Mirevo.UI;
using Mirevo.UI.Recording;
using Mirevo.UI.Typing;

namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>An open question, answered by typing or dictating.</summary>
public sealed class QuestionnaireFreeformDialogUI : EvaluationDialog<QuestionnaireFreeformData, string>
{
    private const string Terms = "dialog/questionnaire/freeform";
    private const int MaxAnswerLength = 1000;
    private const int Lines = 10;
    private const float Wide = 656;

    private FreeformTypeInFormHandler _form = null!;
    /// <summary>
    /// Counts characters; the counter in the header, which the base class keeps to itself, counts
    /// questions.
    /// </summary>
    private TextFieldCharactersCounter _counter = null!;
    private Dictation _dictation = null!;
    private Button _sayIt = null!;
    private Icon _microphone = null!;
    private LiveSign _live = null!;
    private Button _clear = null!;

    protected override float PanelWidth => Wide;

    /// <summary>
    /// Replaces the usual footer without calling it, so Remark is not set in this panel.
    /// </summary>
    protected override Button BuildFooter()
    {
        _form = this.AddChild<FreeformTypeInFormHandler>();
        _form.Field.Lines = Lines;
        _form.SetUpFreeformValidationFeedback(
            $"{Terms}/default",
            $"{Terms}/emptyWarning",
            $"{Terms}/invalidInput",
            $"{Terms}/placeHolderText",
            $"{Terms}/invalidInput/title",
            $"{Terms}/invalidInput/description");
        _counter = new TextFieldCharactersCounter(_form.Field, MaxAnswerLength, _form.Hints.AddText("", TypeStyle.BodySmall))
        {
            IntroString = Localisation.GetText($"{Terms}/charactersLeft"),
            TooLongString = Localisation.GetText($"{Terms}/charactersLeft/tooLong"),
        };
        _dictation = Object.Add(new Dictation { Field = _form.Field });
        _dictation.Toggled.Add(ShowDictation);
        _dictation.Toggled.Add(() => UserInterface.Of(World).Selection.Select(_form.Field.Object)); // Both ways at once.
        _sayIt = _form.Tools.AddButton("", _dictation.ToggleDictation, icon: "mic");
        // The icon is looked for even if it is inactive, because ShowDictation switches it off and
        // on later.
        _microphone = _sayIt.Object.FindInChildren<Icon>(inactive: true)!;
        _live = _sayIt.AddChild<LiveSign>();
        // Puts the live sign first in the button, where it takes turns with the microphone.
        _live.Object.SiblingIndex = 0;
        _clear = _form.Tools.AddButton(Localisation.GetText($"{Terms}/clear/button"), ClearAllText, ControlStyle.Quiet);
        return _form.SubmitButton;
    }

    protected override void Fill()
    {
        PopulateHeader(Data with { Description = "" }); // The form says it, or what is wrong.
        _form.Setup();
        if (!Dictation.CanDictate)
            _form.SetPanelTitleText(Localisation.GetText($"{Terms}/typeOnly"));
        _form.Field.Changed.Add(_ => ShowText());
        Button.Clicked.Add(Press); // The form has looked at the text before.
        ShowText();
        ShowDictation();
    }

    protected override void Press()
    {
        // The button can be pressed with a text that the form turns down; then the panel stays
        // open.
        if (!_form.Submitted)
            return;
        // Dictation ends before the text is read, as the panel closes next.
        _dictation.StopDictation();
        Continue(_form.GetText());
    }

    protected override void Update()
    {
        base.Update();
        // Asked again at each update, so the button comes and goes with the ability to dictate.
        _sayIt.Object.ActiveSelf = Dictation.CanDictate;
    }

    private void ShowText()
    {
        _counter.DisplayCharactersLeftMessage();
        Button.IsInteractable = _counter.GetCharactersLeft() >= 1 && _form.Field.Value.Length > 0;
        // Clearing is blocked during dictation, which writes into the same field.
        _clear.IsInteractable = _form.Field.Value.Length > 0 && !_dictation.IsDictating;
    }

    private void ShowDictation()
    {
        bool isOn = _dictation.IsDictating;
        _sayIt.Label.Value = Localisation.GetText(isOn ? $"{Terms}/sayItButton/stop" : $"{Terms}/sayItButton/start");
        (_microphone.Object.ActiveSelf, _live.Object.ActiveSelf) = (!isOn, isOn);
        // The clear button depends on the dictation as well as on the text.
        ShowText();
    }

    private void ClearAllText()
    {
        var question = new PopupOptions(
            Localisation.GetText($"{Terms}/clear/title"),
            Localisation.GetText($"{Terms}/clear/message"),
            Localisation.GetText($"{Terms}/clear/yes"),
            Localisation.GetText($"{Terms}/clear/no"));
        SystemUIManager.Show(SystemUIManager.UIType.FitText, question, callback: pressed =>
        {
            // Answer 0 is "yes", the first of the two given above. The panel may be gone by the
            // time the popup is answered, hence the second test.
            if (pressed == 0 && this.Exists())
                _form.Field.Value = "";
        });
    }
}
