using Mirevo.Engine.Timing;

namespace Mirevo.UI;

/// <summary>Shows in a system popup that something loads, unless that is over before anybody could read it.</summary>
public sealed class LoadingDialogs : ILoadingScreen
{
    private const int ShortestLoading = 500;

    private int _turn;
    private bool _isShown;

    public void ShowLoading(string title, string message) => ShowLater(title, message).Forget("Showing that something loads");

    public void HideLoading()
    {
        _turn++;
        if (_isShown)
            SystemUIManager.HideLoading();
        _isShown = false;
    }

    private async Task ShowLater(string title, string message)
    {
        int turn = ++_turn;
        await MVAsyncUtilities.Delay(ShortestLoading);
        if (turn != _turn || SystemUIManager.Instance is null)
            return;
        SystemUIManager.ShowLoading(title, message);
        _isShown = true;
    }
}
