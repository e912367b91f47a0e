using System.Runtime.InteropServices;

namespace Mirevo.Engine.Drawing;

/// <summary>What all surfaces of a camera's picture share; laid out as the block "Frame" of Shaders/Common.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FrameValues
{
    public const uint Binding = 0;

    /// <summary>The texture unit of the shadow map; materials use those from 0.</summary>
    public const int ShadowUnit = 8;

    public const int OcclusionUnit = 9;

    public Matrix4x4 ToScreen;

    /// <summary>The camera's place; w is the seconds of game time.</summary>
    public Vector4 Eye;

    /// <summary>Towards the light.</summary>
    public Vector4 SunDirection;

    public Vector4 SunColour;

    public Vector4 AmbientColour;

    public Matrix4x4 ToShadow;

    public Matrix4x4 ToOcclusion;
}
