/*
 * Waits until the spawner has made its buttons, then adds one more that draws among those that can
 * be pressed. The drawn button is marked, and after a pause its number goes to ButtonSelected as
 * the learner's answer.
 */
using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Timing;

namespace Mirevo.Popups;

/// <summary>Adds a button that picks one of the others by chance.</summary>
public sealed class GPRandomButtonChooser : Component
{
    /// <summary>Seconds for the learner to see what it will be.</summary>
    private const float PauseAfterChoice = 1;

    private bool _isChosen;

    /// <summary>The other buttons are not there.</summary>
    public bool DisableSpawnedButtons { get; init; }

    private GPButtonSpawner Buttons => Object.Get<GPButtonSpawner>();

    protected override void OnCreate() => Buttons.OnSpawnComplete.Add(SpawnRandomButton);

    private void SpawnRandomButton()
    {
        // A copy taken now: the random button is added through AddButton, which does not list it,
        // so it cannot draw itself.
        List<SpawnedButton> choices = [.. Buttons.SpawnedButtons.Where(static button => button.Button.IsInteractable)];
        foreach (var (_, _, button) in Buttons.SpawnedButtons)
            button.Object.ActiveSelf = !DisableSpawnedButtons;
        if (choices.Count > 0)
            Buttons.AddButton(Object.Get<PopupSequence>().GetLabel("random"), () => Choose(choices));
        else
            Log.Error("Popups", "No choices left or no buttons");
    }

    private void Choose(List<SpawnedButton> choices)
    {
        // The spawner's guard takes effect after the pause, so without this flag a second click
        // could mark another button meanwhile.
        if (!_isChosen)
            StartRoutine(PressCR(choices[Random.Shared.Next(choices.Count)]));
        _isChosen = true;
    }

    private IEnumerator PressCR(SpawnedButton choice)
    {
        choice.Mark();
        yield return Wait.RealSeconds(PauseAfterChoice);
        Buttons.ButtonSelected(choice.Number);
    }
}
