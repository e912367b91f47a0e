/*
 * Drives the popups, notices, loading sign and error dialogs in simulated time and checks what is
 * shown, what is paused and who gets an answer. A typical test asks something, runs the
 * application until the popup is open, presses a button by its words and runs again, because an
 * answer arrives only once the popup has closed. _heard keeps the answers in the order they came,
 * so it also shows which callbacks ran and how often. PopupShowing and the two pause flags are
 * read at the end to see that nothing is left behind.
 */
using Mirevo.Core.Errors;
using Mirevo.UI;
using static Mirevo.UI.SystemUIManager;

namespace Mirevo.App.Tests.UI;

public sealed class SystemPopupTests : IDisposable
{
    private static readonly PopupOptions _question = new("Leave?", "", "Leave", "Stay");

    private readonly PopupApp _popups = new();
    private readonly List<string> _heard = [];

    private TestApp App => _popups.App;

    public void Dispose() => _popups.Dispose();

    [Fact]
    public void TheSecondButtonGivesOneOnceThePopupHasClosed()
    {
        // Notes PopupShowing at the moment of the call, so "1 False" shows two things at once:
        // buttons count from zero, and the popup is already closed when its callback runs.
        Show(UIType.Standard, _question, callback: pressed => _heard.Add($"{pressed} {PopupShowing}"));
        App.RunFrame();
        // One frame is enough for the pause, long before the popup has finished opening.
        Assert.True(AppSettings.SoftPaused);
        App.Run(0.5);
        _popups.Click("Stay");
        // The click alone gives no answer; it follows in the next half second, with the closing.
        Assert.Empty(_heard);
        App.Run(0.5);
        Assert.Equal(["1 False"], _heard);
        Assert.Empty(_popups.Buttons);
        Assert.False(AppSettings.SoftPaused);
    }

    /// <param name="width">Of what opens in the middle.</param>
    [Theory]
    [InlineData(640, 500, true)]
    [InlineData(1000, 560, false)]
    public void ANoticeMakesRoomForWhatIsOpened(float width, float height, bool stays)
    {
        // Ten seconds outlast the 1.5 s that the test runs, so if the notice goes, it is for lack
        // of room and not of time.
        ShowNotification("Your report has arrived.", 10);
        App.Run(0.5);
        var notice = App.Find("Your report has arrived.")!;
        var dialog = _popups.Screen.AddDialog<DialogUI>("Journal", width).Sized(width, height);
        // A text in both left corners puts something in the way of the notice at the top as well
        // as at the bottom.
        foreach (var corner in new[] { Anchor.TopLeft, Anchor.BottomLeft })
            dialog.AddText("Journal").Pin(corner, 16, 16).Box.IsFree = true;
        // Where the notice is to stay, an inset of 100 leaves part of the dialog without the
        // button; otherwise the button fills it and the notice has to go.
        dialog.AddChild<Button>().Fill(new Edges(0, stays ? 100 : 0)).Box.IsFree = true;
        Assert.True(CornerOf(notice).Y < 100);
        dialog.Show();
        App.Run(1);
        Assert.Equal(stays, App.Find("Your report has arrived.") is not null);
        if (stays)
            Assert.DoesNotContain(App.World.Scenes.FindAll<Text>().Where(static text => text.Value == "Journal"), title => Overlaps(title, notice));

        // FromCanvas gives the canvas origin as the box sees it, so the corner is its negative: a
        // box at (16, 16) sees the origin at (-16, -16).
        static Vector2 CornerOf(Text text) => -text.Box.FromCanvas(Vector2.Zero);

        static bool Overlaps(Text one, Text other)
        {
            // The way leads from the corner of other to that of one. Boxes overlap if on both axes
            // it is shorter than the box it starts from: with corners at 0 and 10 and a width of
            // 20, 10 < 20 and -10 < 20 hold. Boxes that only touch do not count, as the comparison
            // is strict.
            var way = CornerOf(one) - CornerOf(other);
            return way.X < other.Box.Size.X && -way.X < one.Box.Size.X && way.Y < other.Box.Size.Y && -way.Y < one.Box.Size.Y;
        }
    }

    [Fact]
    public void AnAnswerCanOpenTheNextQuestion()
    {
        // The second question is asked from inside the callback of the first, so closing the first
        // must not sweep away what its own answer has opened.
        Ask("first", () => Ask("second"));
        App.Run(0.5);
        _popups.Click("first");
        App.Run(0.5);
        _popups.Click("second");
        App.Run(0.5);
        Assert.Equal(["first", "second"], _heard);
        Assert.False(PopupShowing);
    }

