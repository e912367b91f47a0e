/*
 * Lets a seated person say a typed line in a chosen language and mood. BuildParts prepares the
 * room and the camera, then the panel, and invites the person last, because Invite reads the
 * choice from the panel's list. The panel's handlers swap the person or the line. SayAsync reads
 * the choices when it runs, has the speech service make a clip, notes how long that took and gives
 * the clip to the person.
 */
using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.SceneBrowser.People;
using Mirevo.Voice.Synthesis;

namespace Mirevo.SceneBrowser.Voice;

public sealed class SpeakingScene : ApplicationScene
{
    private const float FieldWidth = 264;

    /// <summary>
    /// Shares its order with _lines and with the names in the Language dropdown, since one index
    /// serves all three: 1 means "fr-FR", the French line and "Français". A new language needs an
    /// entry at the same place in each.
    /// </summary>
    private static readonly string[] _languages = ["en-US", "fr-FR", "de-DE"];
    private static readonly string[] _lines =
    [
        "Thank you for coming. Tell me about your last job.",
        "Merci d’être venu. Parlez-moi de votre dernier emploi.",
        "Danke, dass Sie gekommen sind. Erzählen Sie mir von Ihrer letzten Stelle.",
    ];

    private SceneObject _seat = null!;
    private SceneObject _eyes = null!;
    private Avatar _person = null!;
    private Dropdown _people = null!;
    private Dropdown _language = null!;
    private Dropdown _mood = null!;
    private TextField _line = null!;
    private Button _say = null!;
    private Text _note = null!;

    public override string Name => "speaking";

    public override string About => "Write a line, and choose who says it, in which language and mood.";

    public override IReadOnlyList<DemoStep> Steps => [new("Say it", Say), new("Another person", () => _people.Chosen++)];

    protected override void BuildParts(World world)
    {
        Speech.Connect(world);
        var room = Guests.Enter("meeting_room");
        _seat = room.GetChild("Seat2");
        _eyes = new SceneObject("Eyes", room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        // Relative to UserSeat, the parent of the eyes, so the view moves along with that seat.
        _eyes.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        _eyes.Add<Camera>();
        BuildPanel(new SceneObject("Screen").Add<Canvas>());
        _person = Invite();
    }

    private static Dropdown AddChoice(Component panel, string name, IEnumerable<string> options)
    {
        panel.AddText(name, TypeStyle.Small, Palette.TextSoft);
        var choice = panel.AddChild<Dropdown>().Sized(FieldWidth, Metrics.Field);
        choice.Options = [.. options];
        return choice;
    }

    private void BuildPanel(Canvas canvas)
    {
        var panel = canvas.AddPanel(Surface.Panel).Pin(Anchor.Left, x: Metrics.MarginX);
        panel.AddText("What shall they say?", TypeStyle.Heading);
        _line = panel.AddChild<TextField>().Sized(FieldWidth);
        (_line.Lines, _line.Value) = (4, _lines[0]);
        // The options are the IDs themselves, because Invite passes the chosen text on to
        // Guests.Seat as it is.
        _people = AddChoice(panel, "Person", AvatarBank.Current.AvatarInfos.Select(static info => info.ID));
        _people.Changed.Add(_ => ChangePerson());
        _language = AddChoice(panel, "Language", ["English", "Français", "Deutsch"]);
        // Choosing a language overwrites whatever has been typed into the field.
        _language.Changed.Add(chosen => _line.Value = _lines[chosen]);
        _mood = AddChoice(panel, "Mood", Enum.GetNames<LLMEmotion>());
        // The enum value serves as an index here. That holds while the values of LLMEmotion run 0,
        // 1, 2 without gaps, as Enum.GetNames sorts by value.
        _mood.SetQuietly((int)LLMEmotion.chat);
        _say = panel.AddButton("Say it", Say, ControlStyle.Primary, "volume_up");
        _note = panel.AddText("", TypeStyle.Small, Palette.TextSoft);
    }

    private Avatar Invite() => Guests.Seat(_people.Options[_people.Chosen], _seat, _eyes.Transform);

    private void ChangePerson()
    {
        // The old person goes at once, before the next one takes the same seat.
        _person.Object.DestroyNow();
        _person = Invite();
    }

    /// <summary>
    /// Buttons and steps take a plain action, so this starts the task and returns without waiting
    /// for the speech.
    /// </summary>
    private void Say() => SayAsync().Forget("Speaking");

    private async Task SayAsync()
    {
        // Disabled during the work, so that the button cannot start a second line while the first
        // is being made.
        _say.IsInteractable = false;
        // The service is set up with the first line spoken; once it has voices, later lines skip
        // this.
        if (TTSService.Voices.Count == 0)
            await TTSService.Initialise(TTSProvider.Azure);
        // Taken after the set-up above, so the note counts the making of the clip and not the
        // first start of the service.
        double start = World.Current.Clock.RealTime;
        string voice = AvatarBank.Current.ResolveVoiceProfile(_person.Info!);
        var clip = await TTSService.GenerateAudioClip(
            _line.Value, voice, [new("emotion", _mood.Options[_mood.Chosen]), new("intensity", "1.0")], _languages[_language.Chosen]);
        _note.Value = clip is null
            ? "Nobody can speak: see the terminal."
            : $"{clip.Seconds:0.0} s, ready after {World.Current.Clock.RealTime - start:0.0} s";
        _person.Say(clip);
        _say.IsInteractable = true;
    }
}
