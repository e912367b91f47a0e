/*
 * Shows one unit of a course and how the learner stands with it. Build makes the parts, SetUnit
 * fills them, and UpdateStatus redraws what depends on locks, progress and download. SetUnit has
 * to come before GetStatus, UpdateStatus or a change of Downloaded, as these read the course and
 * unit that it stores. Nothing here listens for progress, so the owner calls UpdateStatus when
 * that changes.
 */
using Mirevo.Engine.UI.Typography;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Units;
using Mirevo.UI;
using SkiaSharp;

namespace Mirevo.Selection.Cards;

/// <summary>A unit of a course, with its place in it. The next one to play stands out.</summary>
public sealed class CourseUnitItem : BoxComponent
{
    private const float Height = 206;
    private const float PictureHeight = 88;
    private const float NumberSize = 24;

    /// <summary>What cannot be played yet is dim.</summary>
    private static readonly SKColor _dim = new(110, 110, 110);

    /// <summary>Learners read what comes later, too.</summary>
    private static readonly ControlStyle _style = ControlStyle.Card with
    {
        Disabled = new(ControlStyle.Card.Normal.Surface, Palette.TextSoft),
    };

    private Course _course = null!;
    private Button _card = null!;
    private Picture _picture = null!;
    private Background _number = null!;
    private Text _numberText = null!;
    private Text _title = null!;
    private Text _description = null!;
    private StatusUI _status = null!;
    private Icon _download = null!;
    private GaugeUI _gauge = null!;

    public UnitInfo UnitInfo { get; private set; } = null!;

    public Unit Unit { get; private set; } = null!;

    public string Title => _title.Value;

    public Signal Clicked => _card.Clicked;

    /// <summary>0 to 1 while the unit is on its way.</summary>
    public float? Downloaded
    {
        get;
        set
        {
            // Null means that no download runs, while 0 is one that has just begun and already
            // shows the gauge. An equal value ends here and costs no redraw.
            if (field == value)
                return;
            field = value;
            UpdateStatus();
        }
    }

    /// <summary>
    /// Read anew at each use, so the status follows the profile that is current then. A
    /// UserProfileManager must exist by that time.
    /// </summary>
    private static ModuleProgression Progress => UserProfileManager.Instance!.UserProfile.ModuleProgression;

    /// <param name="order">From 1.</param>
    public void SetUnit(Course course, Unit unit, int order)
    {
        (_course, Unit, UnitInfo) = (course, unit, CourseOffer.InfoOf(unit)!);
        // Unit and UnitInfo have to be stored before this, as FindTitle reads both.
        _title.Value = FindTitle();
        string kind = Localisation.GetText(Sessions.Courses.Unit.GetMenuType(unit, UnitInfo).ToString().ToLowerInvariant());
        _description.Value = $"{CourseOffer.MinutesOf(unit)} {Localisation.GetText("MINUTES")}, {kind}";
        _numberText.Value = order.ToString(System.Globalization.CultureInfo.CurrentCulture);
        _picture.Load(UnitInfo.PreviewImagePath);
        UpdateStatus();
    }

    /// <summary>
    /// The order of the tests decides where several apply. A lock of the course comes first, then
    /// skipping, then the date, then completion: a skipped unit with a future date is Skipped, but
    /// a completed one with such a date is LockedByDate. Download is not among the results, as a
    /// missing unit is shown by the separate icon.
    /// </summary>
    public StatusUI.Status GetStatus()
    {
        bool isClosed = _course.HasFutureUnlockDate(Unit.LockUntil);
        if (_course.IsUnitLocked(Unit.Id))
            return isClosed ? StatusUI.Status.LockedByDate : StatusUI.Status.Locked;
        if (Progress.IsSkipped(Unit.ContentId, Unit.Id, _course.AssignmentID))
            return StatusUI.Status.Skipped;
        if (isClosed)
            return StatusUI.Status.LockedByDate;
        return Progress.HasCompleted(Unit.ContentId, Unit.Id, _course.AssignmentID) ? StatusUI.Status.Complete : StatusUI.Status.Play;
    }

