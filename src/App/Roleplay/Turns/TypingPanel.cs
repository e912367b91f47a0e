using Mirevo.Engine.UI.Typography;
using Mirevo.UI;
using Mirevo.UI.Typing;

namespace Mirevo.Roleplay.Turns;

/// <summary>Where the learner types what they would say, below the faces. Enter sends it.</summary>
public sealed class TypingPanel : DialogUI
{
    private const float Width = 640;

    /// <summary>Of what was said to the learner: two lines, with the question that comes last.</summary>
    private const int MostLetters = 140;

    private FreeformTypeInFormHandler _form = null!;
    private bool _isCancelled;

    /// <summary>The learner has sent something, or thought better of it.</summary>
    public bool IsDone => _form.Submitted || _isCancelled;

    /// <summary>Empty if nothing was sent.</summary>
    public string Text => _form.GetText();

    public static TypingPanel Show(LLMConversationSequence talk)
    {
        var panel = talk.AddDialog<TypingPanel>("Typing", Width).Pin(Anchor.Bottom, y: Metrics.MarginY);
        panel.Stage = null;
        panel.Show();
        return panel;
    }

    protected override void Build()
    {
        base.Build();
        if (RoleplayState.Current.LastWords is { Length: > 0 } question)
        {
            var text = this.AddText(TextUtils.KeepEnd(question, MostLetters), TypeStyle.Label);
            (text.IsLiteral, text.MaxLines, text.Overflow) = (true, 2, Overflow.Ellipsis);
        }
        _form = this.AddChild<FreeformTypeInFormHandler>();
        _form.Setup();
        (_form.Field.Lines, _form.Field.SendsOnEnter) = (2, true);
        _form.Field.Submitted.Add(_ => _form.SubmitButton.OnSubmit());
        Cross = _form.Tools.AddButton(Localisation.GetText("CANCEL"), () => _isCancelled = true, ControlStyle.Quiet);
    }
}
