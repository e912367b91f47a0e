using SkiaSharp;

namespace Mirevo.Menus.Behaviours;

/// <summary>Gives the picture on its object what suits this kind of device, where there is anything for it.</summary>
public sealed class SpriteSwitcherByPlatform : Component
{
    public SKImage? MobileImage { get; init; }

    public SKImage? DesktopImage { get; init; }

    public SKImage? VrImage { get; init; }

    public SKImage? WebglImage { get; init; }

    protected override void OnStart()
    {
        var picture = Object.Get<Picture>();
        var image = AppSettings.Features.VR ? VrImage : AppSettings.Platform switch
        {
            Platforms.IOS or Platforms.ANDROID => MobileImage,
            Platforms.WEBGL => WebglImage,
            _ => DesktopImage,
        };
        if (image is not null)
            picture.Image = image;
        picture.Fit = PictureFit.Whole;
    }
}
