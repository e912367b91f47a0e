using Mirevo.Controls;

namespace Mirevo.SceneStaging.Slides;

/// <summary>With a headset, a push of the stick turns a page, as a presenter's remote would.</summary>
public sealed class SlidesControlVRRemote : Component
{
    private const float Push = 0.3f;

    private bool _isReleased = true;

    protected override void Update()
    {
        if (!AppSettings.Features.VR || SlidesManager.Instance is not { HasPresenterPanel: true } slides || MVInput.Current is not { } input)
            return;
        float x = input.GetAxis(ButtonType.Joypad, HandType.Dominant).X;
        if (MathF.Abs(x) < Push)
            _isReleased = true;
        else if (_isReleased && MathF.Abs(x) > Push)
        {
            _isReleased = false;
            slides.ChangePageIndex(MathF.Sign(x));
            input.Haptic(HapticType.Confirm, HandType.Dominant);
        }
    }
}
