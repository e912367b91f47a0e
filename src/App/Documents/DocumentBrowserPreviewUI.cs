/*
 * Fills its box with a picture, reachable through Page once Build has run, and pins the slide
 * controls 48 below the bottom edge by a negative offset.
 */
using Mirevo.SceneStaging.Slides;

namespace Mirevo.Documents;

/// <summary>The chosen document, page by page.</summary>
public sealed class DocumentBrowserPreviewUI : BoxComponent
{
    private const float ControlsBelow = 48;

    public Picture Page { get; private set; } = null!;

    protected override void Build()
    {
        this.Fill();
        Page = this.AddChild<Picture>().Fill();
        Page.Radius = Radius.Control;
        this.AddChild<SlidesControlUI>().Pin(Anchor.Bottom, y: -ControlsBelow);
    }
}
