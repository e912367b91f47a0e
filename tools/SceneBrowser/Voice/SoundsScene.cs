/*
 * Lets the application's sounds be tried one by one, in a row, and against the volumes of three
 * mixer groups. BuildParts makes the controller and the queue first, because the buttons, the
 * steps and AddVolume use them. The buttons play through the controller and PlayAll goes through
 * the queue, both with names from UISounds.All. AddVolume then pairs a looping sample with the
 * control for its group.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Hosting;
using Mirevo.Voice.Sounds;

namespace Mirevo.SceneBrowser.Voice;

public sealed class SoundsScene : ApplicationScene
{
    private AudioController _sounds = null!;
    private AudioQueue _queue = null!;

    public override string Name => "sounds";

    public override string About => "The application's sounds, with the volumes that the learner sets.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("All in a row", PlayAll),
        new("Stop", () => _queue.Clear().Stop()),
    ];

    protected override void BuildParts(World world)
    {
        var objects = new SceneObject("Sounds");
        // The initialiser runs before Add, so the controller already has its bank when it joins
        // the object.
        _sounds = objects.Add(new AudioController
        {
            GeneralAudioBank = AudioBank.Load("sounds/bank.json"),
        });
        _queue = objects.Add<AudioQueue>();

        var canvas = new SceneObject("Screen").Add<Canvas>();
        canvas.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        var panel = canvas.AddPanel(Surface.Panel, spacing: Space.Normal).Sized(944).Pin(Anchor.Top, y: 24);
        panel.AddText("Sounds", TypeStyle.Title);
        var grid = panel.AddGrid(columns: 5, Space.Tiny);
        // The loop variable is new in each round, so each button keeps its own name.
        foreach (string name in UISounds.All)
            grid.AddButton(name, () => _sounds.PlayUI(name));
        panel.AddDivider();
        // The two group arguments must mean the same channel: the first goes to the volume
        // control, the second to the sample's source. Their names can differ, as with
        // Environmental and Ambience below.
        AddVolume(panel, "Interface", Mixer.Group.UI, MixerGroup.UI, "sounds/menuBG.wav");
        AddVolume(panel, "Voices", Mixer.Group.Voices, MixerGroup.Voices, "speech/samuel_greeting.wav");
        AddVolume(panel, "Surroundings", Mixer.Group.Environmental, MixerGroup.Ambience, "sounds/applause.wav");
    }

    /// <summary>A volume, and something that sounds with it.</summary>
    private void AddVolume(Column panel, string name, Mixer.Group volume, MixerGroup group, string sample)
    {
        // Each call adds a source of its own to the controller's object, so several samples can
        // sound at once and be switched separately.
        var source = _sounds.Object.Add<AudioSource>();
        source.Clip = AudioFile.Load(ContentFolder.PathOf(sample));
        source.Group = group;
        // Keeps the sample going until it is switched off, so a change of volume can be heard
        // while it is made.
        source.Loop = true;

        var row = panel.AddRow(Space.Large);
        row.AddText(name).Grow();
        row.AddChild<Switch>().Changed.Add(isOn =>
        {
            if (isOn)
                source.Play();
            else
                source.Stop();
        });
        row.AddChild<AccessibilityAudioControls>().AudioGroupToControl = volume;
    }

    private void PlayAll()
    {
        // Nothing is cleared first, so a second press adds the whole list once more.
        foreach (string name in UISounds.All)
            _queue.Add(name, crossFade: 0);
    }
}
