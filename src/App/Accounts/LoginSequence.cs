/*
 * Builds a login dialog and then repeats one round until the answer is Ok: wait for the button,
 * send both entries to the reporting handler, wait for its callback. PreTimeline creates the
 * controls that TimelineCR uses, so it has to run first. The button and the callback only store a
 * value, and the routine waits for it.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Editing;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Accounts;

/// <summary>Signs the learner in with e-mail address and password, and stays until that has worked.</summary>
public sealed class LoginSequence : Sequence
{
    private DialogUI _dialog = null!;
    private UserInputUI _form = null!;
    private Text _error = null!;
    private Spinner _spinner = null!;
    private bool _isSubmitted;

    public override bool AllowUserSkip() => false;

    protected override void PreTimeline()
    {
        AppSettings.HardPauseAllowed = false;
        _dialog = Object.Add<DialogStage>().Fill().AddDialog<DialogUI>("Login");
        _dialog.AddText(Text("title"), TypeStyle.Title);
        _dialog.AddText(Text("text"), colour: Palette.TextSoft);
        _form = _dialog.AddColumn(padding: new Edges(0, Space.Small)).AddChild<UserInputUI>();
        _error = _dialog.AddText(Text("failed"), colour: Palette.Negative);
        _error.Object.ActiveSelf = false;
        var row = _dialog.AddRow(Space.Small, Align.End);
        _spinner = row.AddChild<Spinner>().Sized(Metrics.IconLarge, Metrics.IconLarge);
        _spinner.Object.ActiveSelf = false;
        _form.ContinueButton = row.AddButton(Text("submitButton"), () => _isSubmitted = true, ControlStyle.Primary);
        _form.Populate([Text("email"), Text("password")], [TextKind.Email, TextKind.Password]);
    }

    protected override IEnumerator TimelineCR()
    {
        yield return _dialog.ShowCR();
        ResultCode? result = null;
        while (result != ResultCode.Ok)
        {
            // Cleared in each round, or the press that led to a failed attempt would send the form
            // again at once.
            _isSubmitted = false;
            yield return Wait.Until(() => _isSubmitted);
            SetBusy(true);
            string[] entered = _form.GetInputFieldValue();
            // Null means that no answer has come yet. A failed attempt's code left in here would
            // end the wait below before the new answer.
            result = null;
            // The indices follow the order given to Populate: 0 is the e-mail address, 1 the
            // password.
            ReportingManager.Handler.SignIn(entered[0], entered[1], "", answer => result = answer);
            yield return Wait.Until(() => result is not null);
            SetBusy(false);
            // Set after SetBusy, which hides the error in both directions.
            _error.Object.ActiveSelf = result != ResultCode.Ok;
        }
        yield return _dialog.HideCR();
        MVLogger.Log("Logged in", LogClassification.Step);
    }

    private static string Text(string term) => Localisation.GetText($"dialog/login/{term}");

    private void SetBusy(bool isBusy)
    {
        _error.Object.ActiveSelf = false;
        _spinner.Object.ActiveSelf = isBusy;
        if (isBusy)
            _form.ContinueButton!.IsInteractable = false;
        else
            _form.Check();
    }
}
