using Mirevo.Engine.Packs;
using Mirevo.People;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Phone;

public enum MessageType
{
    /// <summary>The learner writes.</summary>
    Send,
    Receive,
}

/// <summary>One message of a chat.</summary>
/// <param name="Sender">The name above it.</param>
public sealed record MessageFlow(string Text, MessageType Type, string Sender)
{
    private const string User = "user";

    /// <summary>Somebody is seen to type before it comes.</summary>
    public bool ShowTypingMessage { get; init; }

    /// <summary>Seconds before it comes, and again afterwards.</summary>
    public float Delay { get; init; }

    /// <summary>The picture file of the sender; null for none.</summary>
    public string? AvatarImage { get; init; }

    /// <summary>In place of that, a picture of the unit.</summary>
    public AssetReference Icon { get; init; }

    /// <summary>Each line of a script is a message; the learner's are those of "user".</summary>
    public static List<MessageFlow> FromScript(ScriptSection section) => section.Parts.ConvertAll(static part =>
    {
        bool isOwn = part.Character.Equals(User, StringComparison.OrdinalIgnoreCase);
        return new MessageFlow(part.Transcript, isOwn ? MessageType.Send : MessageType.Receive, isOwn ? Localisation.GetText("YOU") : part.Character)
        {
            ShowTypingMessage = !isOwn && part.OverlapTime > 0,
            Delay = part.OverlapTime,
            AvatarImage = isOwn ? FindOwnImage() : FindImage(part.Character),
        };
    });

    public static List<MessageFlow> FromList(List<NodeMessage> messages) => messages.ConvertAll(static message =>
    {
        string name = FirstText($"{message.MessageiLocID}/characterName", $"{message.MessageiLocID}/text/header");
        string text = Localisation.GetText($"{message.MessageiLocID}/text");
        return new MessageFlow(
            text,
            message.IsUserMessage ? MessageType.Send : MessageType.Receive,
            message.IsUserMessage ? Localisation.GetText("YOU") : name.Length > 0 ? name : message.CharacterNameForImage)
        {
            ShowTypingMessage = message.ShowTypingMessage,
            Delay = message.Delay,
            AvatarImage = message.IsUserMessage ? FindOwnImage() : FindImage(message.CharacterNameForImage),
        };
    });

    /// <summary>The face of whoever plays the character. Who only writes need not be in the cast.</summary>
    internal static string? FindImage(string character)
    {
        string? id = ScenarioManager.Instance?.CurrentScenario?.GetAvatarBankIDViaCharacterName(character);
        return AvatarBank.Current.FindAvatarInfoByID(id ?? character.ToLowerInvariant())?.CloseupImage;
    }

    private static string? FindOwnImage() =>
        AvatarBank.Current.FindAvatarInfoByID(UserProfileManager.Instance?.UserProfile.CurrentAvatar)?.CloseupImage;

    private static string FirstText(string term, string other) =>
        Localisation.GetText(term) is { Length: > 0 } text ? text : Localisation.GetText(other);
}

/// <summary>A message as a graph has it.</summary>
public sealed record NodeMessage
{
    /// <summary>The term above "text", and "characterName" for another name than the character's.</summary>
    public required string MessageiLocID { get; init; }

    /// <inheritdoc cref="MessageFlow.Delay"/>
    public float Delay { get; init; }

    /// <summary>The learner sends it.</summary>
    public bool IsUserMessage { get; init; }

    public string CharacterNameForImage { get; init; } = "";

    public bool ShowTypingMessage { get; init; } = true;
}
