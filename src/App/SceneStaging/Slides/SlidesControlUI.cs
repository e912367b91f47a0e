namespace Mirevo.SceneStaging.Slides;

/// <summary>Turns the pages of what <see cref="SlidesManager"/> shows, and enlarges the panel of whoever presents them.</summary>
public sealed class SlidesControlUI : BoxComponent
{
    private Button _back = null!;
    private Text _counter = null!;
    private Button _forward = null!;
    private Button _size = null!;
    private (int Page, int Count) _shown;

    private static SlidesManager? Slides => SlidesManager.Instance;

    protected override void Build()
    {
        Object.Add<Row>().Spacing = Space.Tiny;
        _back = this.AddIconButton("chevron_left", "icons/previous", static () => Slides?.ChangePageIndex(-1), ControlStyle.Bare);
        _counter = this.AddText("", TypeStyle.Label);
        _counter.Align = Align.Centre;
        _forward = this.AddIconButton("chevron_right", "icons/next", static () => Slides?.ChangePageIndex(1), ControlStyle.Bare);
        _size = this.AddIconButton("fullscreen", "slides/size", static () => Slides?.ChangeLaptopScreenSize(), ControlStyle.Bare);
    }

    /// <summary>Pages are also turned by hand, and by replays.</summary>
    protected override void Update()
    {
        var now = (Slides?.CurrentSlideIndex ?? 0, Slides?.SlideCount ?? 0);
        if (now == _shown && _counter.Value.Length > 0)
            return;
        _shown = now;
        // Digits and slash keep their order in every language.
        _counter.Value = $"\u2066{_shown.Page + 1} / {_shown.Count}\u2069";
        _counter.Sized(Math.Max(_counter.Box.Width ?? 0, _counter.ContentWidth));
        _back.IsInteractable = _shown.Page > 0;
        _forward.IsInteractable = _shown.Page < _shown.Count - 1;
        _size.Object.ActiveSelf = Slides is { HasPresenterPanel: true };
    }
}
