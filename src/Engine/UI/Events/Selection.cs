using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI.Events;

/// <summary>The one object that the keyboard speaks to.</summary>
public sealed class Selection
{
    private readonly UserInterface _interface;
    private readonly Navigator _navigator;
    private SceneObject? _selected;
    private bool _usesKeyboard;
    private (string Text, int Caret) _composition = ("", 0);

    internal Selection(UserInterface owner)
    {
        _interface = owner;
        _navigator = new Navigator(owner);
    }

    public SceneObject? Selected => _selected is { ActiveInTree: true } && _selected.Exists() ? _selected : null;

    /// <summary>Something is being typed into: shortcuts should keep still.</summary>
    public bool IsTyping => Dispatch.HandlerOf<ITypingHandler>(Selected) is not null;

    /// <summary>Tab and arrows move the selection, enter and escape act on it. Off where others see to that.</summary>
    public bool NavigatesByKeys { get; set; } = true;

    /// <summary>What enter presses while nothing is selected; it may find nothing.</summary>
    public Func<SceneObject?>? FindMain { get; set; }

    /// <summary>Escape has closed something in this frame, so it is for nobody else.</summary>
    public bool HasCancelled { get; internal set; }

    /// <summary>Moves the selection; null takes it away. It shows to those who use the keyboard.</summary>
    public void Select(SceneObject? item)
    {
        if (item == Selected)
            return;
        var before = Selected;
        _selected = item;
        Dispatch.Send<ISelectHandler>(before, static handler => handler.OnDeselect());
        if (_selected != item)
            return;
        Dispatch.Send<ISelectHandler>(item, handler => handler.OnSelect(_usesKeyboard));
        if (_usesKeyboard)
            Dispatch.Send<IRevealHandler>(Dispatch.HandlerOf<IRevealHandler>(item), handler => handler.Reveal(item!.Box()));
    }

    /// <summary>A press selects what it meets, and takes the selection from all else.</summary>
    internal void SelectByPress(SceneObject? under)
    {
        _usesKeyboard = false;
        var item = Dispatch.HandlerOf<ISelectHandler>(under);
        Select(item?.Find<ISelectHandler>() is { CanBeSelected: true } ? item : null);
    }

    /// <summary>Gives a key or text to what is selected; what that leaves moves the selection.</summary>
    public void Type(Keystroke stroke)
    {
        bool isTaken = false;
        Dispatch.Send<IKeyHandler>(Dispatch.HandlerOf<IKeyHandler>(Selected), handler => isTaken |= handler.OnKey(stroke));
        if (isTaken || !NavigatesByKeys)
            return;
        _usesKeyboard = true;
        switch (stroke.Key)
        {
            case Key.Enter or Key.Space when !stroke.IsRepeat && !_interface.IsLocked:
                var target = Selected ?? (stroke.Key == Key.Enter ? FindMain?.Invoke() : null);
                Dispatch.Send<ISubmitHandler>(Dispatch.HandlerOf<ISubmitHandler>(target), static handler => handler.OnSubmit());
                break;
            case Key.Escape:
                var open = Dispatch.HandlerOf<ICancelHandler>(Selected);
                HasCancelled = open is not null;
                Dispatch.Send<ICancelHandler>(open, static handler => handler.OnCancel());
                break;
            default:
                if (_navigator.Next(Selected, stroke) is { } next)
                    Select(next);
                break;
        }
    }

    /// <summary>Has the input method help where something is typed into, and hands on what it composes.</summary>
    internal void Compose(TextEntry entry)
    {
        if (entry.IsActive != IsTyping)
            Switch(entry);
        if (_composition == (entry.Composition, entry.CompositionCaret))
            return;
        _composition = (entry.Composition, entry.CompositionCaret);
        Dispatch.Send<ITypingHandler>(
            Dispatch.HandlerOf<ITypingHandler>(Selected),
            handler => handler.OnCompose(_composition.Text, _composition.Caret));
    }

    private void Switch(TextEntry entry)
    {
        if (IsTyping)
            entry.Begin();
        else
            entry.End();
    }
}
