using Mirevo.Avatars.Seats;
using Mirevo.Engine.Animation;
using Mirevo.People.Moves;

namespace Mirevo.Avatars;

/// <summary>What one has to know of a seat to send people there.</summary>
public interface ISeat
{
    Vector3 Position { get; }

    bool StandingSeat { get; }

    bool BedSeat { get; }

    /// <summary>Nobody else is sent there who has not asked for it.</summary>
    bool IsForLearner { get; }
}

/// <summary>Where somebody can sit, stand or lie: at its object, looking along its z.</summary>
public sealed class AvatarSeat : Component, ISeat
{
    public const float DefaultSeatHeight = 0.53f;

    private readonly HashSet<Component> _people = [];
    private readonly List<SceneObject> _shadows = [];
    private (FullBodyTargets Body, Transform? Left, Transform? Right, float Bend)? _hands;

    /// <summary>The first one has come (true), or the last one has gone.</summary>
    public event Action<bool>? OnOccupiedChanged;

    /// <summary>Set where a room has several areas, whose seats share their ids.</summary>
    public SeatingArea Area { get; init; } = new("", "");

    public AvatarAnimationOverride AvatarAnimationOverride { get; init; }

    public bool StandingSeat { get; init; }

    public bool BedSeat { get; init; }

    /// <summary>Meant for an audience, and taken by others if a staging wants it.</summary>
    public bool LODAvatarSeat { get; init; }

    public Vector3 Position => Transform.Position;

    public bool IsForLearner => IsNameForLearner(Object.Name);

    /// <summary>Who of an audience always sits here; null for anybody.</summary>
    public string? LODAvatarID { get; init; }

    /// <summary>Metres above the object.</summary>
    public float SeatHeight { get; init; } = DefaultSeatHeight;

    /// <summary>Whoever of an audience sits here is never picked to speak.</summary>
    public bool IsSilent { get; init; }

    /// <summary>Takes the chair's place for who needs one; null if the seat has none.</summary>
    public SwapWheelchair? Wheelchair => Object.Find<SwapWheelchair>();

    public float WheelChairHeight { get; init; } = DefaultSeatHeight;

    public static bool IsNameForLearner(string name) => name.StartsWith("User", StringComparison.OrdinalIgnoreCase);

    /// <summary>Where a mirror faces whoever is here.</summary>
    public Transform? MirrorLocation => Object.FindChild("Mirror")?.Transform;

    public bool Occupied => _people.Count > 0;

    public float GetHeightFor(Avatar avatar) => avatar.IsDisabled && Wheelchair is not null ? WheelChairHeight : SeatHeight;

    /// <summary>The seat stays taken until everybody has left who took it.</summary>
    public void Take(Component who) => Change(() => _people.Add(who));

    public void Leave(Component who) => Change(() => _people.Remove(who));

    /// <summary>Keeps where the hands of who is here are led to, before a scene leads them elsewhere.</summary>
    public void SaveHandSettings()
    {
        if (_people.OfType<Avatar>().FirstOrDefault()?.IK is { } body)
            _hands = (body, body.LeftArm.Target, body.RightArm.Target, body.LeftArm.BendGoalWeight);
    }

    public void RestoreHandSettings()
    {
        if (_hands is not { Left: not null, Right: not null } kept || !kept.Body.Exists())
            return;
        (kept.Body.LeftArm.Target, kept.Body.RightArm.Target) = (kept.Left, kept.Right);
        (kept.Body.LeftArm.BendGoalWeight, kept.Body.RightArm.BendGoalWeight) = (kept.Bend, kept.Bend);
    }

    protected override void OnDisable() => RestoreHandSettings();

    protected override void OnCreate()
    {
        FindShadow("Shadow");
        FindShadow("HandsShadow")?.Add(new HandsShadow(_people));
    }

    private void Change(Action change)
    {
        bool before = Occupied;
        change();
        if (Occupied == before)
            return;
        foreach (var shadow in _shadows)
            shadow.ActiveSelf = Occupied;
        OnOccupiedChanged?.Invoke(Occupied);
    }

    private SceneObject? FindShadow(string name)
    {
        if (Object.FindChild(name) is not { } shadow)
            return null;
        shadow.Transform.LocalScale = Vector3.One; // Files have it too small to be seen, for whoever shows the room alone.
        shadow.ActiveSelf = Occupied;
        _shadows.Add(shadow);
        return shadow;
    }
}

public sealed record SeatingArea(string SeatArea, string SeatID)
{
    public bool IsIn(string area) => SeatArea.Equals(area, StringComparison.OrdinalIgnoreCase);

    public bool IsSame(string area, string id) => SeatID.Equals(id, StringComparison.OrdinalIgnoreCase) && IsIn(area);
}
