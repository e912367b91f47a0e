namespace Mirevo.UI;

/// <summary>
/// Takes its group out of sight while a page or a question of the application is open. They stand in the same place, and
/// half a sentence behind them looks like a mistake.
/// </summary>
public sealed class GivesWay : Component
{
    private Group _group = null!;

    protected override void OnCreate() => _group = Object.GetOrAdd<Group>();

    protected override void LateUpdate()
    {
        bool isBehind = PopupLayers.Of(World).Front is { Layer: > PopupUI.Layers.Default } front && Object.FindInParents<PopupUI>() != front;
        float opacity = isBehind ? 0 : 1;
        if (_group.Opacity != opacity)
            _group.Opacity = opacity;
    }
}
