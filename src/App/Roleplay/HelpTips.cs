using Mirevo.LanguageModel;
using Mirevo.Sessions.Customisations;
using Newtonsoft.Json;

namespace Mirevo.Roleplay;

/// <summary>Help for a learner who does not know what to say.</summary>
/// <param name="ExchangeId">After which reply they wanted it: later ones need other help.</param>
public sealed record HelpTips(int ExchangeId, IReadOnlyList<HelpTip> Tips)
{
    private const string TitleSuffix = "_title";

    /// <summary>In the order of the reply. What cannot be read is left out.</summary>
    public static HelpTips Read(int exchangeId, IEnumerable<LLMConversationMessage> messages)
    {
        var (tips, titles) = (new OrderedDictionary<string, string>(), new Dictionary<string, string>());
        foreach (var (key, text) in messages.Where(static message => message.IsTip).SelectMany(ReadTexts))
        {
            if (key.EndsWith(TitleSuffix, StringComparison.Ordinal))
                titles[key[..^TitleSuffix.Length]] = text;
            else
                tips[key] = text;
        }
        return new HelpTips(exchangeId, [.. tips.Select(tip =>
            new HelpTip(titles.GetValueOrDefault(tip.Key) is { Length: > 0 } title ? title : FindTitle(tip.Key), tip.Value))]);
    }

    private static Dictionary<string, string> ReadTexts(LLMConversationMessage message)
    {
        try
        {
            return JsonConvert.DeserializeObject<Dictionary<string, string>>(message.Content ?? "") ?? [];
        }
        catch (JsonException error)
        {
            MVLogger.Log($"A tip cannot be read: {error.Message}", LogClassification.Error);
            return [];
        }
    }

    /// <summary>Ours, for a known kind of answer.</summary>
    private static string FindTitle(string tip) => Localisation.GetText(
        $"dialog/help/{tip}/{CustomisationsStorage.Current.GetCurrentCustomisationValue<string>("responseStructure")}/title");
}

public sealed record HelpTip(string Title, string Text);
