using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Dialogs;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;
using Mirevo.Menus.Hub;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Monkey;

/// <summary>What there is on the screen, and where.</summary>
internal sealed class Eyes(FastApp app)
{
    /// <summary>Rounds that find the pixel of a point on a panel that stands askew.</summary>
    private const int Rounds = 4;

    public static StepSequencer? Steps => StepSequencer.Instance;

    public static bool IsInUnit => Steps is { InsideContent: true };

    public static bool IsInMenu => !IsInUnit && Steps?.CurrentStep?.Name == "menu";

    public static string Step => $"{Steps?.CurrentGraph?.Name}/{Steps?.CurrentStep?.Name}";

    public string AllText => string.Join(" | ", FindTexts().Select(static one => one.Value));

    /// <summary>
    /// Something on the screen that is written in another language than the learner's. Classes have names of their own, and reports
    /// are written in the language of the talk.
    /// </summary>
    public string? OtherLanguage => FindTexts().Select(static one => one.Value)
        .FirstOrDefault(static one => one != UserSessionConfig.Current?.ClassName && Tongues.IsOther(one, Localisation.Language)
            && Tongues.IsOther(one, ConfigManager.FindIn(Layer.Unit, Keys.RoleplayLanguage) ?? Localisation.Language));

    /// <summary>What changes when something goes on. Menus may open and close as they like.</summary>
    public string State =>
        $"{Step}/{AnimationManager.Instance?.CurrentSpeechID}/"
        + string.Join('|', FindTexts().Where(static one => one.Object.FindInParents<ApplicationUI>() is null).Select(static one => one.Value));

    public List<PopupUI> FindPanels() => app.World.Scenes.FindAll<PopupUI>().FindAll(static one => one is { Visible: true, IsNotice: false });

    public List<Button> FindButtons() => FindControls<Button>();

    public List<T> FindControls<T>()
        where T : Control => app.World.Scenes.FindAll<T>().FindAll(one => one.AnswersToPresses && PlaceOf(one) is not null);

    public TextField? FindEmptyField() =>
        app.World.Scenes.FindAll<TextField>().Find(static one => one.AnswersToPresses && one.Box.Canvas is not null) is { Value.Length: 0 } field
            ? field
            : null;

    /// <summary>Its middle in pixels; null if that is not on the screen.</summary>
    public Vector2? PlaceOf(BoxComponent item)
    {
        if (item.Box.Canvas is null)
            return null;
        var size = UserInterface.Of(app.World).ScreenSize;
        var pixel = size / 2;
        for (int i = 0; i < Rounds; i++)
        {
            if (item.Box.FromScreen(pixel) is not { } at
                || item.Box.FromScreen(pixel + Vector2.UnitX) is not { } right
                || item.Box.FromScreen(pixel + Vector2.UnitY) is not { } below)
                return null;
            var (x, y) = (right - at, below - at);
            if (!Matrix3x2.Invert(new Matrix3x2(x.X, x.Y, y.X, y.Y, 0, 0), out var toPixels))
                return null;
            pixel += Vector2.Transform((item.Box.Size / 2) - at, toPixels);
        }
        return pixel.X >= 0 && pixel.X < size.X && pixel.Y >= 0 && pixel.Y < size.Y ? pixel : null;
    }

    private IEnumerable<Text> FindTexts() => app.World.Scenes.FindAll<Text>().Where(static one => one.Box.Canvas is not null);
}