    public void UpdateStatus()
    {
        var status = GetStatus();
        bool isOpen = status is not (StatusUI.Status.Locked or StatusUI.Status.LockedByDate);
        // Independent of isOpen: the first unplayed unit stands out even while it is locked and
        // cannot be pressed.
        bool isNext = _course.GetFirstUnplayedUnitID() == Unit.Id;
        // Only the day is shown, which is the part of LockUntil before the "T". LockedByDate comes
        // only from a future unlock date, so a value is expected here.
        _status.UpdateUI(status, status == StatusUI.Status.LockedByDate ? Unit.LockUntil!.Split('T')[0] : "");
        // Status and gauge share the same place in the foot, and exactly one of them is active.
        _status.Object.ActiveSelf = Downloaded is null;
        _gauge.Object.ActiveSelf = Downloaded is not null;
        // The cast cuts off rather than rounds: 0.756 gives 75, and 100 appears only once the
        // share reaches 1. Null becomes 0, which nobody sees, as the gauge is hidden then.
        _gauge.UpdateGauge((int)(Downloaded.GetValueOrDefault() * 100));
        _download.Object.ActiveSelf = Downloaded is null && !UnitLoader.IsHere(UnitInfo);
        _description.Object.ActiveSelf = status != StatusUI.Status.Complete;
        (_card.IsInteractable, _card.IsChosen) = (isOpen && Downloaded is null, isNext);
        _picture.Tint = isOpen ? SKColors.White : _dim;
        _number.Surface = new Surface(isNext ? Palette.Accent : Palette.Inset, Radius.Pill);
        _numberText.Colour = isNext ? Palette.TextOnLight : Palette.Text;
    }

    protected override void Build()
    {
        this.Sized(height: Height);
        // The press does nothing by itself. Whoever owns the card subscribes to Clicked.
        _card = this.AddButton(_style, static () => { }).Fill();
        _card.ChosenStyle = ControlStyle.CardChosen;
        // The gap of 2 leaves the outline free. Starting 2 down with a height of 86, the picture
        // ends at 88, just where the texts begin.
        _picture = _card.AddPicture(null).FillAlong(Anchor.Top, new Edges(2, 2, 2, 0)).Sized(height: PictureHeight - 2);
        (_picture.Radius, _picture.RoundsTopOnly, _picture.CutAbove) = (Radius.Card - 2, true, 0.4f);
        // Puts the lower edge of the number Space.Tiny above the lower edge of the picture.
        float belowFaces = PictureHeight - NumberSize - Space.Tiny;
        _number = _card.AddChild<Background>().Pin(Anchor.TopLeft, Space.Small, belowFaces).Sized(NumberSize, NumberSize);
        _numberText = _number.AddText("", TypeStyle.LabelSmall).Pin(Anchor.Centre);
        var texts = _card.AddColumn(0, new Edges(Space.Normal, Space.Tiny, Space.Normal, Space.Small)).Fill(new Edges(0, PictureHeight, 0, 0));
        _title = texts.AddText("", TypeStyle.Heading);
        (_title.MaxLines, _title.Overflow) = (2, Overflow.Ellipsis);
        _description = texts.AddText("", TypeStyle.Small, Palette.TextSoft);
        texts.AddSpace();
        var foot = texts.AddRow(Space.Tiny).Sized(height: Metrics.Icon);
        _status = foot.AddChild<StatusUI>();
        _gauge = foot.AddChild<GaugeUI>();
        foot.AddSpace();
        _download = foot.AddIcon("download", Metrics.IconSmall + 2, Palette.TextSoft);
    }

    /// <summary>What the teacher calls it counts most, and where nobody has named it, the unit's own name.</summary>
    private string FindTitle()
    {
        // A unit without a customisation is looked up under an empty ID. If no digest or no title
        // comes back, the unit's own title is tried, and after that the display name of its info.
        string? customised = CustomisationsStorage.Current.GetCustomisationDigest(Unit.CustomisationId ?? "")?.Title();
        if (!string.IsNullOrEmpty(customised))
            return TextUtils.AsLiteral(customised);
        string title = Localisation.GetLocalised(Unit.Title);
        return title.Length > 0 ? TextUtils.AsLiteral(title) : UnitInfo.GetDisplayName();
    }
}
