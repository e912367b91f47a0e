namespace Mirevo.Core;

/// <summary>Where the learner sees that they have to wait.</summary>
public interface ILoadingScreen
{
    void ShowLoading(string title, string message);

    void HideLoading();
}
