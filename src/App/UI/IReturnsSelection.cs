namespace Mirevo.UI;

/// <summary>Hands back what the learner chose.</summary>
public interface IReturnsSelection<T>
{
    /// <summary>Replaces whoever listened before.</summary>
    void OnSelection(Action<T>? listener);

    void OnCancel(Action? listener);
}
