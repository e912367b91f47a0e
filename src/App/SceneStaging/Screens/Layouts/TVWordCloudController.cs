using System.Text.RegularExpressions;
using Mirevo.Sessions;
using Mirevo.Voice.Recognition;

namespace Mirevo.SceneStaging.Screens.Layouts;

/// <summary>
/// A cloud of words, the first ones largest. Its term lists them with commas between; other forms of a word follow it, each
/// behind a "|". Whatever the learner says lights up.
/// </summary>
public sealed class TVWordCloudController : BoxComponent, ISmartTextReceiver
{
    private const float RowHeight = 40;

    private static readonly TypeStyle[] _sizes = [new(32, 38, Bold: true), new(32, 38, Bold: true), new(26, 38), new(26, 38), new(26, 38)];
    private static readonly TypeStyle _smallest = new(22, 38);

    private readonly List<(Text Word, string[] Forms)> _words = [];
    private SpeechRecognitionManager? _speech;

    public string GetName() => Object.Name;

    public void Set(string localeID) => CreateWordCloud(StateManagement.FillText(Localisation.GetText(localeID)));

    public void ProcessTranscript(string transcript)
    {
        foreach (var (word, forms) in _words)
        {
            if (forms.Any(form => Regex.IsMatch(transcript, $@"(?<!\w){Regex.Escape(form)}(?!\w)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)))
                word.Colour = Palette.Accent;
        }
    }

    protected override void OnEnable()
    {
        _speech = SpeechRecognitionManager.Instance;
        _speech?.PhraseProcessedEvent += ProcessTranscript;
    }

    protected override void OnDisable() => _speech?.PhraseProcessedEvent -= ProcessTranscript;

    protected override void Build() => Object.Add<Column>();

    /// <summary>Each word once, however often it is listed; as many in a row as fit.</summary>
    private void CreateWordCloud(string phrases)
    {
        Scenegraph.DestroyImmediateChildren(Object);
        _words.Clear();
        float room = Box.Size.X;
        Row? row = null;
        foreach (string entry in phrases.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] forms = entry.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            if (forms.Length == 0 || _words.Exists(known => known.Forms[0].Equals(forms[0], StringComparison.OrdinalIgnoreCase)))
                continue;
            row ??= AddRow();
            var word = row.AddText(forms[0], _words.Count < _sizes.Length ? _sizes[_words.Count] : _smallest, Palette.Text);
            if (row.ContentWidth > room && row.Object.Children.Count > 1)
                word.Object.SetParent((row = AddRow()).Object, keepWorld: false);
            _words.Add((word, forms));
        }
    }

    private Row AddRow() => this.AddRow(Space.Huge, Align.Centre).Sized(height: RowHeight);
}
