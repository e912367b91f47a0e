using Mirevo.Controls;
using Mirevo.StepGraph.Shortcuts;

namespace Mirevo.Dialogs.Speaking;

/// <summary>Lets the learner go on and back while somebody speaks, for as long as it is not disposed.</summary>
internal sealed class ProgressRequests : IDisposable
{
    private readonly IDisposable _lift = UIInput.LiftLocks();

    /// <param name="hasButtons">Also with <see cref="ProgressionControls"/>. These pass keys on, which still count once.</param>
    public ProgressRequests(bool hasButtons = false)
    {
        ShortcutController.OnShortcutRequest += Take;
        if (hasButtons)
            ProgressionControls.OnProgressionUserRequest += Take;
    }

    /// <summary>The newest, unless it has been taken.</summary>
    public ControlEvent? Request { get; private set; }

    public ControlEvent? TakeRequest()
    {
        var request = Request;
        Request = null;
        return request;
    }

    public void Dispose()
    {
        ShortcutController.OnShortcutRequest -= Take;
        ProgressionControls.OnProgressionUserRequest -= Take;
        _lift.Dispose();
    }

    private void Take(ControlEvent control) =>
        Request = control is ControlEvent.FastForward or ControlEvent.Rewind ? control : null;
}
