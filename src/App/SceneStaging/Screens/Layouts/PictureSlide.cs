/*
 * Shows a title at once and the picture later: Set turns the term's text into a file reference,
 * and LoadAsync fills the picture when the pack has delivered.
 */
using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.SceneStaging.Screens.Layouts;

/// <summary>A picture of the unit below its title: the term "picture" names the file, such as "unit:map.jpg".</summary>
public sealed class PictureSlide : SlideLayout, ISmartTextReceiver
{
    private Picture _picture = null!;

    public string GetName() => "picture";

    /// <summary>
    /// Returns before the picture is there, as nobody awaits the load.
    /// </summary>
    public void Set(string localeID) => LoadAsync(AssetReference.Parse(Localisation.GetText(localeID), "")).Forget("Loading a slide's picture");

    protected override void Build()
    {
        base.Build();
        AddText(this, "title", TitleStyle);
        _picture = this.AddChild<Picture>().Grow();
    }

    private async Task LoadAsync(AssetReference file)
    {
        var load = World.Services.Get<ContentPacks>().Load<SKImage>(file);
        await load.Completion;
        // The slide may be gone by the time the load ends.
        if (this.Exists())
            _picture.Image = load.Asset;
    }
}
