using Mirevo.Accessibility;
using Mirevo.Dialogs.Captions;
using Mirevo.UI;

namespace Mirevo.Dialogs.Conversations;

/// <summary>Tells that a moment comes again, and then what the learner said in it.</summary>
public sealed class ReplayBanner : PopupUI
{
    private CaptionBox _response = null!;

    /// <summary>Time goes back.</summary>
    public void Rewind() => _response.Object.ActiveSelf = false;

    public void ShowResponse(string text)
    {
        _response.Object.ActiveSelf = true;
        _response.ShowOwn(text);
        ScreenReaderManager.Instance?.Announce(Object); // Nobody says it aloud.
    }

    protected override void Build()
    {
        var sign = this.AddRow(align: Align.Centre).Sized(Metrics.Strip, Metrics.Strip).Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY);
        sign.Object.Add<Background>().Surface = Surface.Strip;
        sign.AddIcon("fast_rewind");
        _response = this.AddChild<CaptionBox>().Pin(Anchor.Bottom, y: CaptionsTarget.DistanceFromBottom);
    }
}
