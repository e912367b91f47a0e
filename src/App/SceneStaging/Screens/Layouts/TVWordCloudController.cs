using System.Text.RegularExpressions;
using Mirevo.Sessions;
using Mirevo.Voice.Recognition;

namespace Mirevo.SceneStaging.Screens.Layouts;

/// <summary>
/// A cloud of words, the first ones largest. Its term lists them with commas between; other forms of a word follow it, each
/// behind a "|". Whatever the learner says lights up. If they have said enough words of the list "keywords" already, which
/// "said" beside it tells, the cloud is made of those.
/// </summary>
public sealed class TVWordCloudController : BoxComponent, ISmartTextReceiver
{
    private const float RowHeight = 40;

    /// <summary>Fewer words of the learner's own make no cloud.</summary>
    private const int FewestOwnWords = 3;

    private static readonly TypeStyle[] _sizes = [new(32, 38, Bold: true), new(32, 38, Bold: true), new(26, 38), new(26, 38), new(26, 38)];
    private static readonly TypeStyle _smallest = new(22, 38);

    private readonly List<(Text Word, string[] Forms)> _words = [];
    private SpeechRecognitionManager? _speech;

    public string GetName() => Object.Name;

    public void Set(string localeID)
    {
        string root = localeID[..(localeID.LastIndexOf('/') + 1)];
        string said = Read($"{root}said");
        var own = Split(Read($"{root}keywords")).Where(forms => IsIn(said, forms)).ToList();
        CreateWordCloud(own.Count >= FewestOwnWords ? own : Split(Read(localeID)));

        static string Read(string term) => StateManagement.FillText(Localisation.GetText(term));
    }

    public void ProcessTranscript(string transcript)
    {
        foreach (var (word, _) in _words.Where(known => IsIn(transcript, known.Forms)))
            word.Colour = Palette.Accent;
    }

    protected override void OnEnable()
    {
        _speech = SpeechRecognitionManager.Instance;
        _speech?.PhraseSaidEvent += ProcessTranscript;
        _speech?.PhraseProcessedEvent += ProcessTranscript;
    }

    protected override void OnDisable()
    {
        _speech?.PhraseSaidEvent -= ProcessTranscript;
        _speech?.PhraseProcessedEvent -= ProcessTranscript;
    }

    protected override void Build() => Object.Add<Column>();

    /// <summary>The words of a list, each with its forms.</summary>
    private static IEnumerable<string[]> Split(string phrases) => phrases
        .Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
        .Select(static entry => entry.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        .Where(static forms => forms.Length > 0)
        .DistinctBy(static forms => forms[0], StringComparer.OrdinalIgnoreCase);

    private static bool IsIn(string text, string[] forms) => forms.Any(form =>
        Regex.IsMatch(text, $@"(?<!\w){Regex.Escape(form)}(?!\w)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant));

    /// <summary>As many in a row as fit.</summary>
    private void CreateWordCloud(IEnumerable<string[]> words)
    {
        Scenegraph.DestroyImmediateChildren(Object);
        _words.Clear();
        float room = Box.Size.X;
        Row? row = null;
        foreach (string[] forms in words)
        {
            row ??= AddRow();
            var word = row.AddText(forms[0], _words.Count < _sizes.Length ? _sizes[_words.Count] : _smallest, Palette.Text);
            if (row.ContentWidth > room && row.Object.Children.Count > 1)
                word.Object.SetParent((row = AddRow()).Object, keepWorld: false);
            _words.Add((word, forms));
        }
    }

    private Row AddRow() => this.AddRow(Space.Huge, Align.Centre).Sized(height: RowHeight);
}
