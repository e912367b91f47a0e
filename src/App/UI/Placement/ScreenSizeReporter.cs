using Mirevo.Engine;

namespace Mirevo.UI.Placement;

/// <summary>The size that the interface is laid out for, which pictures of it can change. In pixels.</summary>
public static class ScreenSizeReporter
{
    public static float Width => UserInterface.Of(World.Current).ScreenSize.X;

    public static float Height => UserInterface.Of(World.Current).ScreenSize.Y;

    public static void SetWidthHeightOverride(int widthOverride, int heightOverride) =>
        UserInterface.Of(World.Current).OtherScreenSize = new Vector2(widthOverride, heightOverride);

    public static void ClearOverride() => UserInterface.Of(World.Current).OtherScreenSize = null;
}
