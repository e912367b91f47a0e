using Mirevo.Dialogs.Captions;
using Mirevo.UI;

namespace Mirevo.Dialogs.Conversations;

/// <summary>Tells that a moment comes again, and then what the learner said in it.</summary>
public sealed class ReplayBanner : PopupUI
{
    private Row _sign = null!;
    private CaptionBox _response = null!;

    /// <summary>Time goes back.</summary>
    public void Rewind() => Switch(hasResponse: false);

    public void ShowResponse(string text)
    {
        _response.Show("", text);
        Switch(hasResponse: true);
    }

    protected override void Build()
    {
        _sign = this.AddRow().Pin(Anchor.Bottom, y: CaptionsTarget.DistanceFromBottom);
        _sign.Padding = new Edges(Space.Large, Space.Small);
        _sign.Object.Add<Background>().Surface = Surface.Strip;
        _sign.AddIcon("fast_rewind", Metrics.IconFeature);
        _response = this.AddChild<CaptionBox>().Pin(Anchor.Bottom, y: CaptionsTarget.DistanceFromBottom);
    }

    private void Switch(bool hasResponse)
    {
        _sign.Object.ActiveSelf = !hasResponse;
        _response.Object.ActiveSelf = hasResponse;
    }
}
