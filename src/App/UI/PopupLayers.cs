using Mirevo.Engine;
using Mirevo.Engine.UI;

namespace Mirevo.UI;

/// <summary>The open popups. Only those of the highest layer can be used.</summary>
internal sealed class PopupLayers(World world)
{
    private readonly List<PopupUI> _open = [];

    public PopupUI.Layers Top { get; private set; }

    public static PopupLayers Of(World world) =>
        world.Services.Find<PopupLayers>() ?? world.Services.Add(new PopupLayers(world));

    public void Enter(PopupUI popup)
    {
        _open.Add(popup);
        if (popup.Layer > Top)
            UserInterface.Of(world).Selection.Select(null); // Nobody types on into what is covered.
        Arrange();
    }

    public void Leave(PopupUI popup)
    {
        if (_open.Remove(popup))
            Arrange();
    }

    private void Arrange()
    {
        Top = _open.Select(static popup => popup.Layer).DefaultIfEmpty().Max();
        foreach (var popup in _open.ToArray())
            popup.StepBack(Top - popup.Layer);
    }
}
