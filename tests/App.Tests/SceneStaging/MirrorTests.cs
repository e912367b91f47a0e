/*
 * Checks the mirror of a room: the size and matrices of its reflection by plain calculation, its
 * behaviour in a played meeting. There, Send passes commands to the script target "Mirror": "show"
 * brings the mirror, "screen" a camera picture of the learner, and "hide" takes either away.
 * Reflection and lamp are then read from MirrorController and the room. The stage must be playing
 * before a command is sent, as the target is looked up in it.
 */
using Mirevo.Engine.Drawing;
using Mirevo.SceneStaging.Mirrors;
using static Mirevo.SceneStaging.Mirrors.MirroredSurfaceRenderer;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class MirrorTests : IDisposable
{
    private readonly Stage _stage = new();

    private static MirrorController Mirror => MirrorController.Instance!;

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The height follows the width in the proportion 810 / 1438: 720 gives 405.6 and 360 gives
    /// 202.8, expected as the nearest even numbers, 406 and 202. A manual 17 is raised to 32, with
    /// a height of 18.
    /// </summary>
    [Theory]
    [InlineData(TextureSizeType.Half, 0, 720, 406)]
    [InlineData(TextureSizeType.Manual, 17, 32, 18)]
    [InlineData(TextureSizeType.Quarter, 0, 360, 202)]
    public void AReflectionHasTheFormOfTheScreen(TextureSizeType kind, int manual, int width, int height) =>
        Assert.Equal((width, height), SizeFor(kind, manual, 1438, 810));

    [Fact]
    public void AFarMirrorGetsFewerPixelsAndANearOneNoMoreThanTheScreenHas()
    {
        // Two metres away, 509 pixels do for a screen 3000 wide. At 5 cm the need would pass the
        // screen's own width, so the result stops at 1280.
        Assert.Equal(509, MirrorController.SizeAt(2, 90, (3000, 1600), 1));
        Assert.Equal(1280, MirrorController.SizeAt(0.05f, 60, (1280, 720), 1));
    }

    [Fact]
    public void WhatIsBehindAMirrorIsLeftOut()
    {
        var camera = new SceneObject("Eyes").Add<Camera>();
        camera.Transform.Position = new Vector3(0, 0, -2);
        var (place, normal) = (Vector3.Zero, -Vector3.UnitZ); // It faces the camera.
        // The plane's distance is minus the dot product of normal and place, here 0, since the
        // mirror stands at the origin.
        var reflect = MirrorMatrices.CalculateReflectionMatrix(new Plane(normal, -Vector3.Dot(normal, place)));
        // Vectors are rows here, so the left matrix acts first: a point is reflected and then seen
        // by the camera. The other order would mirror the picture in the camera's space.
        var view = reflect * camera.View;
        var projection = MirrorMatrices.MakeProjectionMatrixOblique(camera.Projection, MirrorMatrices.CameraSpacePlane(view, place, normal));
        Assert.True(IsDrawn(new Vector3(0.3f, 0, -1)));
        Assert.False(IsDrawn(new Vector3(0.3f, 0, 1)));
        // The right hand shows on the right side.
        Assert.True(Project(new Vector3(0.3f, 0, -2)).X > 0);

        // The oblique projection lays the near plane onto the mirror. A point is drawn if it is
        // before the eye (W > 0) and not nearer than that plane (Z >= -W): z = -1 lies before the
        // mirror and passes, z = 1 lies behind it and is cut off.
        Vector4 Project(Vector3 point) => Vector4.Transform(new Vector4(point, 1), view * projection);
        bool IsDrawn(Vector3 point) => Project(point) is { W: > 0 } seen && seen.Z >= -seen.W;
    }

    [Fact]
    public void AMirrorThatIsShownAgainStays()
    {
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        Send("show");
        _stage.App.Run(0.5);
        var eyes = Stage.Rig.EyeTransform;
        Assert.True(Mirror.EnableReflection);
        Assert.InRange(Vector3.Distance(Mirror.Transform.Position, eyes.Position), 0.6f, 1.2f);
        Assert.True(Vector3.Dot(-Mirror.Transform.Forward, eyes.Position - Mirror.Transform.Position) > 0.5f); // It faces the learner.
        // Hiding takes effect with a delay, and the new "show" comes after one second, within it.
        // It must cancel the pending end: the 3 seconds of waiting are longer than the 2.1 that
        // suffice below for the reflection to go off.
        Send("hide");
        _stage.App.Run(1);
        Send("show");
        _stage.App.Run(3);
        Assert.True(Mirror.EnableReflection);
        Send("hide");
        _stage.App.Run(2.1);
        Assert.False(Mirror.EnableReflection);
    }

    /// <summary>
    /// The angle runs from 60 degrees at zoom 0 to 30 at zoom 1, so 0.5 gives 45. Zooms outside are
    /// held to that range: 2 counts as 1 and -1 as 0.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 45)]
    [InlineData(2, 30)]
    [InlineData(-1, 60)]
    public void AScreenShowsTheLearnerAsNearAsTheZoomSays(float zoom, float fieldOfView)
    {
        _stage.Play(Stage.Meeting("Grace"));
        Send("screen");
        Mirror.Zoom = zoom;
        _stage.App.Run(0.1);
        var lens = Mirror.MirrorConfigs.Single(static config => config.ID == MirrorController.Screen).ReflectCamera!;
        Assert.Equal((true, fieldOfView), (lens.Enabled, lens.FieldOfView));
        // More than one metre along the lens's own direction: it looks at the learner and does not
        // stand too close.
        Assert.True(Vector3.Dot(lens.Transform.Forward, Stage.Rig.EyeTransform.Position - lens.Transform.Position) > 1);
    }

    [Theory]
    [InlineData("show", "screen")]
    [InlineData("screen", "show")]
    public void OneMirrorTakesThePlaceOfTheOther(string first, string second)
    {
        _stage.Play(Stage.Meeting("Grace"));
        Send(first);
        Send(second);
        // Assert.Single fails for none as well as for two, so the second command must both bring
        // its mirror and remove the first.
        Assert.Single(Mirror.MirrorConfigs, static config => config.ParentObj.ActiveSelf);
        Assert.Equal(second == "screen", Mirror.MirrorConfigs.Single(static config => config.ID == MirrorController.Screen).RenderSurface!.Object.ActiveSelf);
    }

    /// <summary>Wherever a unit puts it.</summary>
    [Fact]
    public void TheLampOfTheCameraIsOnWhileItFilms()
    {
        _stage.Play(Stage.Meeting("Grace"));
        var lamp = Stage.Rooms.FindInRoom("Plant")!.Get<MeshRenderer>();
        var (on, off) = (new Material(Shader.Lit), new Material(Shader.Lit));
        // The light hangs on the TV while its lamp is the plant's renderer, so it must work
        // through the reference and not look on its own object.
        Stage.Rooms.FindInRoom("TV")!.Add(new CameraMirrorLight { OnMaterial = on, OffMaterial = off, LightRenderer = lamp });
        Send("screen");
        // No frame runs between command and check: the lamp has to change at once. Its material is
        // the last in the renderer's list.
        Assert.Same(on, lamp.Materials[^1]);
        Send("hide");
        Assert.Same(off, lamp.Materials[^1]);
    }

    private static void Send(string command) => ScriptTarget.Find("Mirror")!.SetCommand(command);
}
