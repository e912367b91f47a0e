using Mirevo.Accessibility;
using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Typography;
using Mirevo.Menus.Hub;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Selection.Panels;

/// <summary>
/// A page of the menu that offers things to choose from: a title row, pages, and arrows and dots below them. The wheel and
/// the page keys turn the pages, and escape goes back.
/// </summary>
/// <typeparam name="T">What the learner chooses.</typeparam>
public abstract class SelectionPanel<T> : UIPanel, IReturnsSelection<T>, IScrollHandler
{
    /// <summary>Where the content begins.</summary>
    protected const float ContentTop = 84;

    protected const float ContentBottom = 64;
    private const float PagesBottom = 16;

    private Text _title = null!;
    private Text _description = null!;
    private Button _back = null!;
    private Action<T>? _onSelection;
    private Action? _onCancel;
    private float _wheel;

    /// <summary>From 0.</summary>
    public int CurrentPageNumber
    {
        get => Pagination.CurrentPage;
        set => Pagination.GotoItem(value);
    }

    protected Row Header { get; private set; } = null!;

    protected Pagination Pagination { get; private set; } = null!;

    /// <summary>The application opened it over whatever plays.</summary>
    private bool IsOfHub => Object.FindInParents<ApplicationUI>() is not null;

    public void OnSelection(Action<T>? listener) => _onSelection = listener;

    /// <summary>Without a listener there is no way back, and no button for it.</summary>
    public void OnCancel(Action? listener)
    {
        _onCancel = listener;
        _back.Object.ActiveSelf = listener is not null;
    }

    public override void Show(Action? onComplete = null)
    {
        Pagination.Object.SiblingIndex = Object.Children.Count - 1; // The keyboard comes to it after the cards.
        base.Show(onComplete);
    }

    public bool OnScroll(PointerEvent pointer)
    {
        _wheel += pointer.Delta.Y;
        if (MathF.Abs(_wheel) < 1)
            return true; // Touch pads send parts of a notch.
        Turn(_wheel < 0);
        _wheel = 0;
        return true;
    }

    /// <param name="width">What stands at the end of the title row; usually that is the menu button.</param>
    public void LeaveCornerFree(float width) => Header.Box.Inset = new Edges(Metrics.MarginX, 0, Metrics.MarginX + width, 0);

    protected void Select(T choice) => _onSelection?.Invoke(choice);

    protected void SetTitle(string title, string description = "")
    {
        (_title.Value, _description.Value) = (title, description);
        _description.Object.ActiveSelf = description.Length > 0;
    }

    /// <summary>Holds a child for each page.</summary>
    protected Box AddPages()
    {
        var pages = this.AddChild<Box>("Pages").Fill(new Edges(Metrics.MarginX, ContentTop, Metrics.MarginX, ContentBottom));
        Pagination.PageHolder = pages.Object;
        return pages;
    }

    protected override void Build()
    {
        base.Build();
        Header = this.AddRow(Space.Normal).FillAlong(Anchor.Top, new Edges(Metrics.MarginX, 0)).Sized(height: Metrics.Button);
        Header.Box.Position = new Vector2(0, -PageMenu.Top);
        LeaveCornerFree(PageMenu.Width);
        _back = Header.AddIconButton("arrow_back", "steps/back", () => _onCancel?.Invoke());
        _back.Object.ActiveSelf = false;
        var texts = Header.AddColumn().Grow();
        _title = texts.AddText("", TypeStyle.Title);
        (_title.Overflow, _title.MaxLines) = (Overflow.Ellipsis, 1);
        _description = texts.AddText("", TypeStyle.Small, Palette.TextSoft);
        Pagination = this.AddChild<Pagination>().Pin(Anchor.Bottom, y: PagesBottom);
    }

    protected override void Update()
    {
        if (!IsInteractable || AppSettings.SoftPaused || SystemUIManager.PopupShowing
            || World.Services.Find<InputState>()?.Keyboard is not { } keyboard)
            return;
        bool goesBack = UINavigator.LeavesFront(World);
        bool turns = keyboard.WasPressed(Key.PageDown) || keyboard.WasPressed(Key.PageUp);
        if ((!goesBack && !turns) || (ApplicationUI.Instance is { IsInFront: true } && !IsOfHub))
            return;
        if (goesBack)
            _onCancel?.Invoke();
        else
            Turn(keyboard.WasPressed(Key.PageDown));
    }

    private void Turn(bool forward)
    {
        if (forward)
            Pagination.Next();
        else
            Pagination.Previous();
    }
}
