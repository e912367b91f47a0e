/*
 * Shows one test text and the length of the last frame, with buttons that read the texts again
 * from the content folder or restart the application. OnStart and UpdateiLoc fill the text through
 * RefreshTextbox, and Update rewrites the time in each frame.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.Hosting;
using Mirevo.Sessions;

namespace Mirevo.DevTools;

/// <summary>Reads our texts again while it shows one of them, and how long each frame takes.</summary>
public sealed class iLocUpdating : BoxComponent
{
    private Text _timeText = null!;
    private Text _ilocText = null!;

    public static void ReloadScene() => ApplicationRestart.Run();

    public void UpdateiLoc()
    {
        try
        {
            // The terms must be read before the box is refreshed. If reading fails, the message
            // takes the place of the text until a later refresh.
            World.Services.Get<TermBook>().Refresh(ContentFolder.PathOf("terms"));
            RefreshTextbox();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ContentException)
        {
            _ilocText.Value = error.Message;
        }
    }

    public void RefreshTextbox() => _ilocText.Value = Localisation.GetText("ilocTestString");

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Small;
        _ilocText = this.AddText("");
        _timeText = this.AddText("", TypeStyle.Small, Palette.TextSoft);
        this.AddButton("Read the texts again", UpdateiLoc);
        this.AddButton("Begin anew", ReloadScene);
    }

    protected override void OnStart() => RefreshTextbox();

    protected override void Update() => _timeText.Value = $"{World.Clock.UnscaledDelta}";
}
