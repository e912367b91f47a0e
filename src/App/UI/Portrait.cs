/*
 * Shows a picture cut to a circle, or a person sign when the file is null; AddPortrait makes one,
 * sizes it and fills it.
 */
namespace Mirevo.UI;

/// <summary>A round picture of somebody; a sign for those who have none.</summary>
public sealed class Portrait : BoxComponent
{
    private Icon _sign = null!;

    public Picture Picture { get; private set; } = null!;

    /// <param name="file">Null for none.</param>
    public void Show(string? file)
    {
        _sign.Object.ActiveSelf = file is null;
        Picture.Load(file);
    }

    protected override void Build()
    {
        Object.Add<Background>().Surface = new Surface(Palette.CardHover, Radius.Pill);
        _sign = this.AddIcon("person").Pin(Anchor.Centre);
        Picture = this.AddPicture().Fill();
    }
}

public static class PortraitExtensions
{
    public static Portrait AddPortrait(this Component parent, float size, string? file = null)
    {
        var portrait = parent.AddChild<Portrait>().Sized(size, size);
        // Build must have set Picture by now. Half the side makes the square a circle: size 48
        // gives radius 24.
        portrait.Picture.Radius = size / 2;
        portrait.Show(file);
        return portrait;
    }
}
