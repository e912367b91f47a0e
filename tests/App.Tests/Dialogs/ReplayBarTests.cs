/*
 * Checks the replay's control bar on its own, without a replay behind it. The constructor plays
 * the replay's part by answering play and pause requests, and sets a length of one hour. The tests
 * then read the time texts and the timeline, or open the help and come back.
 */
using Mirevo.App.Tests.UI;
using Mirevo.Dialogs.Replay;

namespace Mirevo.App.Tests.Dialogs;

public sealed class ReplayBarTests : IDisposable
{
    private readonly PopupApp _popups = new();
    private readonly DialogPlaybackControlsUI _bar;

    public ReplayBarTests()
    {
        _bar = _popups.Screen.AddChild<DialogPlaybackControlsUI>();
        // The bar only asks for a change and relies on its listener to set the state. Without this
        // handler, opening the help would not pause anything.
        _bar.OnPlayPause += () => _bar.SetPlayingState(!_bar.IsPlaying);
        _bar.SetTotalTime(3600);
        _bar.Dialog.Show();
        _popups.App.Run(0.5);
    }

    public void Dispose() => _popups.Dispose();

    [Theory]
    [InlineData(75.9f, "01:15", 0.021f)]
    [InlineData(3600, "60:00", 1)]
    [InlineData(4000, "66:40", 1)]
    public void TimesHaveMinutesAndSeconds(float seconds, string text, float share)
    {
        // Seconds are cut, not rounded: 75.9 gives 01:15, and 75.9 / 3600 is about 0.021. Minutes
        // run past 60, so 4000 gives 66:40, while the timeline stops at 1.
        _bar.UpdateTime(seconds);
        Assert.Equal([text, "60:00"], _bar.Object.FindAllInChildren<Text>().Select(static text => text.Value).Where(static text => text.Contains(':')));
        Assert.Equal(share, _bar.Object.FindInChildren<ReplayTimeline>()!.Share, 0.001f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheReplayWaitsForWhoReadsTheHelp(bool wasPlaying)
    {
        _bar.SetPlayingState(wasPlaying);
        _popups.Click(_bar.Object.FindAllInChildren<Button>().Single(static button => button.Term == "replay/help/title"));
        _popups.App.Run(0.5);
        Assert.False(_bar.IsPlaying);
        Assert.False(_bar.Dialog.Visible);
        _popups.Click("Go on watching");
        _popups.App.Run(0.5);
        // Closing the help restores the earlier state, so a replay that was already paused stays
        // paused.
        Assert.Equal(wasPlaying, _bar.IsPlaying);
        Assert.True(_bar.Dialog.Visible);
    }
}
