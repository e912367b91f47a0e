using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.People;
using Mirevo.Voice.Synthesis;

namespace Mirevo.LanguageModel;

/// <summary>What face and body do in each mood of a reply: content/moods.json.</summary>
public sealed record LLMAnimationMapping
{
    public static LLMAnimationMapping Current =>
        World.Current.Services.Find<LLMAnimationMapping>() ?? World.Current.Services.Add(ContentFile.Read<LLMAnimationMapping>("moods.json"));

    public Dictionary<LLMEmotion, Emotions> Faces { get; init; } = [];

    public List<StanceEntry> Sitting { get; init; } = [];

    public List<StanceEntry> Standing { get; init; } = [];

    public Emotions GetFacialByLLMEmotion(LLMEmotion emotion)
    {
        if (Faces.TryGetValue(emotion, out var face))
            return face;
        Log.Warning("Roleplay", $"Key not available in the mapping: {emotion}");
        return Emotions.Neutral;
    }

    public Stances GetStanceByLLMEmotion(LLMEmotion emotion, bool isStanding, Gender gender)
    {
        var entries = (isStanding ? Standing : Sitting).FindAll(entry => entry.Emotion == emotion);
        if ((entries.Find(entry => entry.Gender == gender) ?? entries.Find(static entry => entry.Gender == Gender.Other)) is { } found)
            return found.Stance;
        Log.Warning("Roleplay", $"Key not available in the stance mapping: {emotion}, isStanding: {isStanding}, gender: {gender}");
        return isStanding ? Stances.Stand_Neutral : Stances.Neutral;
    }

    public sealed record StanceEntry
    {
        public LLMEmotion Emotion { get; init; }

        /// <summary>Other for everybody who has no entry of their own.</summary>
        public Gender Gender { get; init; } = Gender.Other;

        public Stances Stance { get; init; }
    }
}
