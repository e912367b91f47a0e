using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Phone;

/// <summary>The phone with its chat, its calls and the buttons that lead on.</summary>
public sealed class PhonePopupTemplate : StepTemplate
{
    public override void Build(SceneObject root)
    {
        var phone = root.Box().AddChild<PhoneUI>("Phone");
        root.Add(new PhonePopupSequence
        {
            DialogUI = phone,
            Chat = phone.Panels.AddChild<PhonePopupMessages>("Chat"),
            Call = phone.Panels.AddChild<PhonePopupVideoController>("Call"),
        });
    }
}
