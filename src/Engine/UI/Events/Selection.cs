using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Widgets;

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

    /// <summary>Tab also stops at texts, for those who have them read aloud.</summary>
    public bool ReachesTexts { get => _navigator.ReachesTexts; set => _navigator.ReachesTexts = value; }

    /// <summary>
    /// Tab goes on behind this while nothing is selected that can still be reached: whoever has texts read aloud has heard
    /// what comes before.
    /// </summary>
    public SceneObject? Start { get => _navigator.Start; set => _navigator.Start = value; }

    /// <summary>Gets each key that what is selected has no use for; true keeps it from moving or pressing anything else.</summary>
    public Func<Keystroke, bool>? TakeKey { get; set; }

    /// <summary>What is selected, unless a group around it rests, as behind a panel that has opened meanwhile.</summary>
    private SceneObject? Pressable => Selected is { } item && HitTest.IsInteractable(item) ? item : null;

    /// <summary>Whoever has chosen something with the mouse wants to go on with it, not to choose it again.</summary>
    private SceneObject? ForEnter => (_usesKeyboard ? Pressable : null) ?? FindMain?.Invoke() ?? Pressable;

    /// <summary>The keyboard brought the selection to where it is, which shows.</summary>
    public bool IsShown => _usesKeyboard && Selected is not null;

    /// <summary>What enter presses unless the keyboard has selected something; it may find nothing.</summary>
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
        if (_usesKeyboard && item?.Find<ISelectHandler>() is null)
            item?.Add<SelectableIndicator>();
        Dispatch.Send<ISelectHandler>(before, static handler => handler.OnDeselect());
        if (_selected != item)
            return;
        Dispatch.Send<ISelectHandler>(item, handler => handler.OnSelect(_usesKeyboard));
        if (_usesKeyboard)
            Dispatch.Send<IRevealHandler>(Dispatch.HandlerOf<IRevealHandler>(item), handler => handler.Reveal(item!.Box()));
    }

    /// <summary>A press selects what it meets, and takes the selection from all else. Whoever presses a button types on afterwards.</summary>
    internal void SelectByPress(SceneObject? under)
    {
        _usesKeyboard = false;
        var item = Dispatch.HandlerOf<ISelectHandler>(under);
        if (Dispatch.HandlerOf<IKeepsSelection>(under) is not null || (Selected?.Find<TextField>() is not null && item?.Find<Button>() is not null))
            return;
        bool canBeSelected = item?.Find<ISelectHandler>() is { CanBeSelected: true };
        if (canBeSelected || Selected?.Find<TextField>() is not { KeepsSelection: true })
            Select(canBeSelected ? item : null);
    }

    /// <summary>Gives a key or text to what is selected; what that leaves moves the selection.</summary>
    public void Type(Keystroke stroke)
    {
        bool isTaken = false;
        Dispatch.Send<IKeyHandler>(Dispatch.HandlerOf<IKeyHandler>(Selected), handler => isTaken |= handler.OnKey(stroke));
        if (isTaken || TakeKey?.Invoke(stroke) == true || !NavigatesByKeys)
            return;
        var forEnter = stroke.Key == Key.Enter ? ForEnter : null;
        _usesKeyboard = true;
        switch (stroke.Key)
        {
            case Key.Enter or Key.Space when !stroke.IsRepeat:
                Submit(forEnter ?? Pressable);
                break;
            case Key.Escape:
                Cancel();
                break;
            case Key.PageUp or Key.PageDown:
                ScrollPage(stroke);
                break;
            default:
                if (_navigator.Next(Selected, stroke) is { } next)
                    Select(next);
                break;
        }
    }

    /// <summary>All that tab leads to now, in its order. The list is only good until the next call.</summary>
    public IReadOnlyList<SceneObject> FindReachable() => _navigator.CollectReachable();

    /// <summary>Moves on as tab does.</summary>
    public void SelectNext(bool isBack = false)
    {
        _usesKeyboard = true;
        if (_navigator.Next(Selected, isBack) is { } next)
            Select(next);
    }

    /// <summary>Presses what the keyboard has selected, or else what stands out, as enter does.</summary>
    /// <returns>False if there was nothing to press.</returns>
    public bool Submit() => Submit(ForEnter);

    /// <summary>Closes what is open around the selected object, such as a list of options, as escape does.</summary>
    /// <returns>False if nothing was.</returns>
    public bool Cancel()
    {
        var open = Dispatch.HandlerOf<ICancelHandler>(Selected);
        HasCancelled = open is not null;
        Dispatch.Send<ICancelHandler>(open, static handler => handler.OnCancel());
        return HasCancelled;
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

    /// <summary>What can be scrolled does so, wherever on its panel the selection is.</summary>
    private void ScrollPage(Keystroke stroke)
    {
        bool isTaken = false;
        foreach (var item in FindReachable())
        {
            var view = Dispatch.HandlerOf<IScrollHandler>(item);
            Dispatch.Send<IKeyHandler>(view, handler => isTaken |= handler.OnKey(stroke));
            if (isTaken)
                return;
        }
    }

    private bool Submit(SceneObject? target)
    {
        if (_interface.IsLocked || Dispatch.HandlerOf<ISubmitHandler>(target) is not { } handler)
            return false;
        Dispatch.Send<ISubmitHandler>(handler, static one => one.OnSubmit());
        return true;
    }

    private void Switch(TextEntry entry)
    {
        if (IsTyping)
            entry.Begin();
        else
            entry.End();
    }
}
