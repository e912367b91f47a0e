namespace Mirevo.UI.Lists;

/// <summary>Buttons that scroll a list by steps, for who cannot drag it.</summary>
public sealed class ScrollbarIncrementer : Component
{
    private bool? _lastScrollNeeded;

    public ScrollView? Target { get; set; }

    public Button? UpButton { get; init; }

    public Button? DownButton { get; init; }

    /// <summary>Share of the whole way.</summary>
    public float Step { get; init; } = 0.1f;

    /// <summary>They rest while everything can be seen.</summary>
    public bool HideButtonsIfNoScroll { get; init; }

    public void Increment() => Move(Step);

    public void Decrement() => Move(-Step);

    protected override void LateUpdate()
    {
        if (!HideButtonsIfNoScroll || Target is null || (UpButton is null && DownButton is null))
            return;
        bool needed = Target.Hidden > 0;
        if (_lastScrollNeeded == needed)
            return;
        _lastScrollNeeded = needed;
        UpButton?.IsInteractable = needed;
        DownButton?.IsInteractable = needed;
    }

    private void Move(float step)
    {
        if (Target is { } list)
            list.NormalisedPosition = Math.Clamp(list.NormalisedPosition + step, 0, 1);
    }
}
