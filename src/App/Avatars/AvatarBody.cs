using Mirevo.Avatars.Faces;
using Mirevo.Avatars.Seats;
using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.LipSync;
using Mirevo.People;
using Mirevo.SceneStaging.Gaze;
using Mirevo.Voice.Surroundings;

namespace Mirevo.Avatars;

/// <summary>Makes somebody of a model: gives it eyes that look, a face, a voice and an <see cref="Avatar"/>.</summary>
public static class AvatarBody
{
    /// <summary>Holds the meshes, clothes included.</summary>
    public const string Meshes = "Meshes";

    /// <param name="name">That of the character.</param>
    public static Avatar Make(Model model, AvatarInfo info, string name, SceneObject? parent = null)
    {
        var body = model.Instantiate(parent);
        body.Name = name;
        var face = body.GetChild("Face").Get<SkinnedMeshRenderer>();
        GatherMeshes(body);
        var head = body.Get<Skeleton>()["Head"];
        AddEyes(body, head);
        AddFace(body, face, AddVoice(body, head), info);
        AddHand(body, "LeftHand");
        AddHand(body, "RightHand");
        body.Add(new Reveal { Path = "reveal", AddGameObjectNameToPath = true });
        body.Add<FullBodyTargets>().Enabled = false;
        var avatar = body.Add(new Avatar(info));
        body.Add<AvatarCloseEyesBehaviour>();
        body.Add<SwapAvatarOutfitv05>();
        return avatar;
    }

    private static void GatherMeshes(SceneObject body)
    {
        SceneObject[] parts = [.. body.Children];
        var meshes = new SceneObject(Meshes, body);
        foreach (var part in parts)
            part.SetParent(meshes, keepWorld: false);
    }

    /// <summary>Others look between them.</summary>
    private static void AddEyes(SceneObject body, Bone head)
    {
        var skeleton = body.Get<Skeleton>();
        var between = (skeleton["LeftEye"].LocalPosition + skeleton["RightEye"].LocalPosition) / 2;
        var eyes = new SceneObject("Eyes", body);
        eyes.Add(new BoneAnchor(head) { Offset = between });
        eyes.Add<MVGazeTarget>();
        body.Add<LookAt>();
        body.Add(new EyesAndHead { MaxEyeAngle = 30 });
    }

    /// <summary>Stagings can put something there.</summary>
    private static void AddHand(SceneObject body, string bone)
    {
        var hand = new SceneObject(bone, body);
        hand.Add(new BoneAnchor(body.Get<Skeleton>()[bone]));
        hand.Add(new AvatarPropLocation(bone));
    }

    private static AudioSource AddVoice(SceneObject body, Bone head)
    {
        var voice = new SceneObject("Voice", body);
        voice.Add(new BoneAnchor(head));
        var source = voice.Add<AudioSource>();
        voice.Add<VRSpatializer>();
        return source;
    }

    private static void AddFace(SceneObject body, SkinnedMeshRenderer mesh, AudioSource voice, AvatarInfo info)
    {
        var shapes = FaceShapes.Of(body.World);
        var face = body.Add(new Face(mesh)
        {
            EmotionBlendshapes = shapes.Emotions,
            LeftBlinkBlendshape = "eyeBlinkLeft",
            RightBlinkBlendshape = "eyeBlinkRight",
            EyeBrowBlendshapes = ["browUpLeft", "browUpRight"],
        });
        // The loudness of our voices is between 10 and 40.
        body.Add(new VoiceLipSync(mesh, info.Gender == Gender.Male ? VoiceType.Male : VoiceType.Female)
        {
            Mode = VoiceLipSync.ControlMode.V2,
            MouthShapes = shapes.Mouths,
            VoiceAudioSource = voice,
            Face = face,
            VolumeSensitivity = 0.05f,
            VolumeDamping = 0.4f,
            EyebrowTriggerVolume = 30,
            MouthShapeChangeSpeed = 900,
        });
    }

    /// <summary>The same for everybody.</summary>
    private sealed record FaceShapes(BlendShapesSetGroup Emotions, BlendShapesSetGroup Mouths)
    {
        public static FaceShapes Of(World world) => world.Services.Find<FaceShapes>() ?? world.Services.Add(new FaceShapes(
            BlendShapesSetGroup.Load(BlendShapesSetGroup.EmotionsFile), BlendShapesSetGroup.Load(BlendShapesSetGroup.MouthsFile)));
    }
}
