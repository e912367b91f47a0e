namespace Mirevo.Controls;

/// <summary>A button that can be pressed by saying its phrase.</summary>
/// <param name="PhraseKey">In lower case; several alternatives are separated by commas.</param>
public sealed record ButtonInfo(SceneObject Button, string PhraseKey)
{
    public void Press() => Button.Get<MVButton>().Clicked(forceAlways: true);
}
