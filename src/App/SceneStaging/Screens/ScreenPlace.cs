namespace Mirevo.SceneStaging.Screens;

/// <summary>Where a room shows what is on one of its screens, if nobody could read it on the screen itself.</summary>
/// <param name="Screen">Its name, such as "Laptop".</param>
/// <param name="Position">The middle, in metres.</param>
/// <param name="Turn">Degrees, to where whoever reads it looks.</param>
/// <param name="Width">Metres.</param>
/// <param name="Pixels">Reference pixels in the width.</param>
public sealed record ScreenPlace(string Screen, Vector3 Position, float Turn, float Width, float Height, float Pixels);
