using Mirevo.LanguageModel;
using Mirevo.LanguageModel.Coaching;

namespace Mirevo.Roleplay;

/// <summary>Whom a free talk is with, and what about.</summary>
/// <param name="Category">What a coach is for.</param>
/// <param name="SectionIndex">The answer of the report that an audience asks about.</param>
public readonly record struct TalkKind(LLMConversationMode Mode, AICoachCategory Category = AICoachCategory.None, int SectionIndex = 0);
