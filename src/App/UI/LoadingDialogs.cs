namespace Mirevo.UI;

/// <summary>Shows in a system popup that something loads.</summary>
public sealed class LoadingDialogs : ILoadingScreen
{
    public void ShowLoading(string title, string message) => SystemUIManager.ShowLoading(title, message);

    public void HideLoading() => SystemUIManager.HideLoading();
}
