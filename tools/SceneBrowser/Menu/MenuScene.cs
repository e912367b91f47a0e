/*
 * Holds what the menu scenes share: BuildParts sets up texts, backdrop and canvas once, then
 * Translate and Refill lead to the Show of the derived scene. Each language step takes the same
 * way again.
 */
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;

namespace Mirevo.SceneBrowser.Menu;

/// <summary>A panel of the main menu with made-up content, in three languages.</summary>
public abstract class MenuScene : ApplicationScene
{
    private Canvas _canvas = null!;

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("English", () => Translate("en", Direction.LeftToRight)),
        new("German", () => Translate("de", Direction.LeftToRight)),
        new("Arabic", () => Translate("ar", Direction.RightToLeft)),
    ];

    /// <summary>Makes the panel and shows it.</summary>
    protected abstract void Show(Canvas canvas);

    protected static string PictureOf(string unit) => ContentFolder.PathOf($"units/{unit}/picture.jpg");

    protected sealed override void BuildParts(World world)
    {
        // Must come before the first Translate, because Show looks the texts up while it fills the
        // panel.
        MenuTexts.AddTo(world.Services.Get<TermBook>());
        AddBackdrop();
        _canvas = new SceneObject("Screen").Add<Canvas>();
        Translate("en", Direction.LeftToRight);
    }

    /// <summary>Makes the panel anew.</summary>
    protected void Refill()
    {
        // Clears the previous veil and panel, or they would pile up with each step.
        foreach (var old in _canvas.Object.Children)
            old.Destroy();
        _canvas.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        Show(_canvas);
    }

    private void Translate(string language, Direction direction)
    {
        // Language and direction are set before the refill, so the new panel is built with both.
        Localisation.SetLanguage(language);
        _canvas.Box.Direction = direction;
        Refill();
    }
}
