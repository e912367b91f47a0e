using Mirevo.UI;

namespace Mirevo.Popups;

/// <summary>A popup with the buttons of its node, and with whatever else is asked for here.</summary>
public sealed class GenericPopupTemplate : PopupTemplate
{
    private const float CountdownRing = 36;

    public enum VoiceAnswer
    {
        None,

        /// <summary>The term "phrase" below that of a button has the words that press it.</summary>
        Phrase,

        /// <summary>The learner says the buttons, and sees how that went.</summary>
        Conversation,
    }

    /// <summary>Buttons with longer texts, below each other.</summary>
    public bool AsCards { get; set; }

    /// <summary>The id of the button that leads on, if it is to stand out from the others.</summary>
    public string ContinueID { get; set; } = "";

    /// <summary>The id of a button that stands below the cards, such as "None of these".</summary>
    public string ApartID { get; set; } = "";

    /// <summary>Seconds before the buttons come.</summary>
    public float ButtonsSpawnDelay { get; set; }

    public VoiceAnswer Voice { get; set; }

    /// <summary>Buttons that were pressed on earlier visits rest.</summary>
    public bool RemembersButtons { get; set; }

    /// <summary>They only get a sign, and can be pressed again.</summary>
    public bool ShowReentryIcon { get; set; }

    /// <summary>When all of them rest, there is one more, the term "exit". Otherwise the popup closes by itself then.</summary>
    public bool AddExitButton { get; set; } = true;

    /// <summary>Adds a button, the term "random", that presses one of the others.</summary>
    public bool HasRandomButton { get; set; }

    /// <summary>There are no others to press.</summary>
    public bool HidesOtherButtons { get; set; }

    /// <summary>Seconds after which the popup goes on, if any click would do so.</summary>
    public float? Countdown { get; set; }

    /// <summary>Off, the popup goes on without a warning.</summary>
    public bool ShowsCountdown { get; set; } = true;

    /// <summary>A click beside all buttons closes the popup.</summary>
    public bool ClosesOnClick { get; set; }

    public bool Celebrates { get; set; }

    /// <summary>Shows how far the learner is in the unit: right for the first popup behind a checkpoint.</summary>
    public bool ShowsParts { get; set; }

    public List<PopupButton> Buttons { get; set; } = [];

    public override IEnumerable<string> Ports
    {
        get
        {
            var ports = Buttons.Select(static button => button.ExitRoute).OfType<string>();
            return ClosesOnClick ? ports.Union(["exit"]) : ports;
        }
    }

    public override void Build(SceneObject root)
    {
        var dialog = AddDialog(root, out var content);
        root.Add(new GenericPopupSequence { DialogUI = dialog });
        var note = content.AddText("", colour: Palette.TextSoft);
        note.Object.ActiveSelf = false;
        if (ShowsParts)
            content.AddColumn(padding: new Edges(0, Space.Normal, 0, 0)).AddChild<MiniProgressBarUI>();
        root.Add(new GPButtonSpawner
        {
            Cards = AsCards ? content.AddColumn(Space.Tiny, new Edges(0, Space.Small, 0, 0)) : null,
            Answers = AddAnswers(dialog),
            TemplateButtons = Buttons,
            ContinueID = ContinueID,
            ApartID = ApartID,
            ButtonsSpawnDelay = ButtonsSpawnDelay,
        });
        AddButtonHelpers(root, note);
        if (Countdown is { } seconds)
            AddCountdown(root, dialog, seconds);
        if (ClosesOnClick)
            root.Add<GPPromptHandler>();
        if (Celebrates)
            root.Add<GPCongratulations>();
    }

    internal void AddCountdown(SceneObject root, DialogUI dialog, float seconds)
    {
        var row = dialog.AddRow(align: Align.End);
        row.Padding = new Edges(0, Space.Small, 0, 0);
        row.Object.ActiveSelf = ShowsCountdown;
        var ring = row.AddChild<ProgressRing>().Sized(CountdownRing, CountdownRing);
        var text = ring.AddText("", TypeStyle.Tag).Fill();
        (text.Align, text.Across) = (Align.Centre, Align.Centre);
        root.Add(new GPTimeout { PopupDuration = seconds, Ring = ring, CountdownText = text });
    }

    /// <param name="note">A text below the others, for what they may have to say.</param>
    private void AddButtonHelpers(SceneObject root, Text note)
    {
        if (RemembersButtons)
        {
            root.Add(new GPRememberButtonStates
            {
                ExitMessage = note,
                ShowReentryIcon = ShowReentryIcon,
                AddExitButton = AddExitButton,
            });
        }
        if (HasRandomButton)
            root.Add(new GPRandomButtonChooser { DisableSpawnedButtons = HidesOtherButtons });
        if (Voice == VoiceAnswer.Phrase)
            root.Add<GPVoiceButtonHandler>();
        if (Voice == VoiceAnswer.Conversation)
            root.Add(new GPConversationButtonHandler { StatusText = note });
    }
}
