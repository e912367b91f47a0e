namespace Mirevo.Voice.Synthesis;

/// <summary>Whose voices speak; the numbers are those of stored voice banks.</summary>
public enum TTSProvider
{
    Azure = 0,
    OpenAI = 2,
    Hume = 3,
}
