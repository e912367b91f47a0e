using Mirevo.Sessions.Scripts;

namespace Mirevo.DevTools.Animations;

/// <summary>
/// The directions of a line, of which one is edited. The loaded script itself changes, until the application ends. They stay in
/// the order of their times, in which they are played.
/// </summary>
public sealed class PartDirections
{
    private const string Idle = "idle";

    /// <summary>Seconds; what is clicked nearer to the start means the start.</summary>
    private const float Earliest = 0.2f;

    /// <param name="length">Seconds of the recording.</param>
    public PartDirections(SpeechPart part, float length)
    {
        (Part, Length) = (part, length);
        if (All.Count == 0)
            All.Add(new AvatarDirection { Animation = Idle });
        Select(0);
    }

    public SpeechPart Part { get; }

    public float Length { get; }

    public IReadOnlyList<AvatarDirection> Directions => Part.Animations;

    public int Index { get; private set; }

    public AvatarDirection Current { get => All[Index]; set => All[Index] = value; }

    private List<AvatarDirection> All => Part.Animations;

    private string Speaker => Part.Character.ToLowerInvariant();

    /// <summary>The tenth of a second at a place on the timeline.</summary>
    /// <param name="share">0 at its start, 1 at its end.</param>
    public float TimeAt(float share) => MathF.Round(Length * share * 10, MidpointRounding.ToEven) / 10;

    public void Select(int index)
    {
        Index = index;
        if (Current.Subject.Length == 0)
            Current = Current with { Subject = Speaker };
    }

    /// <summary>Adds one halfway to the next, or to the end of the line.</summary>
    public void Add()
    {
        float next = Index + 1 < All.Count ? All[Index + 1].TimeCode : Length;
        var added = new AvatarDirection
        {
            Animation = Idle,
            Subject = Speaker,
            AttractAvatarsAttention = false,
            TimeCode = (Current.TimeCode + next) / 2,
        };
        All.Insert(++Index, added);
    }

    /// <summary>The last one stays.</summary>
    public void Delete()
    {
        if (All.Count == 1)
            return;
        All.RemoveAt(Index);
        Index = Math.Max(0, Index - 1);
    }

    public void MoveTo(float time)
    {
        var moved = Current with { TimeCode = time < Earliest ? 0 : time };
        All.RemoveAt(Index);
        Index = All.Count(direction => direction.TimeCode <= moved.TimeCode);
        All.Insert(Index, moved);
    }
}
