using Mirevo.Controls;
using Mirevo.Voice.Sounds;

namespace Mirevo.UI;

/// <summary>
/// A popup that asks something and waits for the answer: a title, a description and up to three buttons. Without a first
/// button, a click anywhere goes on.
/// </summary>
public partial class DialogUI : PopupUI, IReturnsSelection<string>
{
    public const int NoSelection = -1;

    private Action<string>? _onSelection;

    /// <summary>The number of the pressed button from 0, or <see cref="NoSelection"/>.</summary>
    public int SelectedOption { get; protected set; } = NoSelection;

    public bool SelectionMade => SelectedOption != NoSelection;

    public bool ClickToContinue { get; set; }

    /// <summary>What escape presses: the cross in its corner, or "Back"; null where the learner has to answer.</summary>
    public virtual Button? Cross { get; set; }

    /// <summary>Finds the dialog its place. Null for one that has a place of its own.</summary>
    public DialogStage? Stage { get; set; }

    /// <summary>It has a place of its own, and still is out of sight behind whatever the application asks.</summary>
    public bool MakesWay { get; set; }

    /// <summary>The part that the stage makes as high as what it holds, or as the screen allows.</summary>
    public ScrollView? ScrollView { get; set; }

    /// <summary>What the stage does to the room meanwhile.</summary>
    public RoomView RoomView { get; set; }

    /// <summary>Called when <see cref="RunCR()"/> has closed the dialog.</summary>
    public Action? OnComplete { get; set; }

    /// <param name="button1">Null hides the button, and an empty text also lets any click go on.</param>
    public void Populate(
        string title, string description, string? button1 = null, string? button2 = null, string? button3 = null)
    {
        SetText(PopupUI.Header, title);
        SetText(PopupUI.Body, TextUtils.FormatLinks(description));
        SetText("Button1", button1);
        SetText("Button2", button2);
        SetText("Button3", button3);
        ClickToContinue = button1?.Length == 0;
        Object.FindInChildren<Answers>(inactive: true)?.Arrange();
    }

    /// <summary>Takes terms; an empty one gives no text, or no button.</summary>
    public void PopulateWithLocalisationIDs(
        string? titleID, string? descriptionID, string? button1ID, string? button2ID = null, string? button3ID = null)
    {
        Populate(Find(titleID) ?? "", Find(descriptionID) ?? "", Find(button1ID), Find(button2ID), Find(button3ID));

        static string? Find(string? term) => string.IsNullOrEmpty(term) ? null : Localisation.GetRawText(term);
    }

    public override void Show(Action? onComplete = null)
    {
        ClearUserSelection();
        base.Show(onComplete);
        Stage?.Place(this);
    }

    public void ClearUserSelection() => SelectedOption = NoSelection;

    /// <summary>The learner pressed a button.</summary>
    /// <param name="option">From 0.</param>
    public virtual void ButtonClicked(int option) => Select(option, $"{option}");

    /// <summary>The learner chose something that has a name, such as an entry of a list.</summary>
    public virtual void ButtonClicked(string option)
    {
        AudioController.Instance?.PlayUI(UISounds.Click);
        Select(0, option);
    }

    /// <summary>Presses a button for the learner, even while presses are locked.</summary>
    /// <param name="option">From 0, in the order of the tree.</param>
    public void SimulateButtonClick(int option) =>
        Object.FindAllInChildren<MVButton>()[option].Clicked(forceAlways: true);

    /// <param name="index">From 1.</param>
    public SceneObject? GetButton(int index) => Scenegraph.Find(Object, $"Button{index}");

    public void OnSelection(Action<string>? listener) => _onSelection = listener;

    public virtual void OnCancel(Action? listener) => MVLogger.Info("Dialog", "DialogUI OnCancel Not implemented");

    private void Select(int option, string name)
    {
        MVLogger.Log($"User selected option {name} in popup {Object.Name}", LogClassification.Step);
        SelectedOption = option;
        _onSelection?.Invoke(name);
    }

    private void SetText(string element, string? text)
    {
        if (Scenegraph.Find(Object, element) is not { } item)
            return;
        item.ActiveSelf = !string.IsNullOrEmpty(text);
        TextUtils.SetText(Object, element, text ?? "");
    }
}
