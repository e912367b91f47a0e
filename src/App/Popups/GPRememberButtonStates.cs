namespace Mirevo.Popups;

/// <summary>Marks what the learner chose on earlier visits, and lets them leave when nothing new is left.</summary>
public sealed class GPRememberButtonStates : Component
{
    /// <summary>Off, the popup closes by itself then.</summary>
    public bool AddExitButton { get; init; } = true;

    /// <summary>Shows the term "exitMessage" then, if there is one.</summary>
    public required Text ExitMessage { get; init; }

    /// <summary>What was chosen gets a sign, and can be chosen again.</summary>
    public bool ShowReentryIcon { get; init; }

    private GPButtonSpawner Buttons => Object.Get<GPButtonSpawner>();

    private GenericPopupSequence Popup => Object.Get<GenericPopupSequence>();

    protected override void OnCreate()
    {
        Buttons.OnSpawnComplete.Add(SetButtonStates);
        Buttons.OnButtonSelected.Add(number => Popup.ButtonPressedIDs.Add(Popup.ButtonIDs[number]));
    }

    private void SetButtonStates()
    {
        foreach (var (_, id, button) in Buttons.SpawnedButtons)
        {
            if (!Popup.ButtonPressedIDs.Contains(id))
                continue;
            if (ShowReentryIcon)
                button.AddIcon("check", colour: Palette.Positive);
            else
                button.IsInteractable = false;
        }
        if (Buttons.SpawnedButtons.Any(static button => button.Button.IsInteractable))
            return;
        if (AddExitButton)
            OfferExit();
        else
            Popup.CloseAndLeave("exit");
    }

    private void OfferExit()
    {
        Buttons.AddButton(Popup.GetLabel("exit"), () => Popup.CloseAndLeave("exit"), leadsOn: true);
        ExitMessage.Value = Popup.GetLabel("exitMessage");
        ExitMessage.Object.ActiveSelf = ExitMessage.Value.Length > 0;
    }
}
