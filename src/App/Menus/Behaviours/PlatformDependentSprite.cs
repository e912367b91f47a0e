using Mirevo.Controls;
using SkiaSharp;

namespace Mirevo.Menus.Behaviours;

/// <summary>Shows the picture of the controller that the learner holds.</summary>
public sealed class PlatformDependentSprite : Component
{
    public IReadOnlyDictionary<ControllerType, SKImage> Pictures { get; init; } = new Dictionary<ControllerType, SKImage>();

    /// <summary>For all other controllers, and without one.</summary>
    public required SKImage OculusImage { get; init; }

    protected override void OnStart()
    {
        var image = Object.Get<Picture>();
        var type = MVInput.Current?.GetControllerType() ?? ControllerType.None;
        (image.Image, image.Fit) = (Pictures.GetValueOrDefault(type, OculusImage), PictureFit.Whole);
    }
}
