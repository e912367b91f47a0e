/*
 * Gives the prosody scenes a common look: Add makes a canvas with a veil and a titled column, and
 * AddGraph puts a graph into that column, filling an inset of the given height.
 */
namespace Mirevo.SceneBrowser.Prosody;

/// <summary>The panel on which these scenes draw.</summary>
internal static class ProsodyPage
{
    public static Column Add(string title)
    {
        var canvas = new SceneObject("Screen").Add<Canvas>();
        canvas.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        var panel = canvas.AddPanel(Surface.Panel, spacing: Space.Small).Sized(720).Pin(Anchor.Top, y: 24);
        panel.AddText(title, TypeStyle.Title);
        return panel;
    }

    public static T AddGraph<T>(Column panel, float height) where T : Component, new()
    {
        var ground = panel.AddChild<Background>().Sized(height: height);
        ground.Surface = Surface.Inset;
        return ground.AddChild<T>().Fill();
    }
}
