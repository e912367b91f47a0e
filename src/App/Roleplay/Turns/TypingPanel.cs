using Mirevo.UI;
using Mirevo.UI.Typing;

namespace Mirevo.Roleplay.Turns;

/// <summary>Where the learner types what they would say, below the faces. Enter sends it.</summary>
public sealed class TypingPanel : DialogUI
{
    private const float Width = 640;

    private FreeformTypeInFormHandler _form = null!;
    private bool _isCancelled;

    /// <summary>The learner has sent something, or thought better of it.</summary>
    public bool IsDone => _form.Submitted || _isCancelled;

    /// <summary>Empty if nothing was sent.</summary>
    public string Text => _form.GetText();

    public static TypingPanel Show(LLMConversationSequence talk)
    {
        var panel = talk.AddDialog<TypingPanel>("Typing", Width);
        panel.StandBelowFaces();
        panel.Show();
        return panel;
    }

    protected override void Build()
    {
        base.Build();
        if (RoleplayState.Current.LastWords is { Length: > 0 } question)
            this.AddLastWords(question);
        _form = this.AddChild<FreeformTypeInFormHandler>();
        _form.Setup();
        _form.MakeBrief();
        Cross = _form.Tools.AddButton(Localisation.GetText("CANCEL"), () => _isCancelled = true, ControlStyle.Quiet);
    }
}
