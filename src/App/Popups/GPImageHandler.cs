using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using SkiaSharp;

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
            LoadAsync(picture, image).Forget($"Showing {image}");
        }
    }

    private async Task LoadAsync(Picture picture, AssetReference image)
    {
        var load = World.Services.Get<ContentPacks>().Load<SKImage>(image);
        await load.Completion;
        if (!picture.Exists())
            return;
        picture.Image = load.Asset;
        picture.Object.ActiveSelf = load.Asset is not null;
    }
}
