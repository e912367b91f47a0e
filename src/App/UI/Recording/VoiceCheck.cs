using System.Collections;
using Mirevo.Engine;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.UI.Recording;

/// <summary>
/// Goes before each step that wants the learner's voice. Where nothing can hear them, they are told once and type instead:
/// for as long as that lasts, "voiceAlternativeInput" is on without being saved.
/// </summary>
public sealed class VoiceCheck
{
    private const string NoMicrophone = "voiceErrorMicrophone";

    private bool _types;
    private bool _choseNoMicrophone;

    private static VoiceCheck Current => World.Current.Services.Find<VoiceCheck>() ?? World.Current.Services.Add(new VoiceCheck());

    /// <summary>The learner types because nothing can hear them.</summary>
    public static bool IsUnheard => Current._types;

    /// <param name="language">In which the learner will speak, if not in that of the application.</param>
    public static Task RunAsync(CancellationToken token, string? language = null) => Current.Run(language, token);

    /// <summary>Units know from their beginning whether somebody types: there may be a microphone by now.</summary>
    public static Task LookAgain() => Current._types ? Current.Run(language: null, CancellationToken.None) : Task.CompletedTask;

    /// <summary>The learner has decided to go on without a microphone, and need not hear again that there is none.</summary>
    public static void GoOnWithoutMicrophone()
    {
        Current._choseNoMicrophone = true;
        if (Keys.VoiceAlternativeInput.Value)
            return;
        Current._types = true;
        Keys.VoiceAlternativeInput.Set(true);
    }

    private async Task Run(string? language, CancellationToken token)
    {
        bool knows = _types;
        if (_types)
            Keys.VoiceAlternativeInput.Unset(Layer.Volatile);
        _types = false;
        if (Keys.VoiceAlternativeInput.Value || await FindProblem(language) is not { } problem)
            return;
        token.ThrowIfCancellationRequested();
        _types = true;
        Keys.VoiceAlternativeInput.Set(true);
        knows |= _choseNoMicrophone && problem == NoMicrophone;
        if (!knows && SystemUIManager.Instance is { } popups)
            await popups.StartRoutine(ExplainCR(problem));
    }

    /// <returns>The term that says why nothing can hear the learner.</returns>
    private static async Task<string?> FindProblem(string? language)
    {
        if (!AppSettings.VoiceRecognitionAllowed)
            return "voiceNotAllowed";
        // The system may have given leave since it refused.
        if (MVMicrophone.Instance is not { } microphone || !(microphone.CanBeOpened || microphone.HasMicrophonePermission()))
            return NoMicrophone;
        if (!AppSettings.Features.Internet)
            return "voiceErrorInternet";
        if (SpeechRecognitionManager.Instance is not { } speech)
            return "voiceErrorUnknown";
        await speech.InitAsync(language);
        return speech.IsLanguageUnknown ? "voiceErrorLanguage" : speech.HasServiceFailed ? "voiceErrorUnknown" : null;
    }

    private static IEnumerator ExplainCR(string problem) => SystemUIManager.ShowCR(SystemUIManager.UIType.FitText, new PopupOptions(
        Localisation.GetText("voiceCheck/title"),
        Localisation.GetText("voiceCheck/text").Replace("{reason}", Localisation.GetText(problem)),
        Localisation.GetText("CONTINUE")));
}
