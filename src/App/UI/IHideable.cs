namespace Mirevo.UI;

public interface IHideable
{
    /// <summary>True until hiding has ended.</summary>
    bool Visible { get; }

    /// <param name="onComplete">Called once it is open, or at once if it was.</param>
    void Show(Action? onComplete = null);

    /// <param name="onComplete">Called once it is gone, or at once if it was.</param>
    void Hide(Action? onComplete = null);
}
