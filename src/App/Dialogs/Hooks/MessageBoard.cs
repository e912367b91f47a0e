namespace Mirevo.Dialogs.Hooks;

/// <summary>A text in the room that changes when a certain line begins.</summary>
public sealed class MessageBoard : SpeechPartHook
{
    /// <summary>That of the line.</summary>
    public required string ID { get; init; }

    public string NewMessage { get; init; } = "";

    /// <summary>Without one, the text of its own object.</summary>
    public Text? Text { get; init; }

    protected override void OnSpeechChange(string id)
    {
        if (id == ID)
            (Text ?? Object.GetOrAdd<Text>()).Value = NewMessage;
    }
}
