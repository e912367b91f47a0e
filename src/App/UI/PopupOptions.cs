namespace Mirevo.UI;

/// <summary>What a popup says. A button without text is not there.</summary>
public sealed record PopupOptions(
    string Title, string Message, string Button1 = "", string Button2 = "", string Button3 = "")
{
    public const string DoNotShow = "";
}
