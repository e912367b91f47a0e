using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Goes on by the learner's language: ports such as "fr" and "enUS". English serves where one leads nowhere.</summary>
public sealed class LanguageCodeBranchNode : StepNode
{
    private const string English = "en";

    public override IEnumerable<string> Outputs => [English];

    public override IEnumerable<string> OptionalOutputs =>
        [.. Locales.GetSupportedLanguageCodes().Select(PortOf).Except([English]), "exit", "skip"];

    public override void OnEnter()
    {
        base.OnEnter();
        OnExit("exit");
    }

    /// <summary>Always leaves through a language's port.</summary>
    public override void OnExit(string preferredExitPort)
    {
        string port = PortOf(AppSettings.CurrentLanguageCode);
        MVLogger.Log($"Language Code Branch Node exited via: {AppSettings.CurrentLanguageCode} port.");
        base.OnExit(Visit.Leads(port) ? port : English);
    }

    private static string PortOf(string languageCode) => languageCode.Replace("-", "", StringComparison.Ordinal);
}
