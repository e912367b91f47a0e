/*
 * Builds the button that stands for one unit and keeps the status label on it current. AddTo lays
 * out the fixed parts once, then adds the component to the card's own object together with the
 * column that the label goes into. From there Update takes a fresh UnitStatus each time and
 * replaces the label only when it differs from the last one shown.
 */
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;
using Mirevo.Sessions.Units;
using SkiaSharp;

namespace Mirevo.Sessions.Choosing;

/// <summary>Keeps a unit's card up to date while the unit comes in.</summary>
internal sealed class UnitCard(UnitInfo unit, Column place) : Component
{
    private const float Height = 206;
    private const float PictureHeight = 88;

    private UnitStatus? _shown;
    private Row? _label;

    public static void AddTo(Component parent, UnitInfo unit, Action pick)
    {
        var card = parent.AddButton(ControlStyle.Card, pick).Sized(height: Height);
        var picture = AddPicture(card, unit).FillAlong(Anchor.Top, new Edges(1, 1)).Sized(height: PictureHeight);
        picture.RoundsTopOnly = true;
        var texts = card.AddColumn(Space.Hair).Fill(new Edges(Space.Normal, PictureHeight + Space.Small, Space.Normal, 0));
        texts.AddText(unit.GetDisplayName(), TypeStyle.Heading);
        string minutes = Localisation.GetText("unitList/minutes").Replace("{0}", $"{unit.Duration}", StringComparison.Ordinal);
        texts.AddText($"{minutes}, {Localisation.GetText($"unitList/types/{unit.Type}")}", TypeStyle.Small, Palette.TextSoft);
        var foot = card.AddColumn().Pin(Anchor.BottomLeft, Space.Normal, Space.Normal);
        card.Object.Add(new UnitCard(unit, foot));
    }

    public static Picture AddPicture(Component parent, UnitInfo unit)
    {
        var picture = parent.AddChild<Picture>();
        (picture.Fit, picture.Radius) = (PictureFit.Cover, Radius.Card - 1);
        LoadPicture(picture, unit.PreviewImagePath).Forget($"Loading the picture of {unit.ID}");
        return picture;
    }

    protected override void Update()
    {
        var status = UnitStatus.Of(unit);
        // Record structs compare by value, and _shown starts as null, so the first update puts up
        // a label whatever the status is.
        if (status == _shown)
            return;
        _shown = status;
        _label?.Object.Destroy();
        var (icon, text, colour) = status.Describe();
        _label = place.AddLabel(icon, text, colour);
    }

    private static async Task LoadPicture(Picture picture, string path)
    {
        // Decoding runs on a worker thread, and the pixels are made there too. The picture may be
        // destroyed in the meantime, hence the check after the await.
        var image = await Task.Run(() => SKImage.FromEncodedData(path)?.ToRasterImage(ensurePixelData: true));
        if (picture.Exists())
            picture.Image = image;
    }
}
