namespace Mirevo.Engine.UI.Editing;

/// <summary>A text with a selection, which reaches from the anchor to the caret.</summary>
public readonly record struct EditState(string Text, int Anchor, int Caret)
{
    public int Start => Math.Min(Anchor, Caret);

    public int End => Math.Max(Anchor, Caret);

    public string Selected => Text[Start..End];
}
