/*
 * Equips a model in a seat with everything a talking person needs: animation, gaze, a lively face,
 * and a voice that moves the mouth. The constructor hands the same face shapes to LivelyFace and
 * TalkingMouth; they can share them because LivelyFace leaves the viseme shapes alone. Say then
 * only has to start the sound and the gestures.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.LipSync;

namespace Mirevo.SceneBrowser.People;

/// <summary>Somebody in a seat who breathes, blinks, looks at a point and can speak.</summary>
internal sealed class Guest
{
    public Guest(Model model, SceneObject seat, Transform looksAt, VoiceType voice = VoiceType.Female)
    {
        Object = model.Instantiate(seat);
        if (seat.Children.FirstOrDefault(static child => child.Name == "Shadow") is { } shadow)
            shadow.Transform.LocalScale = Vector3.One;
        Player = Object.Get<AnimationPlayer>();
        Look = Object.Add(new LookAt { Target = looksAt, Weight = 1 });
        var shapes = Object.GetChild("Face").Get<SkinnedMeshRenderer>().Shapes;
        Face = Object.Add(new LivelyFace(shapes));
        var head = new SceneObject("Voice", Object);
        // The source hangs on the head bone, so the voice follows the head.
        head.Add(new BoneAnchor(Object.Get<Skeleton>()["Head"]));
        Voice = head.Add<AudioSource>();
        Voice.Group = MixerGroup.Voices;
        Object.Add(new TalkingMouth(shapes, Voice, voice));
    }

    public SceneObject Object { get; }

    public AnimationPlayer Player { get; }

    public LookAt Look { get; }

    public LivelyFace Face { get; }

    public AudioSource Voice { get; }

    /// <summary>Speaks a recorded line with gestures, and rests again.</summary>
    public void Say(string line)
    {
        Voice.Clip = AudioFile.Load(ContentFolder.PathOf($"speech/{line}.wav"));
        Voice.Play();
        // The return to idle hangs on the end of the gesture clip, not of the recording.
        Player.Play("sit_table_talk").WhenEnded = () => Player.Play("sit_table_idle");
    }
}
