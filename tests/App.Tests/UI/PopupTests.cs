/*
 * Shows one dialog with two answers and checks when it takes input, alone or among popups on other
 * layers. Whatever it reports goes into one list: an answer as its index, so "Two" is heard as
 * "1", and "done" once a flow that waited for the dialog goes on. The order in that list is what
 * most checks compare. Time passes only in App.Run and App.RunFrame, so clicks can be placed at an
 * exact moment of opening or closing.
 */
using System.Collections;
using Mirevo.Controls;
using Mirevo.Engine.Input;
using Mirevo.UI;

namespace Mirevo.App.Tests.UI;

public sealed class PopupTests : IDisposable
{
    private readonly PopupApp _popups = new();
    private readonly List<string> _heard = [];
    private readonly DialogUI _dialog;

    public PopupTests()
    {
        _dialog = _popups.Screen.AddDialog<DialogUI>("Dialog");
        _dialog.Layer = PopupUI.Layers.Application;
        _dialog.AddTexts();
        _dialog.AddAnswers();
        _dialog.Populate("Title", "Text", "One", "Two");
        _dialog.OnSelection(_heard.Add);
    }

    private TestApp App => _popups.App;

    public void Dispose() => _popups.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APopupBelowAHigherLayerIsDeadUntilThatIsGone(bool inHardPause)
    {
        // Popups have to open, close and answer in a hard pause as well, so the same steps run in
        // both states.
        PauseControl.SetHard(inHardPause);
        _dialog.Show();
        var higher = _popups.Screen.AddDialog<DialogUI>("Higher", width: 100);
        higher.Layer = PopupUI.Layers.System;
        higher.Show();
        App.Run(0.5);
        Assert.False(_dialog.IsTopLayer());
        // Click aims at the button itself, whatever lies over it, so an empty list means that the
        // press did not get through.
        _popups.Click("Two");
        Assert.Empty(_heard);

        higher.Hide();
        App.Run(0.5);
        Assert.True(_dialog.IsTopLayer());
        _popups.Click("Two");
        Assert.Equal(["1"], _heard);
    }

    [Fact]
    public void PopupsThatAreDestroyedOrSwitchedOffLeaveTheirLayer()
    {
        var others = _popups.Screen.AddChild<Box>("Others");
        var switchedOff = AddSystemPopup(others);
        var destroyed = AddSystemPopup(others);
        _dialog.Show();
        Assert.False(_dialog.IsTopLayer());
        switchedOff.Object.ActiveSelf = false;
        // One system popup is still up, and one is enough to keep the dialog from the top.
        Assert.False(_dialog.IsTopLayer());
        destroyed.Object.DestroyNow();
        Assert.True(_dialog.IsTopLayer());

        AddSystemPopup(others);
        // Here the parent is switched off and not the popup itself, which has to count just the
        // same.
        others.Object.ActiveSelf = false;
        Assert.True(_dialog.IsTopLayer());
    }

    [Fact]
    public void ShowingAPopupThatIsJustHidingOpensItAnew()
    {
        _dialog.Show();
        App.Run(0.5);
        _dialog.Hide(() => _heard.Add("hidden"));
        App.RunFrame();
        // The hiding began a frame ago and is not over. Its callback is still owed and comes
        // before that of the new opening.
        _dialog.Show(() => _heard.Add("shown"));
        App.Run(0.5);
        Assert.Equal(["hidden", "shown"], _heard);
        Assert.True(_dialog.Visible);
    }

    [Fact]
    public void ARunningDialogLocksPressesWhileItOpensAndCloses()
    {
        var flow = _popups.Screen.StartRoutine(RunCR(_dialog));
        // After a single frame the dialog has barely begun to open, so the click is lost and not
        // kept for later.
        App.RunFrame();
        _popups.Click("Two");
        Assert.Empty(_heard);
        App.Run(1);
        _dialog.SimulateButtonClick(1);
        // Closing takes longer than these 0.3 seconds: the lock holds and the flow waits. After
        // 0.8 seconds in all, both are released.
        App.Run(0.3);
        Assert.True(UIInput.LockUIPresses);
        Assert.False(flow.IsDone);
        App.Run(0.5);
        Assert.Equal(["1", "done"], _heard);
        Assert.False(UIInput.LockUIPresses);
    }

