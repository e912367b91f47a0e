/*
 * Shows the pad on which a class code is entered, in English or Arabic. Open does all the work: it
 * switches the language, replaces the pad and fills it with texts. An entered code is only shown
 * back as a notification; nobody is signed in.
 */
using Mirevo.SceneBrowser.UI;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Popups;

public sealed class CodePadScene : PopupScene
{
    private static readonly GalleryTexts _arabic = new(Direction.RightToLeft, new()
    {
        ["Enter your class code"] = "أدخل رمز صفك",
        ["Your teacher or coach gave it to you."] = "أعطاك إياه معلمك أو مدربك.",
        ["Sign in"] = "تسجيل الدخول",
        ["Continue as a guest"] = "المتابعة كضيف",
    });

    private Canvas _screen = null!;
    /// <summary>
    /// Set by the first Open, which BuildPopups calls, so the digit steps can count on it.
    /// </summary>
    private KeyboardUI? _pad;

    public override string Name => "code-pad";

    public override string About => "A code is entered with digits on the screen, or with the computer's keyboard.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Some digits", () => _pad!.OverrideText("47192")),
        new("All digits", () => _pad!.OverrideText("47192041")),
        new("Arabic", () => Open(_arabic)),
        new("English", () => Open(GalleryTexts.English)),
    ];

    protected override void BuildPopups(SceneObject managers)
    {
        _screen = new SceneObject("Screen").Add<Canvas>();
        Open(GalleryTexts.English);
    }

    /// <summary>
    /// Labels are written into the pad as it is built, so a change of language needs a new pad. The
    /// old one is destroyed first, or two would lie at the same anchor.
    /// </summary>
    private void Open(GalleryTexts texts)
    {
        SwitchTo(texts);
        _pad?.Object.Destroy();
        _pad = _screen.AddChild<KeyboardUI>("Code pad").Pin(Anchor.Left, Metrics.MarginX);
        _pad.Heading.AddText(texts["Enter your class code"], TypeStyle.Title);
        _pad.Heading.AddText(texts["Your teacher or coach gave it to you."], colour: Palette.TextSoft);
        _pad.AddOutput();
        _pad.AddOutput();
        _pad.ValidateButton.Label.Value = texts["Sign in"];
        _pad.Populate(texts["Continue as a guest"]);
        _pad.OnSelection(code => SystemUIManager.ShowNotification(code, timeToShow: 4));
        _pad.Show();
    }
}
