/*
 * Opens a popup with two buttons whose contents come from the component list named after this
 * scene. The list is read through RoomComponentsScene.Read at each press, not when the scene is
 * built.
 */
using Mirevo.Popups;
using Mirevo.SceneBrowser.StepGraph;

namespace Mirevo.SceneBrowser.SceneStaging.Components;

public sealed class PanelComponentsScene : StepPopupScene
{
    public override string Name => "panel-components";

    public override string About => "What authors put on a panel without code: the list beside this scene.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Open", () => Show(new GenericPopup
        {
            Prefab = new GenericPopupTemplate { Components = RoomComponentsScene.Read(Name) },
            Buttons = ["no", "yes"],
        })),
    ];
}
