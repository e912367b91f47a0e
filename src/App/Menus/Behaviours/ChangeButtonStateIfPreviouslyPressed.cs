using Mirevo.Engine.UI.Animation;
using Mirevo.Sessions;

namespace Mirevo.Menus.Behaviours;

/// <summary>Remembers for the session that its button was pressed, and shows that the next time the panel opens.</summary>
public sealed class ChangeButtonStateIfPreviouslyPressed : Component
{
    private const string StatePrefix = "buttonState_";

    private Button _button = null!;

    public enum VisitedBehaviour
    {
        /// <summary>It cannot be pressed again.</summary>
        Disable,

        /// <summary>Its animator is told, by <see cref="AnimatorParameter"/>.</summary>
        Animation,
    }

    /// <summary>Buttons with the same id share what they remember.</summary>
    public required string ButtonPersistanceId { get; init; }

    public VisitedBehaviour Behaviour { get; init; }

    public string AnimatorParameter { get; init; } = "Visited";

    private static Session? Session => ScenarioManager.Instance?.CurrentSession;

    private string Key => StatePrefix + ButtonPersistanceId;

    public void ClearVisitedState() => Session?.DeleteState(Key);

    protected override void OnEnable()
    {
        _button = Object.Get<Button>();
        _button.Clicked.Add(Remember);
        if (ButtonPersistanceId.Length == 0)
        {
            MVLogger.Log("buttonPersistanceId is null", LogClassification.Error);
            return;
        }
        bool wasPressed = Session?.GetState(Key) is not null;
        _button.IsInteractable = !wasPressed || Behaviour != VisitedBehaviour.Disable;
        if (Behaviour == VisitedBehaviour.Animation)
            Object.Find<StateAnimator>()?.SetBool(AnimatorParameter, wasPressed);
    }

    protected override void OnDisable() => _button.Clicked.Remove(Remember);

    private void Remember() => Session?.SetState(Key, "pressed");
}