    [Fact]
    public void AButtonThatCanBeSeenTakesAClickAlthoughItsDialogStillMoves()
    {
        _popups.Screen.StartRoutine(RunCR(_dialog));
        App.Run(0.15);
        // Makes sure that the click falls into the fade; on a dialog fully open the test would
        // prove nothing.
        Assert.InRange(_dialog.Object.Get<Group>().Opacity, 0.1f, 0.95f);
        _popups.Click("Two");
        App.Run(1);
        Assert.Equal(["1", "done"], _heard);
    }

    [Fact]
    public void WithoutButtonsAnyClickGoesOnAsSoonAsItIsOpen()
    {
        _dialog.Populate("Read this", "", "");
        _popups.Screen.StartRoutine(RunCR(_dialog));
        App.Run(0.3);
        Assert.Contains(UIInput.ButtonInfos, static info => info.PhraseKey == "click");
        // Stands for a click anywhere. No answer is heard for it, just the end of the flow.
        MVInput.Current!.OverrideDownInput();
        App.Run(1);
        Assert.Equal(["done"], _heard);
    }

    [Fact]
    public void ADoubleClickAnswersOnce()
    {
        _dialog.Show();
        App.Run(0.5);
        _popups.Click("Two");
        // No frame runs between the two clicks, so the first must shut the dialog to the second by
        // itself.
        _popups.Click("Two");
        Assert.Equal(["1"], _heard);
    }

    [Theory]
    [InlineData("One", "Two", "1")]
    [InlineData("One", null, "0")]
    public void EnterPressesTheMainButtonOfTheUppermostPopupOnce(string button, string? mainButton, string answer)
    {
        _dialog.Populate("Title", "Text", button, mainButton);
        // Lies on the same layer but was shown earlier, so it is not the uppermost. It reports to
        // the same list, where an Enter that reached it would show up as one more entry.
        var lower = AddSystemPopup(_popups.Screen.Box);
        lower.AddAnswers();
        lower.Populate("Below", "", "Below");
        lower.OnSelection(_heard.Add);
        _dialog.Layer = PopupUI.Layers.System;
        _dialog.Show();
        App.Run(0.5);
        Type(Key.Space);
        Assert.Empty(_heard);
        Type(Key.Enter);
        Type(Key.Enter);
        // With two buttons the second is the main one; a button without company takes its place
        // and answers "0".
        Assert.Equal([answer], _heard);
    }

    [Theory]
    [InlineData(0.05)]
    [InlineData(1)]
    public void AFlowThatIsSkippedGivesBackWhatItsDialogTook(double after)
    {
        AppSettings.SoftPauseAllowed = true;
        _dialog.Populate("Read this", "", "");
        var flow = _popups.Screen.StartRoutine(RunCR(_dialog));
        App.Run(after);
        // Proves that the dialog did take something, without which the checks after Stop would
        // pass for nothing.
        Assert.True(UIInput.LockUIPresses || !AppSettings.SoftPauseAllowed);
        // Stops the outer routine only; the dialog's own, nested in it, has to clean up through
        // that.
        flow.Stop();
        Assert.False(UIInput.LockUIPresses);
        Assert.True(AppSettings.SoftPauseAllowed);
        Assert.False(_dialog.Running);
    }

    [Fact]
    public void AFlowGoesOnWhenItsDialogIsGone()
    {
        _popups.Screen.StartRoutine(RunCR(_dialog));
        App.Run(1);
        _dialog.Object.Destroy();
        App.Run(1);
        Assert.Equal(["done"], _heard);
    }

    private void Type(Key key) =>
        UserInterface.Of(App.World).Selection.Type(new Keystroke(key, KeyModifiers.None, ""));

    private static DialogUI AddSystemPopup(Box parent)
    {
        var popup = parent.AddDialog<DialogUI>("Popup");
        popup.Layer = PopupUI.Layers.System;
        popup.Show();
        return popup;
    }

    private IEnumerator RunCR(DialogUI dialog)
    {
        // Waits for the whole run of the dialog, its closing included, before "done" is added.
        yield return dialog.RunCR();
        _heard.Add("done");
    }
}
