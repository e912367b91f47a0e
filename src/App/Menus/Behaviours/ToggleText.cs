/*
 * Steps an index through Texts and writes the entry into a text below its object.
 */
namespace Mirevo.Menus.Behaviours;

/// <summary>Words on a button that take turns.</summary>
public sealed class ToggleText : Component
{
    private int _textIdx;

    public IReadOnlyList<string> Texts { get; init; } = ["REC", "STOP"];

    public void Toggle()
    {
        // Two texts give 0, 1, 0; an empty list would divide by zero.
        if (Texts.Count > 0)
            _textIdx = (_textIdx + 1) % Texts.Count;
        Show();
    }

    protected override void OnStart() => Show();

    private void Show()
    {
        if (Texts.Count > 0)
            Object.FindInChildren<Text>()?.Value = Texts[_textIdx];
    }
}
