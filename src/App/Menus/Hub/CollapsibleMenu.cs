/*
 * Keeps the ways that lead on from here in a fold beside a menu button. Subclasses supply the
 * fold, build a button for each way and empty the list; this class decides when that happens and
 * holds the open state. OpenMenu fills the list before it plays the animation, Update then lets
 * buttons rest or answer while the menu is open, and CloseMenu hides the fold once its animation
 * has ended. AddMenuButton has to run before the menu can open, since OpenMenu reads the button.
 */
using Mirevo.Accessibility;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Animation;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>A menu button that folds out the ways of <see cref="MenuWay.All"/>, and in again.</summary>
public abstract class CollapsibleMenu : BoxComponent
{
    /// <summary>
    /// Filled together with the subclass's list, so that Update can reach each button along with
    /// the conditions of its way.
    /// </summary>
    private readonly List<(MenuWay Way, Button Button)> _ways = [];

    public event Action? OnMenuOpen;

    public event Action? OnMenuClose;

    public bool IsOpen { get; private set; }

    protected Button MenuButton { get; private set; } = null!;

    /// <summary>Shows while the menu is folded out.</summary>
    protected abstract SceneObject Fold { get; }

    public void ToggleMenu()
    {
        if (IsOpen)
            CloseMenu();
        else
            OpenMenu();
    }

    public void OpenMenu()
    {
        // A button that is hidden, itself or through a parent, cannot open its menu, even if
        // OpenMenu is called directly.
        if (AppSettings.HardPaused || IsOpen || !MenuButton.Object.ActiveInTree)
            return;
        Fold.ActiveSelf = true;
        ChangeButtonsActiveState();
        (IsOpen, MenuButton.IsChosen) = (true, true);
        OnMenuOpen?.Invoke();
        Play(Clip.Appear);
        ScreenReaderManager.Instance?.Announce(Fold);
    }

    public void CloseMenu()
    {
        if (!IsOpen)
            return;
        // Listeners still find IsOpen true here, while those of OnMenuOpen are called after it has
        // changed.
        OnMenuClose?.Invoke();
        (IsOpen, MenuButton.IsChosen) = (false, false);
        Play(Clip.Leave).Then(() => Fold.ActiveSelf = false);
    }

    /// <summary>Closes whichever menu is folded out.</summary>
    /// <returns>False if none was.</returns>
    internal static bool CloseAny()
    {
        var open = World.Current.Scenes.FindAll<CollapsibleMenu>().Find(static menu => menu.IsOpen);
        open?.CloseMenu();
        return open is not null;
    }

    /// <summary>The keyboard comes from the menu button to the ways, wherever those open.</summary>
    protected void AddMenuButton(Component parent, ControlStyle style)
    {
        // A headset has its own menu.
        MenuButton = parent.AddIconButton(
            "menu",
            "menu/title",
            () =>
            {
                if (AppSettings.Features.VR)
                    ApplicationUI.Instance?.OpenPanel(ApplicationUI.PanelType.VRMenu);
                else
                    ToggleMenu();
            },
            style);
        MenuButton.ChosenStyle = style with { Normal = ControlStyle.Card.Hover };
        // The fold is taken out of the children and put at the end, so it comes last wherever it
        // was added.
        parent.Object.GetOrAdd<UIWindow>().PreferredOrderOfElements = [.. parent.Object.Children.Where(part => part != Fold), Fold];
    }

    /// <summary>
    /// The action already closes the menu before it goes the way, so subclasses only hand it to
    /// their button.
    /// </summary>
    protected abstract Button AddWay(MenuWay way, Action go);

    protected static Button AddEntry(Component list, MenuWay way, Action go)
    {
        var button = list.AddButton(Localisation.GetText(way.Term), go, ControlStyle.MenuRow, way.Icon);
        button.Object.FindInChildren<Icon>()!.Colour = Palette.TextSoft;
        return button;
    }

    protected abstract void Clear();

    protected override void OnEnable()
    {
        StepSequencer.Instance?.OnGraphCountChange += Refresh;
        PopupLayers.Of(World).Opened += MakeRoom;
    }

    protected override void OnDisable()
    {
        StepSequencer.Instance?.OnGraphCountChange -= Refresh;
        PopupLayers.Of(World).Opened -= MakeRoom;
    }

    protected override void Update()
    {
        if (!IsOpen)
            return;
        if (SystemUIManager.PopupShowing || ApplicationUI.Instance is not { AllowUIMenus: true })
        {
            CloseMenu();
            return;
        }
        // A panel that is already open lets ways that need a pause be taken even where a soft
        // pause is not allowed.
        bool canPause = AppSettings.SoftPauseAllowed || ApplicationUI.Instance.CheckIfAnyPanelIsOpen();
        foreach (var (way, button) in _ways)
            button.IsInteractable = way.CanBeTaken() && (canPause || !way.NeedsPause);
    }

    /// <summary>Pages have their title and buttons where the menu folds out.</summary>
    private void MakeRoom(PopupUI popup)
    {
        if (!popup.IsNotice)
            CloseMenu();
    }

    /// <summary>Another graph may have other ways.</summary>
    private void Refresh()
    {
        if (IsOpen)
            ChangeButtonsActiveState();
    }

    /// <summary>Shows what leads on from here.</summary>
    private void ChangeButtonsActiveState()
    {
        // Both go together: a pair left in the list would have Update change a button that the
        // subclass has removed.
        Clear();
        _ways.Clear();
        foreach (var way in MenuWay.FindAll())
        {
            _ways.Add((way, AddWay(way, () =>
            {
                // Closing comes first, so if the way opens a popup, MakeRoom finds the menu closed
                // and does nothing.
                CloseMenu();
                way.Go();
            })));
        }
    }

    private Tween<float> Play(Clip clip)
    {
        World.Tweens.Kill(Fold);
        // Sets the clip's first state at once, without waiting for the tween's first step.
        clip.Apply(Fold.Box(), 0);
        return Tween.Float(0, 1, clip.Seconds, share => clip.Apply(Fold.Box(), share)).Unscaled().For(Fold);
    }
}
