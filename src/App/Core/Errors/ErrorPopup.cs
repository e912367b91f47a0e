namespace Mirevo.Core.Errors;

/// <summary>What an error popup says and offers.</summary>
/// <param name="HardPause">Time stands still while it shows.</param>
/// <param name="Pressed">Takes the number of the pressed button, from 0; the popup closes by itself.</param>
public sealed record ErrorPopup(
    string Title, string Message, IReadOnlyList<string> Buttons, bool HardPause, Action<int> Pressed);

/// <summary>Where error popups appear.</summary>
public interface IErrorScreen
{
    void Show(ErrorPopup popup);
}
