/*
 * Checks how a company logo kept in the preferences as Base64 gets onto the sign on the wall and
 * colours its light. Build makes a bare sign, equips it and returns its renderer and the glowing
 * material, so a test must store the logo before calling it. One test leaves the sign aside and
 * asks LogoPicture directly for the most common colour.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.SceneStaging.Logos;
using SkiaSharp;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class LogoTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TheSignShowsTheLogoAndItsLightHasTheLogosColour()
    {
        Preferences.SetString("logo", Convert.ToBase64String(Picture(SKColors.Orange, 40, 20)));
        var (sign, lamp) = Build();
        Assert.IsType<LogoPicture>(sign.Materials[0].GetTexture("EmissionMap"));
        // Orange has more red than green and more green than blue. The order is compared and not
        // the values, as the light need not have exactly the picture's colour.
        var glow = lamp.GetColour("Emission");
        Assert.True(glow.X > glow.Y && glow.Y > glow.Z);
    }

    [Theory]
    [InlineData("no*base64")]
    [InlineData("bm8gcGljdHVyZQ==")]
    [InlineData("huge")]
    public void ALogoThatCannotBeShownLeavesTheWallAsItWas(string logo)
    {
        // "huge" is a proper picture, but 5000 pixels wide, so it is refused for its size.
        // "no*base64" already fails as Base64, because of the asterisk.
        Preferences.SetString("logo", logo == "huge" ? Convert.ToBase64String(Picture(SKColors.Red, 5000, 2)) : logo);
        var (sign, _) = Build();
        Assert.Null(sign.Materials[0].GetTexture("EmissionMap"));
        // Exactly one warning: the failure must be told, but not repeated in later frames.
        Assert.Single(_app.Lines, static line => line.Level == LogLevel.Warning);
    }

    [Fact]
    public void OfTwoColoursThatAreAsFrequentTheLowerOneCounts()
    {
        // Row 0 is red, row 2 blue and row 1 transparent, ten pixels each. Blue wins the tie, and
        // transparent pixels do not count. When nothing else is left, the answer is black.
        using var picture = new SKBitmap(new SKImageInfo(10, 3, SKColorType.Rgba8888, SKAlphaType.Premul));
        picture.Erase(SKColors.Transparent);
        for (int i = 0; i < 10; i++)
        {
            picture.SetPixel(i, 0, SKColors.Red);
            picture.SetPixel(i, 2, SKColors.Blue);
        }
        Assert.Equal(SKColors.Blue, new LogoPicture(picture).GetMostCommonColor());
        picture.Erase(SKColors.Transparent);
        Assert.Equal(SKColors.Black, new LogoPicture(picture).GetMostCommonColor());
    }

    private static byte[] Picture(SKColor colour, int width, int height)
    {
        using var picture = new SKBitmap(width, height);
        picture.Erase(colour);
        return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>
    /// The renderer must be there before Sign.Equip, which works on the item it is given. The short
    /// run lets the sign put up the logo and set its light.
    /// </summary>
    private (MeshRenderer Sign, Material Lamp) Build()
    {
        var item = new SceneObject("Logo");
        var sign = item.Add(new MeshRenderer { Mesh = MeshShapes.Quad(), Materials = [new Material(Shader.Lit)] });
        Sign.Equip(item, new Vector2(0.9f, 0.45f));
        _app.Run(0.1);
        return (sign, item.Get<EmissionColorUpdater>().MaterialWithEmission!);
    }
}
