using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Sounds;

namespace Mirevo.UI;

/// <summary>A pad on which the learner enters a short code.</summary>
public partial class KeyboardUI : PopupUI, IReturnsSelection<string>
{
    private bool _isCompleted;
    private bool _showsDraft;
    private Action<string>? _onSelection;
    private Action? _onCancel;

    /// <summary>What stands there when the pad opens. The first new character takes the place of a whole code.</summary>
    public string Draft { get; set; } = "";

    /// <summary>The draft was wrong: the learner sees it, but cannot hand it over again.</summary>
    public bool IsDraftRefused { get; set; }

    /// <summary>What was entered so far.</summary>
    public string Result { get; private set; } = "";

    private int MostCharacters => _outputs.Sum(static part => part.MaxChar);

    private bool IsValid => !(_showsDraft && IsDraftRefused) && Result.Length <= MostCharacters
        && Result.Length >= _outputs.Sum(static part => part.MinChar);

    /// <param name="cancelButtonText">Empty hides the button.</param>
    public void Populate(string cancelButtonText)
    {
        CancelButton.Label.Value = cancelButtonText;
        CancelButton.Object.ActiveSelf = cancelButtonText.Length > 0;
    }

    public void KeyPressed(string key)
    {
        AudioController.Instance?.PlayUI(UISounds.Click);
        if (_showsDraft)
            OverrideText("");
        if (Result.Length < MostCharacters)
            OverrideText(Result + key);
    }

    /// <summary>Takes over a whole code, or as much of a text as has room. Codes are often sent with spaces or dashes.</summary>
    public void Paste(string text)
    {
        string code = string.Concat(text.Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant();
        string joined = code.Length >= MostCharacters || _showsDraft ? code : Result + code;
        OverrideText(joined[..Math.Min(joined.Length, MostCharacters)]);
    }

    public void Backspace()
    {
        if (Result.Length > 0)
            OverrideText(Result[..^1]);
    }

    public void OverrideText(string text)
    {
        (Result, _showsDraft) = (text, false);
        ShowResult();
    }

    /// <summary>Hands the code over if it is as long as it should be.</summary>
    public virtual void Validate()
    {
        if (!IsValid)
            return;
        _isCompleted = true;
        _onSelection?.Invoke(Result);
    }

    public void Cancel()
    {
        OverrideText("");
        _isCompleted = true;
        _onCancel?.Invoke();
    }

    /// <summary>Shows the pad until a code is entered or the learner cancels.</summary>
    public IEnumerator RunCR()
    {
        _isCompleted = false;
        yield return ShowCR();
        yield return Wait.Until(() => _isCompleted || !Visible);
        yield return HideCR();
    }

    /// <summary>The same for a pad that is open and stays so.</summary>
    public IEnumerator WaitForCodeFromUserCR()
    {
        _isCompleted = false;
        yield return Wait.Until(() => _isCompleted || !Visible);
    }

    public void OnSelection(Action<string>? listener) => _onSelection = listener;

    public void OnCancel(Action? listener) => _onCancel = listener;

    protected override void OnEnable()
    {
        (Result, _showsDraft) = (Draft, Draft.Length > 0 && Draft.Length >= MostCharacters);
        base.OnEnable();
        ShowResult();
    }

    private void ShowResult()
    {
        int start = 0;
        foreach (var part in _outputs)
        {
            int end = Math.Min(start + part.MaxChar, Result.Length);
            bool isNext = Result.Length >= start && Result.Length < start + part.MaxChar;
            part.Output.Show(Result[Math.Min(start, end)..end], isNext);
            start += part.MaxChar;
        }
        ValidateButton.IsInteractable = IsValid;
        BackspaceButton.IsInteractable = Result.Length > 0;
    }
}
