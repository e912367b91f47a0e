/*
 * Lays the latest slide that may be focused out large in a dialog, by moving the slide object
 * itself and not a copy. Make builds the dialog; its setup picks the screen, sizes the panel and
 * takes the slide out of the screen's holder. OnDisable hands it back, so the screen has its slide
 * again however the dialog gets disabled. If the screen reader is on, a button reads the slide
 * aloud.
 */
using Mirevo.Accessibility;
using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.UI;
using SkiaSharp;

namespace Mirevo.SceneStaging.Screens;

/// <summary>Shows large what a screen of the room shows, which lends it as long as this is open.</summary>
public sealed class TVCloseUpUI : DialogUI
{
    private const float Border = 24;

    /// <summary>Of the width and height of the window: the strip of the unit stays free.</summary>
    private const float LargestShare = 0.66f;

    private Box _place = null!;
    private WorldSpaceDisplayScreen? _screen;

    /// <summary>The screen with the last slide that wanted to be seen; null if none shows now.</summary>
    public static WorldSpaceDisplayScreen? FindScreen() => World.Current.Scenes.FindAll<WorldSpaceDisplayScreen>()
        .Where(static screen => screen.Trigger is { DisableFocus: false }).MaxBy(static screen => screen.ShownSince);

    public static TVCloseUpUI Make(DialogStage stage)
    {
        var closeUp = stage.AddDialog<TVCloseUpUI>("Close-up");
        (closeUp.Layer, closeUp.RoomView) = (Layers.Application, RoomView.Veiled);
        closeUp.SetupTVCloseUp();
        closeUp.AddCloseButton();
        if (Keys.ScreenReader.Value)
            closeUp.AddReadButton();
        closeUp.OnSelection(_ => closeUp.Hide());
        return closeUp;
    }

    protected override void OnDisable()
    {
        // _place is set only if a screen was found, so _screen is tested first. If the screen
        // changed its slide meanwhile, the lent one was destroyed, and there may be no child to
        // return.
        if (_screen.Exists() && _place.Object.Children is [.., var slide])
            slide.SetParent(_screen.Holder.Object, keepWorld: false);
        _screen = null;
        base.OnDisable();
    }

    private void SetupTVCloseUp()
    {
        _screen = FindScreen();
        if (_screen is null)
            return;
        var size = _screen.Holder.Box.Size;
        // The smaller ratio keeps the whole slide inside the window. For a window of 1920 by 1080
        // and a slide of 480 by 270 it is 4, which times 0.66 gives 2.64, so the panel becomes
        // 1267.2 + 48 wide.
        float scale = Math.Min(Metrics.ScreenWidth / size.X, Metrics.ScreenHeight / size.Y) * LargestShare;
        this.Sized(size.X * scale + 2 * Border, size.Y * scale + 2 * Border);
        Object.Get<Background>().Surface = Surface.PanelInRoom with { Depth = Depth.Dialog };
        ShowGround();
        _place = this.AddChild<Box>("Slide").Sized(size.X, size.Y).Pin(Anchor.Centre);
        _place.IsFree = true;
        // The box has the holder's size and is only scaled, so the slide is laid out as on the
        // screen.
        _place.Transform.LocalScale = new Vector3(new Vector2(scale), 1);
        // FindScreen returns only screens with a Trigger, which is not set without a Slide.
        _screen.Slide!.SetParent(_place.Object, keepWorld: false);
    }

    private void AddReadButton()
    {
        var button = this.AddIconButton("volume_up", "icons/read", ReadSlideDescription, ControlStyle.Bare);
        button.Pin(Anchor.TopLeft, Space.Hair, Space.Hair).Box.IsFree = true;
    }

    /// <summary>What its author says of the slide, or else all that can be seen on it.</summary>
    private void ReadSlideDescription()
    {
        string description = _screen?.Trigger is { } slide ? Localisation.GetText($"{StateManagement.FillText(slide.LocalisationID)}/screenReader") : "";
        ScreenReaderManager.Instance?.Read(description.Length > 0
            ? [StateManagement.FillText(description)]
            : UIElement.TextsOn(_place.Object));
    }

    private void ShowGround()
    {
        if (_screen!.Trigger?.FocusBackgroundOverride is not { IsValid: true } file)
            return;
        var ground = this.AddChild<Picture>("Ground").Fill();
        (ground.Box.IsFree, ground.Fit, ground.Radius) = (true, PictureFit.Cover, Radius.Panel);
        LoadAsync(ground, file).Forget("Loading the ground of a slide");
    }

    private static async Task LoadAsync(Picture ground, AssetReference file)
    {
        var load = ground.World.Services.Get<ContentPacks>().Load<SKImage>(file);
        await load.Completion;
        // The dialog may be gone before the picture has loaded.
        if (ground.Exists())
            ground.Image = load.Asset;
    }
}
