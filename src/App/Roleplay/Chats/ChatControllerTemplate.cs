using Mirevo.StepGraph;

namespace Mirevo.Roleplay.Chats;

/// <summary>The panel of a talk that is made of steps. It stays while they change.</summary>
public sealed class ChatControllerTemplate : StepTemplate
{
    /// <summary>The term above those of the panel: "record", "recording", "thinking", "speaking" and "finishing".</summary>
    public string Term { get; set; } = "chat";

    public override void Build(SceneObject root)
    {
        root.Box().Fill();
        var panel = new SceneObject("Chat", root).Add(new ChatRecordingUI(Term)).Fill();
        root.Add(new ChatController(panel));
    }
}
