namespace Mirevo.SceneBrowser.Timing;

/// <summary>A panel on which a scene writes down what happens, the newest line last.</summary>
internal sealed class Notes
{
    private const int MostLines = 14;

    private readonly List<string> _lines = [];
    private readonly Text _text;

    public Notes(string title)
    {
        var panel = new SceneObject("Screen").Add<Canvas>().AddPanel(Surface.Panel).Sized(480).Pin(Anchor.Centre);
        panel.AddText(title, TypeStyle.Title);
        _text = panel.AddText("", colour: Palette.TextSoft).Sized(height: MostLines * TypeStyle.Body.Line);
    }

    public void Write(string line)
    {
        _lines.Add(line);
        _text.Value = string.Join('\n', _lines.TakeLast(MostLines));
    }
}
