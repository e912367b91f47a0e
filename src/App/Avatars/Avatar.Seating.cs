using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Environments;

namespace Mirevo.Avatars;

/// <content>People are in a seat at once; there is no walking there.</content>
public sealed partial class Avatar
{
    private ClothingStanceType _lastSentClothingStance;

    /// <summary>Raised before each change of seat.</summary>
    public event Action? OnReset;

    public event Action<ClothingStanceType>? OnClothingStanceTypeChanged;

    /// <summary>Uses a wheelchair where the seat has one.</summary>
    public bool IsDisabled { get; set; }

    public AvatarSeat? CurrentSeat { get; private set; }

    public bool Placed => CurrentSeat.Exists();

    /// <summary>What the body does to the clothes, by seat and stance.</summary>
    public ClothingStanceType CurrentClothingStanceType => CurrentSeat switch
    {
        null => CurrentStance == Stances.Lay_Neutral ? ClothingStanceType.Laying : ClothingStanceType.Unset,
        { StandingSeat: true } => ClothingStanceType.Standing,
        { BedSeat: true } => ClothingStanceType.Laying,
        { AvatarAnimationOverride: AvatarAnimationOverride.Dentist } => ClothingStanceType.DentalReclined,
        _ => ClothingStanceType.Sitting,
    };

    /// <summary>Also announces it, with an <see cref="AvatarMovedSeatEvent"/>.</summary>
    public void PlaceInSeat(AvatarSeat? seat)
    {
        OnReset?.Invoke();
        bool isElsewhere = CurrentSeat != seat;
        CurrentSeat?.Leave(this);
        CurrentSeat = seat;
        if (seat is null)
        {
            MVLogger.Error("Avatars", $"Tried to place {Object.Name} in none existant seat");
            return;
        }
        seat.Take(this);
        Transform.Place(seat.Transform.Position, seat.Transform.Rotation);
        bool isLearner = AppSettings.Features.VR && EmbodiedByUser;
        FixToSeatUsingAnimation(seat, isElsewhere || isLearner ? 0 : TransitionTime);
        if (isLearner)
        {
            FixToSeatUsingIK(seat); // What the learner does not move keeps the pose of the clip.
            AnimationPlayer?.Enabled = !Puppeting;
        }
        EventsManager.Broadcast(new AvatarMovedSeatEvent(this, seat));
        AnnounceClothingStance();
    }

    /// <summary>Fits the body into its seat again, after something else has moved it.</summary>
    public void ResetIKForSeat()
    {
        if (CurrentSeat is not null)
            FixToSeatUsingIK(CurrentSeat);
    }

    private void FixToSeatUsingAnimation(AvatarSeat seat, float fade)
    {
        var stance = seat.StandingSeat ? Stances.Stand_Neutral : seat.BedSeat ? Stances.Lay_Neutral : Stances.Neutral;
        if (KindOf(stance) != KindOf(CurrentStance))
            CurrentStance = stance; // Or the next nod would let them sit down in mid-air.
        if (FindAnimation(AvatarAnimation.Idle, stance, exactMatch: false) is { } idle)
            Animate(idle, randomiseStartTime: true, fade);
        if (seat.BedSeat)
            Transform.Position += Vector3.UnitY * (seat.SeatHeight - seat.Transform.LocalPosition.Y);
        IK?.Enabled = false;
        AnimationPlayer?.Evaluate();
        _seatedHips = IK?.Spine.Pelvis.BodyPosition ?? Vector3.Zero;
        SetupDisabledAvatar(IsDisabled);
    }

    /// <summary>Sitting, standing and lying stances follow each other in <see cref="Stances"/>.</summary>
    private static Stances KindOf(Stances stance) =>
        stance >= Stances.Lay_Neutral ? Stances.Lay_Neutral : stance >= Stances.Stand_Neutral ? Stances.Stand_Neutral : Stances.Neutral;

    /// <returns>False if the request names no seat.</returns>
    private bool MoveSeat(string request)
    {
        if (request.Split('_') is not [_, var name, ..] || EnvironmentManager.Instance?.GetSeat(name) is not { } seat)
            return false;
        PlaceInSeat(seat);
        return true;
    }

    private void SetupDisabledAvatar(bool isDisabled)
    {
        if (!Object.ActiveInTree || CurrentSeat?.Wheelchair is not { } chairs)
            return;
        if (isDisabled)
            chairs.SwapChairForWheelchair();
        else
            chairs.SwapWheelchairForChair();
    }

    private void AnnounceClothingStance()
    {
        var (before, now) = (_lastSentClothingStance, CurrentClothingStanceType);
        if (now == before)
            return;
        _lastSentClothingStance = now;
        string reason = CurrentSeat is { } seat ? $"seat '{seat.Object.Name}'" : $"no seat, stance {CurrentStance}";
        MVLogger.Log($"[ClothingStance] '{Object.Name}': position {before} -> {now} ({reason}).");
        OnClothingStanceTypeChanged?.Invoke(now);
    }
}
