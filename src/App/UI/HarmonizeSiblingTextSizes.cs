using System.Collections;

namespace Mirevo.UI;

/// <summary>
/// Gives texts of one name the same size on all cards of a row: the smallest that one of them needed to fit. Sits on any of
/// the cards.
/// </summary>
public sealed class HarmonizeSiblingTextSizes : Component
{
    public void Harmonize()
    {
        var texts = Object.Parent!.Children.SelectMany(static card => card.FindAllInChildren<Text>(inactive: true)).ToLookup(static text => text.Object.Name);
        foreach (var group in texts)
        {
            float smallest = group.Min(static text => text.Size);
            foreach (var text in group.Where(static text => text.Object.ActiveInTree))
                (text.Style, text.SmallestSize) = (text.Style.At(smallest), null);
        }
    }

    protected override void OnStart() => StartRoutine(HarmonizeCR());

    /// <summary>The cards have their sizes a frame later.</summary>
    private IEnumerator HarmonizeCR()
    {
        yield return null;
        Harmonize();
    }
}
