using Mirevo.Engine.Input;

namespace Mirevo.Menus.Behaviours;

/// <summary>With a headset one types on a keyboard in the room: the system shows none of its own.</summary>
public sealed class InputFieldPlatformSpecificSetup : Component
{
    protected override void OnStart()
    {
        if (AppSettings.Features.VR)
            World.Services.Find<InputState>()?.Text.ShowsSystemKeyboard = false;
    }
}
