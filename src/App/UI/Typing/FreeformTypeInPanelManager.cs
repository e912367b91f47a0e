using Mirevo.UI.Recording;

namespace Mirevo.UI.Typing;

/// <summary>Gives learners time to think about what they will type.</summary>
public sealed class FreeformTypeInPanelManager : AnswerPanel
{
    private Button _start = null!;

    /// <summary>The learner wants to type now.</summary>
    public bool Completed { get; private set; }

    public void Setup()
    {
        Completed = false;
        _start.Label.Value = Localisation.GetText("dialog/voiceAltInput/button/startTyping");
    }

    protected override void Build()
    {
        base.Build();
        Top.Across = Align.Centre;
        _start = Top.AddButton("", () => Completed = true, ControlStyle.Primary, "keyboard");
    }
}
