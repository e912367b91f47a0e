using System.Collections;
using Mirevo.Engine.Timing;

namespace Mirevo.Popups;

/// <summary>Makes the buttons of a popup, and answers its dialog with the first that is pressed.</summary>
public sealed class GPButtonSpawner : Component
{
    private readonly List<SpawnedButton> _spawnedButtons = [];
    private bool _hasButtonBeenPressed;

    /// <summary>Holds buttons side by side.</summary>
    public required Row Answers { get; init; }

    /// <summary>Holds buttons as cards below each other, if there is such a place.</summary>
    public Column? Cards { get; init; }

    /// <summary>Come first, and do what they say themselves.</summary>
    public IReadOnlyList<PopupButton> TemplateButtons { get; init; } = [];

    /// <summary>The button that leads on. Without one, the last of those side by side does.</summary>
    public string ContinueID { get; init; } = "";

    /// <summary>The button that stands below the cards without being one.</summary>
    public string ApartID { get; init; } = "";

    /// <summary>Seconds.</summary>
    public float ButtonsSpawnDelay { get; init; }

    public Signal OnSpawnComplete { get; } = new();

    /// <summary>With the number of the button that counts.</summary>
    public Signal<int> OnButtonSelected { get; } = new();

    public IReadOnlyList<SpawnedButton> SpawnedButtons => _spawnedButtons;

    /// <summary>What a click does, with the number of the button.</summary>
    public Action<int> Clicked { get => field ?? ButtonSelected; set; }

    /// <summary>The learner's answer, however they gave it. Only the first one counts.</summary>
    public void ButtonSelected(int number)
    {
        if (_hasButtonBeenPressed)
            return;
        _hasButtonBeenPressed = true;
        _spawnedButtons.Find(button => button.Number == number)?.Mark();
        Object.Get<PopupSequence>().DialogUI.ButtonClicked(number);
        OnButtonSelected.Raise(number);
    }

    /// <param name="leadsOn">It stands out, and is no card.</param>
    public Button AddButton(string label, Action whenPressed, bool leadsOn = false)
    {
        if (Cards is not null && !leadsOn)
            return Cards.AddTextCard(label, whenPressed);
        return AddAnswer(label, whenPressed, leadsOn ? ControlStyle.Primary : ControlStyle.Secondary);
    }

    protected override void OnStart()
    {
        Answers.Object.ActiveSelf = false; // Until there are some.
        StartRoutine(SpawnCR());
    }

    private IEnumerator SpawnCR()
    {
        if (ButtonsSpawnDelay > 0)
            yield return Wait.Seconds(ButtonsSpawnDelay);
        var popup = Object.Get<PopupSequence>();
        foreach (var button in TemplateButtons)
            AddButton(popup.GetLabel(button.ID), () => button.Press(popup));
        for (int i = 0; i < popup.ButtonIDs.Count; i++)
        {
            // Without a label there is no button.
            if (popup.GetLabel(popup.ButtonIDs[i]) is { Length: > 0 } label)
                Spawn(i, popup.ButtonIDs[i], label);
        }
        if (Cards is null && ContinueID.Length == 0 && _spawnedButtons.Count > 0)
            _spawnedButtons[^1].Button.Style = ControlStyle.Primary;
        OnSpawnComplete.Raise();
        KeepLabelsWhole();
    }

    /// <summary>Where there is no room side by side, buttons stand below each other.</summary>
    private void KeepLabelsWhole()
    {
        if (Answers.ContentWidth <= Answers.Box.Size.X + 1)
            return;
        var buttons = Answers.Object.Children.ToArray();
        var column = Answers.AddColumn(Space.Tiny).Grow();
        foreach (var button in buttons)
            button.SetParent(column.Object, keepWorld: false);
    }

    private void Spawn(int number, string id, string label)
    {
        var button = id == ApartID
            ? AddAnswer(label, () => Clicked(number), ControlStyle.Secondary)
            : AddButton(label, () => Clicked(number), leadsOn: id == ContinueID);
        button.Object.Name = id;
        _spawnedButtons.Add(new SpawnedButton(number, id, button));
    }

    private Button AddAnswer(string label, Action whenPressed, ControlStyle style)
    {
        Answers.Object.ActiveSelf = true;
        return Answers.AddButton(label, whenPressed, style);
    }
}
