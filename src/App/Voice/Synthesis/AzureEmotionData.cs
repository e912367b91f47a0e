using System.Globalization;
using Mirevo.Engine;

namespace Mirevo.Voice.Synthesis;

/// <summary>How a voice of the speech service says something.</summary>
/// <param name="Style">The name of an <see cref="LLMEmotion"/>.</param>
/// <param name="StyleDegree">A number as text: 1.0 is the usual strength.</param>
/// <param name="Volume">0 to 100.</param>
/// <param name="Rate">A number as text: 1.0 is the usual pace.</param>
public sealed record AzureVoiceEmotionData(string Style, string StyleDegree, int Volume, string Rate);

/// <summary>Keeps emotions within what sounds natural, each in bounds of its own.</summary>
public static class AzureEmotionData
{
    private const string Area = "Voice";
    private const float SlowestRate = 0.5f;
    private const float FastestRate = 2;

    private static readonly Dictionary<LLMEmotion, Bounds> _bounds = new()
    {
        [LLMEmotion.angry] = new Bounds(0.9f, 0.3f, 0.6f),
        [LLMEmotion.cheerful] = new Bounds(1.2f, 0.4f, 1.2f),
        [LLMEmotion.excited] = new Bounds(1.3f, 0.6f, 1.5f),
        [LLMEmotion.friendly] = new Bounds(1.1f, 0.4f, 1),
        [LLMEmotion.hopeful] = new Bounds(1, 0.3f, 0.8f),
        [LLMEmotion.sad] = new Bounds(1.1f, 0.5f, 1.5f),
        [LLMEmotion.shouting] = new Bounds(1.4f, 1, 2),
        [LLMEmotion.terrified] = new Bounds(0.95f, 0.3f, 0.5f),
        [LLMEmotion.unfriendly] = new Bounds(0.8f, 0.3f, 0.7f),
        [LLMEmotion.chat] = new Bounds(1, 0.5f, 1),
    };

    /// <summary>Reads "emotion", "intensity", "volume" and "rate"; what is missing or wrong is the usual.</summary>
    public static AzureVoiceEmotionData Map(IEnumerable<SerializableKeyValuePair> emotionData)
    {
        var values = emotionData.GroupBy(static pair => pair.Key).ToDictionary(static group => group.Key, static group => group.Last().Value);
        var emotion = ValidateStyle(values.GetValueOrDefault("emotion") is { Length: > 0 } style ? style : nameof(LLMEmotion.chat));
        var bounds = _bounds[emotion];
        return new AzureVoiceEmotionData(
            emotion.ToString(),
            ValidateNumber("style degree", values.GetValueOrDefault("intensity"), 1, bounds.LeastDegree, bounds.MostDegree),
            ValidateVolume(values.GetValueOrDefault("volume")),
            // Without a rate it is 1, but one that cannot be read gives way to that of the emotion.
            ValidateNumber("rate", values.GetValueOrDefault("rate") is { Length: > 0 } rate ? rate : "1", bounds.Rate, SlowestRate, FastestRate));
    }

    private static LLMEmotion ValidateStyle(string style)
    {
        if (!int.TryParse(style, out _) && Enum.TryParse(style, ignoreCase: true, out LLMEmotion emotion))
            return emotion;
        Log.Warning(Area, $"Invalid emotion style '{style}'. Using default 'chat' emotion.");
        return LLMEmotion.chat;
    }

    private static int ValidateVolume(string? text)
    {
        int volume = int.TryParse(text, CultureInfo.InvariantCulture, out int number) && number != 0 ? number : 100;
        return Math.Clamp(volume, 0, 100);
    }

    /// <returns>With one decimal place.</returns>
    private static string ValidateNumber(string what, string? text, float usual, float least, float most)
    {
        if (string.IsNullOrWhiteSpace(text))
            return Write(usual);
        if (!float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) || float.IsNaN(number))
        {
            Log.Warning(Area, $"Invalid {what} '{text}'. Using {Write(usual)}.");
            return Write(usual);
        }
        float kept = Math.Clamp(number, least, most);
        if (MathF.Abs(kept - number) > 0.001f && number != usual) // Who has no wish may send the usual.
            Log.Warning(Area, FormattableString.Invariant($"The {what} '{text}' is out of range [{least}, {most}]. Clamped to {kept}."));
        return Write(kept);
    }

    private static string Write(float number) => number.ToString("F1", CultureInfo.InvariantCulture);

    /// <param name="Rate">The usual pace.</param>
    private sealed record Bounds(float Rate, float LeastDegree, float MostDegree);
}
