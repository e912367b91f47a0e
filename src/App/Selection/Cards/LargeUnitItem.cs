/*
 * Presents one unit with its picture, facts, progress and buttons. Build only sizes and paints the
 * card, while Populate adds the contents. Populate is to be called once, before State changes,
 * because ShowState writes to parts that it creates and a second call would add them again. After
 * that the owner sets State and listens to Started and Restarted, as the card itself neither plays
 * nor downloads.
 */
using Mirevo.UI;

namespace Mirevo.Selection.Cards;

/// <summary>A unit with everything that helps to decide for it. It fills most of the screen.</summary>
public sealed class LargeUnitItem : BoxComponent
{
    public const float Width = 864;
    public const float Height = 428;

    private const float PictureWidth = 452;
    private const float Margin = 36;

    private static readonly Surface _surface = new(Palette.Card, Radius.Card, Palette.Line);

    /// <summary>At rest it would not stand out from the card without an outline.</summary>
    private static readonly ControlStyle _startStyle = ControlStyle.Primary with
    {
        Disabled = new(new Surface(Palette.Card, Radius.Control, Palette.Line), Palette.DisabledText),
    };

    private ProgressBarUI _progress = null!;
    private Text _share = null!;
    private StatusUI _status = null!;
    private GaugeUI _gauge = null!;
    private Row _ready = null!;
    private Button _start = null!;
    private Icon _startIcon = null!;
    private Button _restart = null!;

    public Signal Started { get; } = new();

    public Signal Restarted { get; } = new();

    /// <summary>Free to be set in each frame, once the card is populated.</summary>
    public UnitState State
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowState();
        }
    }

    public void Populate(UnitDescription unit)
    {
        AddPicture(unit);
        var texts = this.AddColumn(Space.Small, new Edges(Margin, Space.Huge)).Fill(new Edges(PictureWidth, 0, 0, 0));
        texts.AddText(unit.Title, TypeStyle.Display).SmallestSize = TypeStyle.Title.Size; // For one long word.
        texts.AddText(unit.Description);
        // A duration of 0 leaves out the facts altogether.
        if (unit.Duration > 0)
            texts.AddFacts(unit);
        texts.AddSpace();
        _progress = texts.AddChild<ProgressBarUI>();
        _share = _progress.Line.AddText("", TypeStyle.LabelSmall);
        _status = _progress.Line.AddChild<StatusUI>();
        _gauge = _progress.Line.AddChild<GaugeUI>();
        _ready = _progress.Line.AddLabel("check_circle", Localisation.GetText("unit/ready"), Palette.Accent);
        var buttons = texts.AddChild<Flow>(); // Long words put the second below the first.
        (buttons.Spacing, buttons.Padding) = (Space.Tiny, new Edges(0, Space.Small, 0, 0));
        _start = buttons.AddButton("", Started.Raise, _startStyle, "play_arrow");
        // The button is created with an icon so that there is one to find here. ShowState later
        // changes its name.
        _startIcon = _start.Object.FindInChildren<Icon>(inactive: true)!;
        _restart = buttons.AddButton(Localisation.GetText("unit/restart"), Restarted.Raise, icon: "replay");
        // The setter skips a state equal to the one held, so the first look has to be drawn here.
        ShowState();
    }

    protected override void Build()
    {
        this.Sized(Width, Height);
        Object.Add<Background>().Surface = _surface;
    }

    private void AddPicture(UnitDescription unit)
    {
        // Inset by 1 to keep the outline visible. With a width of 451 the picture then ends at
        // 452, where the column of texts begins.
        var frame = this.AddChild<Mask>().Fill(1);
        frame.Radius = Radius.Card - 1;
        frame.AddPicture(unit.Image).FillAlong(Anchor.Left).Sized(PictureWidth - 1);
        if (unit.PartnerLogo is { } logo)
            frame.AddPicture(logo, PictureFit.Whole).Pin(Anchor.TopLeft, Space.Normal, Space.Normal).Sized(height: Metrics.IconFeature);
    }

    private void ShowState()
    {
        var (status, isLoading) = (State.Status, State.Downloaded is not null);
        // False as soon as the download runs, even at 0, so the button then reads PLAY again but
        // cannot be pressed.
        bool mustDownload = status == StatusUI.Status.Download && !isLoading;
        _progress.Percentage = State.Percentage;
        // At 0 and 100 the words of the progress bar say enough. In between the number is rounded,
        // so 99.6 is still shown, as 100.
        _share.Object.ActiveSelf = State.Percentage is > 0 and < 100 && status == StatusUI.Status.Play && !isLoading && !State.IsFresh;
        _share.Value = Localisation.WritePercent(MathF.Round(State.Percentage));
        _gauge.Object.ActiveSelf = isLoading;
        _gauge.UpdateGauge((int)(State.Downloaded.GetValueOrDefault() * 100));
        _ready.Object.ActiveSelf = State.IsFresh;
        _status.Object.ActiveSelf = !isLoading && status != StatusUI.Status.Play;
        // Other words stand on the line or the button.
        _status.IsIconOnly = status is not (StatusUI.Status.Locked or StatusUI.Status.UpdateRequired or StatusUI.Status.NullOrEmpty);
        // Has to follow the setting of IsIconOnly, which UpdateUI reads when it chooses the word.
        _status.UpdateUI(status);
        _start.IsInteractable = !isLoading && status is not (StatusUI.Status.Locked or StatusUI.Status.Unknown);
        // For an unknown unit the whole progress bar goes, and with it the status, gauge and other
        // parts on its line.
        _start.Object.ActiveSelf = _progress.Object.ActiveSelf = status != StatusUI.Status.Unknown;
        _start.Label.Value = Localisation.GetText(mustDownload ? "unit/download" : "PLAY");
        _startIcon.Name = mustDownload ? "download" : "play_arrow";
        _restart.Object.ActiveSelf = State.CanRestart;
    }
}
