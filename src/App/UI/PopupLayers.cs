using Mirevo.Engine;

namespace Mirevo.UI;

/// <summary>The open popups. Only those of the highest layer can be used.</summary>
internal sealed class PopupLayers
{
    private readonly List<PopupUI> _open = [];
    private readonly UserInterface _interface;

    /// <summary>Where the learner typed when a popup covered it.</summary>
    private TextField? _field;

    private PopupLayers(World world)
    {
        _interface = UserInterface.Of(world);
        _interface.Selection.FindMain = FindMainButton;
    }

    public event Action<PopupUI>? Opened;

    public event Action<PopupUI>? Closed;

    public PopupUI.Layers Top { get; private set; }

    /// <summary>The popup of the highest layer that opened last. What only tells something counts for nothing.</summary>
    public PopupUI? Front => _open.FindLast(popup => popup.Layer == Top && !popup.IsNotice);

    public static PopupLayers Of(World world) =>
        world.Services.Find<PopupLayers>() ?? world.Services.Add(new PopupLayers(world));

    public void Enter(PopupUI popup)
    {
        _open.Add(popup);
        if (popup.Layer > Top || IsInMiddle(popup))
            LeaveField();
        Arrange();
        Opened?.Invoke(popup);
    }

    public void Leave(PopupUI popup)
    {
        if (!_open.Remove(popup))
            return;
        Arrange();
        ReturnToField();
        Closed?.Invoke(popup);
    }

    /// <summary>Nobody types on into what is covered.</summary>
    private void LeaveField()
    {
        _field = _interface.Selection.Selected?.Find<TextField>() ?? _field;
        _interface.Selection.Select(null);
    }

    private void ReturnToField()
    {
        if (!_field.Exists() || !_field.AnswersToPresses)
            return;
        _interface.Selection.Select(_field.Object);
        _field = null;
    }

    private void Arrange()
    {
        Top = _open.Select(static popup => popup.Layer).DefaultIfEmpty().Max();
        var front = _open.Where(IsInMiddle).OrderBy(static popup => popup.Layer).LastOrDefault();
        foreach (var popup in _open.ToArray())
            popup.StepBack(Top - popup.Layer, isCovered: popup != front && (IsInMiddle(popup) || MakesWay(popup, front)));
    }

    private static bool MakesWay(PopupUI popup, PopupUI? front) => popup is DialogUI { MakesWay: true } && front?.Layer > popup.Layer;

    /// <summary>All dialogs on stages stand in the same place.</summary>
    private static bool IsInMiddle(PopupUI popup) => popup is DialogUI { Stage: not null };

    /// <summary>The button that stands out in the popup that opened last, or its only one; without a popup, that of the page.</summary>
    private SceneObject? FindMainButton()
    {
        if (Front is not { } popup)
        {
            return _interface.Selection.FindReachable().Where(static item => item.Find<Button>() is { Style.StandsOut: true })
                .ToArray() is [var one] ? one : null;
        }
        var buttons = popup.Object.FindAllInChildren<Button>().FindAll(static button => button.AnswersToPresses);
        var main = buttons.Find(static button => button.Style.StandsOut);
        return (main ?? (buttons is [var only] ? only : null))?.Object;
    }
}
