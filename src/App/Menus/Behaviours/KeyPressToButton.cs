using Mirevo.Controls;
using Mirevo.Engine.Input;

namespace Mirevo.Menus.Behaviours;

/// <summary>Presses its button when the learner presses a key, unless they write something.</summary>
public sealed class KeyPressToButton : Component
{
    public required Key KeyCode { get; init; }

    protected override void Update()
    {
        if (World.Services.Find<InputState>()?.Keyboard.WasPressed(KeyCode) == true
            && !UserInterface.Of(World).Selection.IsTyping && Object.Get<MVButton>() is var button && button.Available())
            button.Clicked(forceAlways: false);
    }
}
