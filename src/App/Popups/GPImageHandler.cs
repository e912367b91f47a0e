using Mirevo.UI;

namespace Mirevo.Popups;

/// <summary>Shows the pictures of a popup side by side, as soon as they are loaded.</summary>
public sealed class GPImageHandler : Component
{
    public required Row Holder { get; init; }

    public required float Height { get; init; }

    protected override void OnStart()
    {
        var images = Object.Get<PopupSequence>().Images;
        Holder.Object.ActiveSelf = images.Count > 0;
        foreach (var image in images)
        {
            var picture = Holder.AddChild<Picture>().Sized(0, Height).Grow();
            (picture.Fit, picture.Radius) = (PictureFit.Cover, Radius.Card);
            picture.Load(image);
        }
    }
}
