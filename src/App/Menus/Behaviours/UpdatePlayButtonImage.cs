namespace Mirevo.Menus.Behaviours;

/// <summary>The sign on a button that pauses and lets go on.</summary>
public sealed class UpdatePlayButtonImage : Component
{
    public Icon? PauseGraphic { get; init; }

    public void UpdateImage() => PauseGraphic?.Name = AppSettings.SoftPaused ? "play_arrow" : "pause";

    protected override void OnStart() => UpdateImage();
}