    [Fact]
    public void AQuestionThatIsReplacedWhileItClosesStillHasItsAnswer()
    {
        Ask("first");
        App.Run(0.5);
        _popups.Click("first");
        // No time runs between the click and this question, so the first popup is still closing
        // and its answer still due.
        Ask("second");
        App.Run(0.5);
        _popups.Click("second");
        App.Run(0.5);
        Assert.Equal(["first", "second"], _heard);
    }

    /// <summary>Whoever asked waits for an answer, an error's way out included.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AQuestionThatIsInterruptedComesBack(bool isErrorFirst)
    {
        // The flag picks the order by index: with isErrorFirst, both[1] shows the error and
        // both[0] then asks the question over it. words lists the same order, so words[1] is what
        // lies on top and words[0] what was interrupted.
        Action[] both = [() => Ask("question"), ShowError];
        string[] words = isErrorFirst ? ["error", "question"] : ["question", "error"];
        both[isErrorFirst ? 1 : 0]();
        App.Run(0.5);
        both[isErrorFirst ? 0 : 1]();
        App.Run(0.5);
        Assert.Equal([words[1]], _popups.Buttons);
        // Only the error asks for a hard pause, so the pause holds while the error is on top and
        // is lifted while the question covers it.
        Assert.Equal(!isErrorFirst, AppSettings.HardPaused);
        _popups.Click(words[1]);
        App.Run(1);
        Assert.Equal([words[0]], _popups.Buttons);
        // What was interrupted returns with its own pause: both kinds for the error, the soft one
        // alone for the question.
        Assert.Equal((true, isErrorFirst), (AppSettings.SoftPaused, AppSettings.HardPaused));
        _popups.Click(words[0]);
        App.Run(1);
        // The answers come in reverse order, as the later popup has to be answered before the
        // earlier one returns.
        Assert.Equal([words[1], words[0]], _heard);
        Assert.Equal((false, false, false), (PopupShowing, AppSettings.SoftPaused, AppSettings.HardPaused));

        void ShowError() => new ErrorDialogs().Show(new ErrorPopup("Title", "Message", ["error"], HardPause: true, _ => _heard.Add("error")));
    }

    [Fact]
    public void AQuestionThatIsAnsweredWhileItMakesRoomHoldsNothingAfterwards()
    {
        Ask("question");
        App.Run(0.5);
        Ask("news");
        // Time has not moved since the news was asked, so the old button can still be pressed. The
        // question then counts as answered and must not return after the news.
        _popups.Click("question"); // They were about to press.
        App.Run(0.5);
        _popups.Click("news");
        App.Run(1);
        Assert.Equal(["question", "news"], _heard);
        Assert.Equal((false, false), (PopupShowing, AppSettings.SoftPaused));
    }

    [Fact]
    public void TheSameQuestionIsAnsweredOnceForAllWhoAskedIt()
    {
        // One popup serves all three callers: a single click calls three callbacks, and no copy of
        // the question comes up afterwards.
        Ask("same");
        Ask("same");
        Ask("same");
        App.Run(0.5);
        _popups.Click("same");
        App.Run(1);
        Assert.Equal(["same", "same", "same"], _heard);
        Assert.Equal((false, false), (PopupShowing, AppSettings.SoftPaused));
    }

    [Fact]
    public void WhatOnlyTellsSomethingDoesNotComeBackAndNothingDoesWhereTheLearnerHasLeft()
    {
        // Without a callback nobody waits for an answer, so this popup is not brought back once
        // another replaces it.
        Show(UIType.Standard, new PopupOptions("news", "", "news"));
        Ask("left");
        // ForgetInterrupted runs within the answer to "last" and drops "left", which would
        // otherwise return because it has a callback.
        Ask("last", ForgetInterrupted);
        App.Run(0.5);
        _popups.Click("last");
        App.Run(1);
        Assert.False(PopupShowing);
        Assert.Equal(["last"], _heard);
    }

    [Fact]
    public void LoadingWaitsBehindAQuestionAndClosesAlone()
    {
        Ask("question");
        ShowLoading("Loading", "");
        App.Run(0.5);
        // The loading sign exists already but is inactive in the tree; it becomes active when the
        // question has been answered.
        Assert.False(App.World.Scenes.FindObject("Loading")!.ActiveInTree);
        _popups.Click("question");
        App.Run(0.5);
        Assert.True(App.World.Scenes.FindObject("Loading")!.ActiveInTree);

        // Now the question comes while the loading sign is up, and hiding the sign must leave the
        // question open.
        Ask("question");
        HideLoading();
        App.Run(0.5);
        Assert.Equal(["question"], _popups.Buttons);
    }

