/*
 * Holds component types and records that carry data or nothing at all; there is no method among
 * them. The spawner types share one abstract base, as the two event records do, so a tool can
 * match them together or one by one. Settings can be given only while an object is made. As the
 * types are looked for by name, renaming one breaks that search although the code still compiles.
 */
using Mirevo.Engine.Drawing;

namespace Mirevo.DevTools;

// Recognised by their names alone: tools for authors look for them in scenes, and nothing here does.

public sealed class AnimationEditorSetup : Component;

public sealed class MirevoUIEditorController : Component;

/// <summary>
/// Abstract, so a scene can hold only the types derived from it. They add no members: the type is
/// all that they tell.
/// </summary>
public abstract class MirevoUIEditorSpawner : Component;

public sealed class MirevoUIEditorAnalysisReview : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorArrowGuide : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorAvatarSelection : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorConversation : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorFeedback : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorGenericPopup : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorObservation : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorPhonePopup : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorPlayback : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorRecording : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorStanceToggle : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorSurvey : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorTVSlides : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorWaitForSaidPhrase : MirevoUIEditorSpawner;

/// <summary>Data to try such tools with, like those below.</summary>
public abstract record BaseAnimationEvent(string Name);

/// <summary>
/// Name stays the property of the base: a positional record declares none of its own where it
/// inherits one of the same name and type.
/// </summary>
public sealed record ChildAAnimationEvent(string Name, float Bar) : BaseAnimationEvent(Name);

public sealed record ChildBAnimationEvent(string Name, string Foo) : BaseAnimationEvent(Name);

/// <summary>
/// Record equality compares Events through the list's own Equals, which for arrays and List goes by
/// reference, so equal contents are not enough.
/// </summary>
public sealed record ScriptableObjectTest(IReadOnlyList<ChildAAnimationEvent> Events);

/// <summary>A shape that such tools draw where an object is.</summary>
public sealed class EasyGizmo : Component
{
    public enum Type
    {
        Sphere,
        Cube,
        Mesh,
    }

    public Type Shape { get; init; }

    /// <summary>For <see cref="Type.Mesh"/>.</summary>
    public Mesh? Mesh { get; init; }

    /// <summary>Only while the object is selected.</summary>
    public bool OnSelected { get; init; } = true;

    public Vector3 Size { get; init; } = Vector3.One;

    public Vector4 Color { get; init; } = Vector4.One;

    public Vector3 PosOffset { get; init; }

    public Vector3 RotOffset { get; init; }
}

/// <summary>How such tools fly through a scene.</summary>
public sealed class DebugCameraController : Component
{
    public float MainSpeed { get; init; } = 10;

    public float ShiftAdd { get; init; } = 250;

    public float MaxShift { get; init; } = 1000;

    public float CamSens { get; init; } = 0.25f;

    public float MinZoom { get; init; } = 5;

    public float MaxZoom { get; init; } = 250;

    public float ZoomSpeed { get; init; } = 10;

    /// <summary>
    /// The default lies between MinZoom and MaxZoom, 5 and 250; nothing here holds other values to
    /// that range.
    /// </summary>
    public float Zoom { get; init; } = 60;

    public Camera? Camera { get; init; }
}
