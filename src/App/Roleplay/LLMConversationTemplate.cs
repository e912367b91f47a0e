using Mirevo.Dialogs.Captions;
using Mirevo.StepGraph;

namespace Mirevo.Roleplay;

/// <summary>A free talk on the screen: the strip, and captions just above it.</summary>
public sealed class LLMConversationTemplate : StepTemplate
{
    /// <summary>Where captions of a talk are shown without a headset.</summary>
    public const string CaptionsID = "CaptionsUI-LLMConversation-non-vr";

    /// <summary>Above the strip.</summary>
    private const float CaptionsHeight = Metrics.MarginY + Metrics.Strip + Space.Small;

    public override void Build(SceneObject root)
    {
        var ui = root.Box().AddChild<LLMConversationUI>();
        if (!AppSettings.Features.VR)
            root.Box().AddChild<Box>(CaptionsID).Fill().Object.Add(new CaptionsTarget { OwnPlace = new Vector2(0, CaptionsHeight) });
        root.Add(new LLMConversationSequence { UI = ui });
    }
}