    [Fact]
    public void OnlyTheDelayIsGameTime()
    {
        // The delay counts game time only: 1 s passes, the 5 s under a hard pause add nothing, and
        // 1.1 s more make 2.1 s, just past the 2 s asked for.
        Show(UIType.Standard, _question, delay: 2);
        ShowLoading("Loading", "");
        App.Run(1);
        // A question that still waits for its delay does not hold back the loading sign.
        Assert.True(App.World.Scenes.FindObject("Loading")!.ActiveInTree);
        PauseControl.SetHard(true);
        App.Run(5);
        Assert.Empty(_popups.Buttons);
        PauseControl.SetHard(false);
        App.Run(1.1);
        Assert.Equal(["Leave", "Stay"], _popups.Buttons);

        // The time of a notice runs on through a hard pause, so one of 1 s is gone after 1.5 s.
        ShowNotification("Saved", 1);
        PauseControl.SetHard(true);
        App.Run(1.5);
        Assert.Null(App.World.Scenes.FindObject("Notification"));
    }

    [Fact]
    public void ANotificationLetsTheLearnerTypeOn()
    {
        var selection = UserInterface.Of(App.World).Selection;
        var field = _popups.Screen.AddChild<TextField>();
        // The field has the selection before the notice comes, and must have it still after the
        // notice has come and gone.
        selection.Select(field.Object);
        ShowNotification("Saved", 1);
        App.Run(2);
        Assert.Equal(field.Object, selection.Selected);
    }

    [Fact]
    public void AnErrorStopsTimeUntilTheLearnerHasAnswered()
    {
        new ErrorDialogs().Show(new ErrorPopup(
            "Title", "Message", ["Leave", "Try again"], HardPause: true, pressed => _heard.Add($"{pressed}")));
        // A whole minute passes without an answer, and the clock still hands out no time.
        App.Run(60);
        Assert.Equal(0, App.World.Clock.Delta);
        _popups.Click("Try again");
        App.Run(0.5);
        Assert.Equal(["1"], _heard);
        Assert.True(App.World.Clock.Delta > 0);
    }

    [Fact]
    public void AnErrorThatLetsTimeGoOnDoesNotEndTheLearnersOwnPause()
    {
        // The pause is set before the error appears. As the error does not ask for one, its
        // closing must not lift a pause that it does not own.
        PauseControl.SetHard(true);
        new ErrorDialogs().Show(new ErrorPopup("Title", "Message", ["Go on"], HardPause: false, pressed => _heard.Add($"{pressed}")));
        App.Run(1);
        _popups.Click("Go on");
        App.Run(1);
        Assert.True(AppSettings.HardPaused);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TimeGoesOnWhenAnErrorIsGoneWithoutAnAnswer(bool isReplaced)
    {
        new ErrorDialogs().Show(new ErrorPopup("Title", "Message", ["Leave"], HardPause: true, _ => _heard.Add("left")));
        App.Run(1);
        Assert.True(AppSettings.HardPaused);
        // There are two ways to lose the error unanswered: a question takes its place, or the
        // scene is loaded again. The hard pause must end in both, but only the question leaves a
        // popup and its soft pause, which does not stop the clock.
        if (isReplaced)
            Ask("question");
        else
            App.World.Scenes.ReloadFirst();
        App.Run(1);
        Assert.True(App.World.Clock.Delta > 0);
        Assert.Equal(isReplaced, PopupShowing);
        Assert.Equal(isReplaced, AppSettings.SoftPaused);
        Assert.Empty(_heard);
    }

    [Fact]
    public void QuickChangesLeaveTheInputFree()
    {
        for (int i = 0; i < 50; i++)
        {
            Ask($"{i}");
            if (i % 3 == 0)
                ShowLoading("Loading", "");
            // The waits run from 0 to 0.18 s, shorter than the 0.5 s that other tests grant a
            // popup, so the changes fall into popups that are still opening or closing.
            App.Run(i % 7 * 0.03);
            if (i % 2 == 0)
                Hide();
        }
        HideLoading();
        // One Hide is not enough, because an interrupted question may come back when the one above
        // it closes.
        while (PopupShowing)
        {
            Hide();
            App.Run(0.5);
        }
        // The button lies on the screen under the popups; a leftover that still caught the pointer
        // would keep the click from it.
        bool pressed = false;
        _popups.Screen.AddButton("below", () => pressed = true);
        App.RunFrame();
        _popups.Click("below");
        Assert.True(pressed);
        Assert.False(AppSettings.SoftPaused);
        Assert.False(PopupShowing);
    }

    /// <summary>
    /// The word is both the question and its only button, so Click(word) answers it. The word is
    /// noted before then runs, which keeps _heard in order when then asks something new.
    /// </summary>
    private void Ask(string word, Action? then = null) =>
        Show(UIType.Standard, new PopupOptions(word, "", word), callback: _ =>
        {
            _heard.Add(word);
            then?.Invoke();
        });
}
