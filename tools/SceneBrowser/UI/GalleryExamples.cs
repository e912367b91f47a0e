using Mirevo.Engine.UI;

namespace Mirevo.SceneBrowser.UI;

/// <summary>What is made of the controls.</summary>
internal sealed class GalleryExamples(Column page, GalleryTexts texts)
{
    public void Add()
    {
        _ = page;
        _ = texts;
    }
}
