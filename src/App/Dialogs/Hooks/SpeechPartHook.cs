namespace Mirevo.Dialogs.Hooks;

/// <summary>Does something when a line begins, without the script having to ask for it.</summary>
public abstract class SpeechPartHook : Component
{
    protected override void OnEnable() => AnimationManager.Instance?.OnSpeechPartChange += OnSpeechChange;

    protected override void OnDisable()
    {
        if (AnimationManager.IsInstantiated)
            AnimationManager.Instance!.OnSpeechPartChange -= OnSpeechChange;
    }

    /// <param name="id">That of the line.</param>
    protected abstract void OnSpeechChange(string id);
}
