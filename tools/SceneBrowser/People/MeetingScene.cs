/*
 * Seats three people at a table and has them talk, change moods and swap places, by single steps
 * or as one scripted conversation. BuildParts fills _people in the order that all speaker numbers
 * rely on: 0 is Anna, 1 is Samuel, 2 is Mei. TalkCR walks through _talk and uses Speak for each
 * line, while the reveal and eye steps go by target name through ScriptTarget instead.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Core;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.People;

namespace Mirevo.SceneBrowser.People;

public sealed class MeetingScene : ApplicationScene
{
    /// <summary>
    /// Speaker is an index into _people, and the order of entries is the order of the talk. The one
    /// entry with Indecision also makes TalkCR swap the seats.
    /// </summary>
    private static readonly (int Speaker, string Line, Emotions Mood)[] _talk =
    [
        (0, "anna_welcome", Emotions.Happy),
        (1, "samuel_greeting", Emotions.Neutral),
        (2, "mei_question", Emotions.Indecision),
        (1, "samuel_greeting", Emotions.Happy),
        (0, "anna_welcome", Emotions.Sad),
        (2, "mei_question", Emotions.Angry),
        (1, "samuel_greeting", Emotions.Fear),
        (0, "anna_welcome", Emotions.Neutral),
        (2, "mei_question", Emotions.Happy),
        (1, "samuel_greeting", Emotions.Neutral),
        (0, "anna_welcome", Emotions.Happy),
    ];

    private SceneObject _room = null!;
    private Transform _eyes = null!;
    private Avatar[] _people = [];

    public override string Name => "meeting";

    public override string About => "Three people at a table who talk to you and each other, change their moods and their seats.";

    /// <summary>
    /// Skip(1) leaves the first value of Emotions without a step.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Samuel speaks", () => Speak(1, "samuel_greeting")),
        new("Anna speaks", () => Speak(0, "anna_welcome")),
        new("Mei speaks", () => Speak(2, "mei_question")),
        .. Enum.GetValues<Emotions>().Skip(1).Select(mood => new DemoStep($"{mood}", () => Show(mood))),
        new("Change seats", ChangeSeats),
        new("Samuel goes", static () => Tell("samuel/reveal", "hide")),
        new("Samuel comes", static () => Tell("samuel/reveal", "show")),
        new("Enter Mei", static () => Tell("mei/reveal", "embodyIn")),
        new("Leave Mei", static () => Tell("mei/reveal", "embodyOut")),
        new("Anna sleeps", static () => Tell("annaEyes", "close")),
        new("Anna wakes", static () => Tell("annaEyes", "open")),
        new("A minute of talk", () => _people[0].StartRoutine(TalkCR())),
    ];

    protected override void BuildParts(World world)
    {
        _room = Guests.Enter("meeting_room");
        var eyes = new SceneObject("Eyes", _room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Add<Camera>().FieldOfView = 47;
        _eyes = eyes.Transform;
        (_eyes.LocalPosition, _eyes.LocalEulerAngles) = (new Vector3(0, 1.3f, -0.45f), new Vector3(8, 0, 0));
        _people = [Seat("anna", "Seat1"), Seat("samuel", "Seat2"), Seat("mei", "Seat3")];
    }

    /// <summary>As scripts do.</summary>
    private static void Tell(string target, string command) => ScriptTarget.Find(target)!.SetCommand(command);

    /// <summary>
    /// Reads _room and _eyes, so both must be set before anyone is seated.
    /// </summary>
    private Avatar Seat(string name, string seat) => Guests.Seat(name, _room.GetChild(seat), _eyes);

    private void Show(Emotions mood)
    {
        foreach (var person in _people)
            person.SetEmotionTo(mood);
    }

    /// <summary>
    /// Returns the length of the clip, from which TalkCR knows how long to wait.
    /// </summary>
    private float Speak(int speaker, string line)
    {
        var clip = Guests.Line(line);
        foreach (var person in _people)
            person.LookAt(_people[speaker]);
        // Comes after the loop, which has just pointed the speaker at themselves as well.
        _people[speaker].LookAt(_eyes);
        _people[speaker].Animate("talk");
        _people[speaker].Say(clip);
        return clip.Seconds;
    }

    private void ChangeSeats()
    {
        // Both seats are read before anybody moves, as the first move may change what CurrentSeat
        // says.
        var (first, last) = (_people[0].CurrentSeat, _people[2].CurrentSeat);
        _people[0].PlaceInSeat(last);
        _people[2].PlaceInSeat(first);
    }

    private IEnumerator TalkCR()
    {
        foreach (var (speaker, line, mood) in _talk)
        {
            _people[speaker].SetEmotionTo(mood);
            // Speak runs first and starts the line; a clip of 4 s then gives a wait of 5.5 s.
            yield return Wait.Seconds(Speak(speaker, line) + 1.5f);
            // The next in the array nods, and the remainder leads from the last back to the first:
            // after Mei (2) it is Anna (0).
            _people[(speaker + 1) % _people.Length].Animate("Nod");
            if (mood == Emotions.Indecision)
                ChangeSeats();
        }
    }
}
