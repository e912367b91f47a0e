using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Faces;

/// <content>For faces that open their mouths by a bone.</content>
public sealed partial class VoiceLipSync
{
    private float _jawOpening;

    public Bone? JawJoint { get; init; }

    /// <summary>Degrees for each unit of volume.</summary>
    public float JawVolumeScale { get; init; } = 2;

    /// <summary>Degrees a second.</summary>
    public float JawSpeed { get; init; } = 50;

    public float JawMaxDegrees { get; init; } = 5;

    /// <summary>Share of the opening for each axis of the bone.</summary>
    public Vector3 JawOpenDirection { get; init; } = Vector3.UnitX;

    private void MoveJaw()
    {
        if (JawJoint is null || Mode != ControlMode.V1)
            return;
        float most = JawSpeed * World.Clock.Delta;
        float wanted = Math.Clamp(CurrentVolume * JawVolumeScale, 0, JawMaxDegrees);
        _jawOpening += Math.Clamp(wanted - _jawOpening, -most, most);
        JawJoint.LocalRotation *= Angles.FromEuler(JawOpenDirection * _jawOpening);
    }
}
