namespace Mirevo.Engine.UI;

/// <summary>A component whose content asks for room; a box without a width or height of its own is as large as that.</summary>
public interface IContent
{
    bool Enabled { get; }

    float ContentWidth { get; }

    /// <summary>The height that the content needs at this width.</summary>
    float ContentHeight(float width);
}
