/*
 * Opens the screen keys for the text field on the same object, when it is clicked or its editing
 * starts.
 */
using Mirevo.Engine.UI.Events;

namespace Mirevo.UI.Keyboards;

/// <summary>On a text field: whoever presses it gets keys on the screen.</summary>
public sealed class InputFieldManager : BoxComponent, IPressHandler
{
    private TextField _field = null!;

    public bool IsInteractable => true;

    public void OnPointerDown(PointerEvent pointer)
    {
    }

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    public void OnClick(PointerEvent pointer) => KeyboardManager.Instance?.Open(_field);

    protected override void Build()
    {
        _field = Object.Get<TextField>();
        _field.Edited.Add(OnEdited);
    }

    /// <summary>
    /// A field that is already selected may have begun its editing before this listened, so the
    /// selection is checked here too.
    /// </summary>
    protected override void OnEnable() => OnEdited(UserInterface.Of(World).Selection.Selected == Object);

    private void OnEdited(bool isEdited)
    {
        if (isEdited)
            KeyboardManager.Instance?.Open(_field);
    }
}
