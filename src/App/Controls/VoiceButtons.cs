namespace Mirevo.Controls;

/// <summary>The buttons that can be seen now, oldest first, each with the phrase that presses it.</summary>
internal sealed class VoiceButtons
{
    private const string PhraseTerms = "speech_buttons/";

    private readonly List<ButtonInfo> _infos = [];

    /// <summary>Tells apart what has no label, or one like another's.</summary>
    private int _number;

    public event Action? Changed;

    public IReadOnlyList<ButtonInfo> Infos => _infos;

    public void Add(SceneObject button, string label)
    {
        string unique = MakeUnique(label, button);
        button.Get<MVButton>().UseTwoWords |= unique != label;
        string phrase = Normalise(unique);
        while (phrase.Length == 0 || (label.Length == 0 && IsUsed(phrase, button)))
            phrase = Localise($"{_number++}");
        _infos.Add(new ButtonInfo(button, phrase));
        Changed?.Invoke();
    }

    public void Remove(SceneObject button)
    {
        _infos.RemoveAll(info => info.Button == button);
        _number = 0;
        Changed?.Invoke();
    }

    /// <returns>The phrase that it has now; null if it is no such button.</returns>
    public string? Rename(SceneObject button, string label)
    {
        string phrase = Normalise(MakeUnique(label, button));
        int index = _infos.FindIndex(info => info.Button == button);
        if (index < 0)
            return null;
        _infos[index] = new ButtonInfo(button, phrase);
        Changed?.Invoke();
        return phrase;
    }

    private static string Normalise(string label) =>
        label.Length == 0 ? "" : Localise(TextUtils.StripPunctuation(label).ToLowerInvariant());

    private static string Localise(string phrase) =>
        Localisation.GetText(PhraseTerms + phrase) is { Length: > 0 } text ? text : phrase;

    private static string FirstWord(string text) => TextUtils.SplitAndCleanCSV(text)[0];

    /// <summary>A label that begins like the phrase of another button becomes that word with a number.</summary>
    private string MakeUnique(string label, SceneObject button)
    {
        string unique = label;
        foreach (var info in _infos)
        {
            var other = info.Button.Get<MVButton>();
            if (label.Length == 0 || !other.Available() || !FirstWord(info.PhraseKey).Equals(FirstWord(label), StringComparison.OrdinalIgnoreCase))
                continue;
            other.UseTwoWords = true;
            _number++;
            unique = $"{FirstWord(label)} {_number}";
        }
        // The count begins anew with each button that goes, and others keep their numbers.
        while (unique != label && IsUsed(Normalise(unique), button))
            unique = $"{FirstWord(label)} {++_number}";
        return unique;
    }

    private bool IsUsed(string phrase, SceneObject button) => _infos.Exists(info => info.Button != button && info.PhraseKey == phrase);
}
