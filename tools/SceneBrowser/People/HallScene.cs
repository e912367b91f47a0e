/*
 * Fills an auditorium with light avatars and lets the user provoke their reactions. BuildParts
 * makes the camera first, because SeatAudience needs its transform as the point to look at, and
 * then gives the seated list to the reactions manager. The steps work on that same list, either
 * directly or through a broadcast event.
 */
using Mirevo.Avatars.Audience;
using Mirevo.Core;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.People;

namespace Mirevo.SceneBrowser.People;

public sealed class HallScene : ApplicationScene
{
    private List<LODAvatar> _audience = [];
    private AudioSource? _murmur;

    public override string Name => "hall";

    public override string About => "An audience of 28 who watch you";

    /// <summary>
    /// The lambdas read _audience when they run, so they meet the people of the latest build. The
    /// first step needs at least four of them.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("One of them speaks", () => Speak(_audience[3])),
        new("You are good", () => React(Stances.Engaged)),
        new("You are boring", () => React(Stances.Unengaged)),
        new("Look at the watch", () => All("distraction", Stances.Neutral)),
        new("Look round", () => All("scanRoom", Stances.Stand_Neutral)),
        new("Murmur", Murmur),
        new("Clap", () => All("clap", Stances.Neutral)),
    ];

    protected override void BuildParts(World world)
    {
        // A murmur from an earlier build would keep the earlier audience, so the next press has to
        // make a new one.
        _murmur = null;
        var room = Guests.Enter("auditorium");
        var eyes = new SceneObject("Eyes", room) { Tag = Camera.MainTag };
        eyes.Transform.Position = new Vector3(0, 1.6f, 1.6f);
        eyes.Transform.LocalEulerAngles = new Vector3(8, 180, 0);
        eyes.Add<Camera>().FieldOfView = 50;
        _audience = Guests.SeatAudience(room, eyes.Transform);
        room.Add(new AudienceReactionsManager(_audience));
    }

    private static void Speak(LODAvatar guest)
    {
        guest.AudioSource!.Clip = Guests.Line("mei_question");
        guest.AudioSource.Play();
        guest.Animate("talk", Stances.Neutral);
        guest.ToggleIndicator(true);
    }

    private void Murmur()
    {
        // Made on the first press only; later presses just stop and start the same source.
        if (_murmur is null)
        {
            _murmur = new SceneObject("Murmur").Add<AudioSource>();
            (_murmur.Clip, _murmur.Loop, _murmur.Volume) = (AudioFile.Load(ContentFolder.PathOf("sounds/murmur.ogg")), true, 0.5f);
            _murmur.Object.Add(new Chatter(_audience));
        }
        if (_murmur.IsPlaying)
            _murmur.Stop();
        else
            _murmur.Play();
    }

    private static void React(Stances stance) => EventsManager.Broadcast(new UserPerformanceEvent(stance, 0.5f));

    private void All(string animation, Stances stance)
    {
        foreach (var guest in _audience)
            guest.Animate(animation, stance);
    }
}
