/*
 * Keeps a list of times and pages while recording, and steps through such a list in playback.
 * SlidePageChanged of SlidesManager adds entries, stamped with a clock that Update advances; in
 * playback Update finds the page for a second clock and asks SlidesManager to show it.
 * PrepareForPlayback has to open the document before pages can turn. Both modes share
 * SlideTimingsSession, so starting either replaces what it held.
 */
namespace Mirevo.SceneStaging.Slides;

/// <summary>Notes when the learner turns pages, and turns them at the same moments in a replay.</summary>
public sealed class PlayerSlidesRecorder : Singleton<PlayerSlidesRecorder>
{
    private float _recordingTime;
    private float _playbackTime;
    /// <summary>
    /// The page last asked for in playback; null makes Update ask again, even for the same page.
    /// </summary>
    private int? _page;
    private bool _isRecording;

    public SlideTimingsSession SlideTimingsSession { get; private set; } = new();

    public bool IsPlaying { get; private set; }

    public bool IsPlaybackPaused { get; set; }

    private static SlidesManager? Slides => SlidesManager.Instance;

    public void StartRecording()
    {
        // Otherwise a second start would subscribe AddTiming twice, and each turn would be noted
        // double.
        StopRecording();
        (SlideTimingsSession, _recordingTime, _isRecording) = (new() { SlideTimings = [new(0, 0)] }, 0, true);
        // Whoever turned pages before they began goes on from there.
        if (Slides is { CurrentSlideIndex: > 0 and var page })
            SlideTimingsSession.SlideTimings[0] = new(0, page);
        Slides?.SlidePageChanged += AddTiming;
    }

    public void StopRecording()
    {
        _isRecording = false;
        Slides?.SlidePageChanged -= AddTiming;
    }

    /// <summary>Shows a document on the screens of the room.</summary>
    public static Task PrepareForPlayback(string documentID) =>
        Slides?.PrepareSlidesForScreens(Document.Find(documentID), isOnScreens: true) ?? Task.CompletedTask;

    public void StartPlayback(SlideTimingsSession timings)
    {
        SlideTimingsSession = timings;
        (IsPlaying, IsPlaybackPaused) = (timings.SlideTimings.Count > 0, false);
        GoToPlayback(0);
    }

    /// <summary>The page of that time shows in the next frame.</summary>
    /// <param name="time">Seconds.</param>
    public void GoToPlayback(float time) => (_playbackTime, _page) = (time, null);

    public void StopPlayback()
    {
        (IsPlaying, IsPlaybackPaused) = (false, false);
        // This also closes the document, so another playback needs PrepareForPlayback again.
        Slides?.CleanUpScreens();
    }

    protected override void Update()
    {
        if (_isRecording)
            _recordingTime += World.Clock.Delta;
        if (!IsPlaying || IsPlaybackPaused || AppSettings.SoftPaused)
            return;
        int page = SlideTimingsSession.FindPageAt(_playbackTime);
        // _page is kept only once a document is open, so a turn that falls due while it loads is
        // made up for afterwards.
        if (page != _page && Slides is { SlideCount: > 0 })
        {
            _page = page;
            Slides.GoToPage(page);
        }
        _playbackTime += World.Clock.Delta;
    }

    protected override void OnDestroy()
    {
        StopRecording();
        base.OnDestroy();
    }

    private void AddTiming(int pageIndex) => SlideTimingsSession.SlideTimings.Add(new(_recordingTime, pageIndex));
}
