using Mirevo.Avatars.Audience;
using Mirevo.Avatars.Clothes;
using Mirevo.Avatars.Faces;
using Mirevo.Avatars.Hands;
using Mirevo.Avatars.Motion;
using Mirevo.Avatars.Seats;
using Mirevo.Controls;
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

/// <summary>Makes somebody of a model. What suits our people stands here; their components can serve others, too.</summary>
public static class AvatarBody
{
    /// <summary>Holds the meshes, clothes included.</summary>
    public const string Meshes = "Meshes";

    /// <param name="name">That of the character.</param>
    public static Avatar Make(Model model, AvatarInfo info, string name, SceneObject? parent = null)
    {
        var body = model.Instantiate(parent);
        body.Name = name;
        GatherMeshes(body);
        Enliven(body, info.Gender);
        body.Add(new EyesAndHead { MaxEyeAngle = 30 });
        AddHand(body, "LeftHand", HandType.Left);
        AddHand(body, "RightHand", HandType.Right);
        body.Add(new Reveal { Path = "reveal", AddGameObjectNameToPath = true });
        body.Add<FullBodyTargets>().Enabled = false;
        body.Add<PlayerIKRecorder>(); // Before the avatar, who shows in the same frame what it plays.
        var avatar = body.Add(new Avatar(info));
        body.Add<AvatarCloseEyesBehaviour>();
        body.Add(new AvatarHeadwearTargets_v05 { BlendshapeTargets = [body.GetChild("Head").Get<SkinnedMeshRenderer>()] });
        body.Add<SwapAvatarOutfitv05>();
        if (ChangeAvatarAge.FindFor(body, info.ID, $"{name}/age") is { } ages)
            body.Add(ages);
        return avatar;
    }

    /// <summary>Makes one of an audience.</summary>
    /// <param name="model">A light one.</param>
    public static LODAvatar MakeListener(Model model, Gender gender, string name, SceneObject? parent = null)
    {
        var body = model.Instantiate(parent);
        body.Name = name;
        Enliven(body, gender);
        body.Get<Face>().BlinkingEnabled = false; // They do that themselves.
        body.GetChild("Voice").Add<LODAvatarSoundsPlayer>();
        return body.Add(new LODAvatar(gender));
    }

    /// <summary>Gives a body eyes that others meet, a face that shows moods, and a voice that moves its lips.</summary>
    private static void Enliven(SceneObject body, Gender gender)
    {
        var skeleton = body.Get<Skeleton>();
        AddEyes(body, skeleton);
        AddFace(body, AddVoice(body, skeleton["Head"]), gender);
    }

    private static void GatherMeshes(SceneObject body)
    {
        SceneObject[] parts = [.. body.Children];
        var meshes = new SceneObject(Meshes, body);
        foreach (var part in parts)
            part.SetParent(meshes, keepWorld: false);
    }

    private static void AddEyes(SceneObject body, Skeleton skeleton)
    {
        // Others look between them.
        var between = (skeleton["LeftEye"].LocalPosition + skeleton["RightEye"].LocalPosition) / 2;
        var eyes = new SceneObject("Eyes", body);
        eyes.Add(new BoneAnchor(skeleton["Head"]) { Offset = between });
        eyes.Add<MVGazeTarget>();
    }

    private static AudioSource AddVoice(SceneObject body, Bone head)
    {
        var voice = new SceneObject("Voice", body);
        voice.Add(new BoneAnchor(head));
        var source = voice.Add<AudioSource>();
        voice.Add<VRSpatializer>();
        return source;
    }

    private static void AddFace(SceneObject body, AudioSource voice, Gender gender)
    {
        var mesh = body.GetChild("Face").Get<SkinnedMeshRenderer>();
        var shapes = FaceShapes.Of(body.World);
        var face = body.Add(new Face(mesh)
        {
            EmotionBlendshapes = shapes.Emotions,
            LeftBlinkBlendshape = "eyeBlinkLeft",
            RightBlinkBlendshape = "eyeBlinkRight",
            EyeBrowBlendshapes = ["browUpLeft", "browUpRight"],
        });
        // The volume of our voices is between 10 and 40.
        body.Add(new VoiceLipSync(mesh, gender == Gender.Male ? VoiceType.Male : VoiceType.Female)
        {
            Mode = VoiceLipSync.ControlMode.V2,
            MouthShapes = shapes.Mouths,
            VoiceAudioSource = voice,
            Face = face,
            VolumeSensitivity = 0.05f,
            VolumeDamping = 0.4f,
            EyebrowTriggerVolume = 24,
            MouthShapeChangeSpeed = 900,
        });
        face.SetEmotion(Emotions.Neutral); // At rest, shapes at 0 look stern.
    }

    /// <summary>Stagings can put something there, and learners with a headset move its fingers.</summary>
    private static void AddHand(SceneObject body, string bone, HandType side)
    {
        var hand = new SceneObject(bone, body);
        hand.Add(new BoneAnchor(body.Get<Skeleton>()[bone]));
        hand.Add(new AvatarPropLocation(bone));
        hand.Add(new HandAnimator(side));
        hand.Add<VRHandSimple>().ChangeState(false);
    }

    /// <summary>The same for everybody.</summary>
    private sealed record FaceShapes(BlendShapesSetGroup Emotions, BlendShapesSetGroup Mouths)
    {
        public static FaceShapes Of(World world) => world.Services.Find<FaceShapes>() ?? world.Services.Add(new FaceShapes(
            BlendShapesSetGroup.Load(BlendShapesSetGroup.EmotionsFile), BlendShapesSetGroup.Load(BlendShapesSetGroup.MouthsFile)));
    }
}
