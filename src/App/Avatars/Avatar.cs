using Mirevo.Avatars.Faces;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;
using Mirevo.SceneStaging.Gaze;
using Mirevo.StepGraph;

namespace Mirevo.Avatars;

/// <summary>
/// Somebody in the scene, made from an entry of the <see cref="AvatarBank"/>: the one place from which they are told what
/// to do. A script's command is the tag of an animation.
/// </summary>
public sealed partial class Avatar(AvatarInfo info) : ScriptTarget, IPausable
{
    /// <summary>Raised before each change of seat.</summary>
    public event Action? OnReset;

    public event Action<ClothingStanceType>? OnClothingStanceTypeChanged;

    public AvatarInfo Info { get; } = info;

    public string AvatarBankID => Info.ID;

    public Gender Gender => Info.Gender;

    /// <summary>Uses a wheelchair where the seat has one.</summary>
    public bool IsDisabled { get; set; }

    public AnimationPlayer? AnimationPlayer { get; private set; }

    public AudioSource? VoiceSource { get; private set; }

    public VoiceLipSync? LipSync { get; private set; }

    public EyesAndHead? EyesAndHead { get; private set; }

    public Face? Face { get; private set; }

    /// <summary>The eyes, which others look at.</summary>
    public MVGazeTarget? GazeTarget { get; private set; }

    /// <summary>Follows the head.</summary>
    public Transform HeadTransform => Transform;

    public Stances CurrentStance { get; private set; } = Stances.Neutral;

    /// <summary>Also true for who lies.</summary>
    public bool IsStanding => CurrentStance >= Stances.Stand_Neutral;

    public bool IsInSittingStance => !IsStanding;

    public float EyeHeightWhenSitting => GetSittingEyeHeight(Gender);

    public float EyeHeightWhenStanding => GetStandingEyeHeight(Gender);

    /// <summary>About where the head is, whatever it does at the moment.</summary>
    public Vector3 AverageHeadPosition =>
        Transform.Position + (Vector3.UnitY * (IsStanding ? EyeHeightWhenStanding : EyeHeightWhenSitting));

    /// <summary>Metres above the place of who sits there.</summary>
    public static float GetSittingEyeHeight(Gender gender) => gender == Gender.Male ? 1.3053f : 1.2711f;

    public static float GetStandingEyeHeight(Gender gender) => gender == Gender.Male ? 1.6759f : 1.5813f;

    public override void SetCommand(string command) => Animate(command, findExactMatch: false);

    /// <param name="stance"><see cref="Stances.NoChange"/> leaves it as it is.</param>
    public void SetBodyStance(Stances stance)
    {
        if (stance != Stances.NoChange)
            CurrentStance = stance;
    }

    public void SetEmotionTo(Emotions emotion) => Face?.SetEmotion(emotion);

    /// <summary>Speaks with moving lips; null silences.</summary>
    public void Say(AudioClip? clip)
    {
    }

    /// <summary>Looks somebody in the eyes; null lets the eyes rest.</summary>
    public void LookAt(Avatar? other)
    {
    }

    public void LookAt(Transform? target)
    {
    }

    /// <summary>Only the body vanishes: voice, gaze and all that runs go on.</summary>
    public void SetHidden(bool hidden)
    {
    }

    /// <inheritdoc/>
    public void OnSoftPauseStateChange(bool state)
    {
    }

    /// <inheritdoc/>
    public void OnHardPauseStateChange(bool state)
    {
    }
}
