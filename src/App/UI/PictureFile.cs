using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.UI;

/// <summary>Shows picture files. They are read in the background and appear when they are there.</summary>
internal static class PictureFile
{
    public static Picture AddPicture(this Component parent, string? path = null, PictureFit fit = PictureFit.Cover)
    {
        var picture = parent.AddChild<Picture>();
        picture.Fit = fit;
        picture.Load(path);
        return picture;
    }

    /// <param name="path">Null takes the picture away.</param>
    public static void Load(this Picture picture, string? path)
    {
        if (path is null)
            picture.Image = null;
        else
            LoadAsync(picture, path).Forget($"Reading {path}");
    }

    /// <summary>One that cannot be had leaves no room either.</summary>
    public static void Load(this Picture picture, AssetReference image) =>
        LoadAsync(picture, image).Forget($"Showing {image}");

    /// <returns>Null for a file that is missing or damaged. Whoever reads it frees it.</returns>
    public static Task<SKImage?> ReadAsync(string path) =>
        Task.Run(() => SKImage.FromEncodedData(path)?.ToRasterImage(ensurePixelData: true));

    private static async Task LoadAsync(Picture picture, string path)
    {
        var image = await ReadAsync(path);
        if (picture.Exists())
            picture.ShowOwn(image);
        else
            image?.Dispose();
    }

    private static async Task LoadAsync(Picture picture, AssetReference image)
    {
        var load = picture.World.Services.Get<ContentPacks>().Load<SKImage>(image);
        await load.Completion;
        if (!picture.Exists())
            return;
        picture.Image = load.Asset;
        picture.Object.ActiveSelf = load.Asset is not null;
    }
}
