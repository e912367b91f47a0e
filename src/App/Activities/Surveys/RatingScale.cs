using System.Globalization;
using Mirevo.Controls;
using Mirevo.Engine.Input;
using Mirevo.Engine.Timing;

namespace Mirevo.Activities.Surveys;

/// <summary>Numbers on a line, one of which can be pressed, typed or said. The line fills up to the chosen one.</summary>
public sealed class RatingScale : BoxComponent
{
    private const float Diameter = 40;
    private const float Thickness = 4;
    private const float FillSeconds = 0.1f;

    /// <summary>From the middle of the numbers down to the line of the earlier rating.</summary>
    private const float EarlierDistance = 30;

    private static readonly ControlStyle _number = Round(ControlStyle.Card);
    private static readonly ControlStyle _chosen = Round(ControlStyle.Primary);

    private readonly List<Button> _buttons = [];
    private int _lowest;
    private Box _track = null!;
    private Box _fill = null!;
    private Box _earlier = null!;

    public Signal<int> Pressed { get; } = new();

    /// <summary>Null while nothing is chosen.</summary>
    public int? Rating
    {
        get;
        set
        {
            field = value;
            for (int i = 0; i < _buttons.Count; i++)
                _buttons[i].IsChosen = _lowest + i == value;
            Tween.Float(_fill.AnchorMax.X, ShareOf(value), FillSeconds, share => Stretch(_fill, share))
                .Ease(Ease.SineOut).Unscaled().For(_fill);
        }
    }

    /// <summary>What the learner chose at another time; null shows nothing.</summary>
    public int? EarlierRating
    {
        set
        {
            _earlier.Object.ActiveSelf = value is not null;
            Stretch(_earlier, ShareOf(value));
        }
    }

    /// <summary>What its ends stand for, for those who have it read aloud.</summary>
    public string Description { set => _track.Object.Get<Background>().Description = value; }

    public void Populate(int lowest, int highest)
    {
        _buttons.ForEach(static button => button.Object.Destroy());
        _buttons.Clear();
        _lowest = lowest;
        for (int rating = lowest; rating <= highest; rating++)
            _buttons.Add(AddNumber(rating, (rating - lowest) / (float)Math.Max(1, highest - lowest)));
        (Rating, EarlierRating) = (null, null);
    }

    protected override void Build()
    {
        this.Sized(height: Diameter);
        _track = AddLine(Palette.Track, y: 0);
        _fill = AddLine(Palette.Accent, y: 0);
        _earlier = AddLine(Palette.TextSoft, EarlierDistance);
        var end = _earlier.AddChild<Background>().Pin(Anchor.Right, -Thickness).Sized(2 * Thickness, 2 * Thickness);
        end.Surface = new Surface(Palette.Text, Radius.Pill);
    }

    protected override void Update()
    {
        var keyboard = World.Services.Find<InputState>()?.Keyboard;
        for (int i = 0; i < _buttons.Count && _lowest + i <= 9; i++)
        {
            // The button is not selected, so that enter goes on with the panel.
            if (keyboard?.WasPressed(Key.Digit0 + (uint)(_lowest + i)) == true && _buttons[i].AnswersToPresses)
                Pressed.Raise(_lowest + i);
        }
    }

    private static ControlStyle Round(ControlStyle style)
    {
        return new ControlStyle(Of(style.Normal), Of(style.Hover), Of(style.Pressed), Of(style.Disabled));

        static ControlLook Of(ControlLook look) =>
            look with { Surface = new Surface(look.Surface.Fill, Radius.Pill, look.Surface.Line) };
    }

    private static void Stretch(Box line, float share) => line.AnchorMax = line.AnchorMax with { X = share };

    /// <summary>How far along the line a rating stands.</summary>
    private float ShareOf(int? rating) =>
        rating is { } value ? Math.Clamp((value - _lowest) / (float)Math.Max(1, _buttons.Count - 1), 0, 1) : 0;

    /// <summary>A line between the middles of the first and the last number.</summary>
    private Box AddLine(SkiaSharp.SKColor colour, float y)
    {
        var way = this.AddChild<Box>().Fill(new Edges(Diameter / 2, 0));
        var line = way.AddChild<Background>().Sized(height: Thickness);
        line.Surface = new Surface(colour, Radius.Pill);
        (line.Box.AnchorMin, line.Box.AnchorMax) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f));
        line.Box.Position = new Vector2(0, -y);
        return line.Box;
    }

    private Button AddNumber(int rating, float share)
    {
        string word = rating.ToString(CultureInfo.CurrentCulture);
        var button = this.AddButton(_number, () => Pressed.Raise(rating)).Sized(Diameter, Diameter);
        button.ChosenStyle = _chosen;
        button.AddText(word, TypeStyle.Label).Pin(Anchor.Centre);
        (button.Box.AnchorMin, button.Box.AnchorMax) = (new Vector2(share, 0.5f), new Vector2(share, 0.5f));
        button.Box.Pivot = new Vector2(share, 0.5f);
        button.Object.GetOrAdd<MVButton>().VoiceTrigger = word;
        return button;
    }
}
