namespace Mirevo.Popups;

/// <summary>Lets the learner choose one of several options, and change their mind before they confirm it.</summary>
public sealed class SelectAndConfirmPopupNode : PopupNode
{
    /// <summary>The learner may also choose none of them.</summary>
    public bool HasNoSelectionButton { get; set; }

    public override IEnumerable<string> Outputs =>
        HasNoSelectionButton ? [.. base.Outputs, SelectAndConfirmPopupSequence.NoSelectionPort] : base.Outputs;

    public override IEnumerable<string> Terms => HasNoSelectionButton
        ? [.. base.Terms, $"{TranslationID}/{SelectAndConfirmPopupSequence.ConfirmID}", $"{TranslationID}/{SelectAndConfirmPopupSequence.NoSelectionPort}"]
        : [.. base.Terms, $"{TranslationID}/{SelectAndConfirmPopupSequence.ConfirmID}"];

    protected override Type Template => typeof(SelectAndConfirmTemplate);

    public override void OnEnter()
    {
        base.OnEnter();
        ShowPopup<SelectAndConfirmPopupSequence>()?.HasNoSelectionButton = HasNoSelectionButton;
    }
}
