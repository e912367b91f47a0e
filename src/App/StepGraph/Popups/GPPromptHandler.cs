using Mirevo.Engine.Scenes;
using Mirevo.SceneStaging;

namespace Mirevo.StepGraph.Popups;

/// <summary>A click anywhere closes the popup, although it may have buttons.</summary>
public sealed class GPPromptHandler : Component
{
    protected override void Update()
    {
        var popup = Object.Get<PopupSequence>();
        if (popup.DialogUI.IsTopLayer() && MVInput.Current?.GetDown(ButtonType.Trigger, HandType.Dominant) == true)
            popup.CloseAndLeave("exit");
    }
}
