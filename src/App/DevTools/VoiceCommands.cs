/*
 * Registers console commands that show, log or change what concerns the learner's voice and hands.
 * The handlers look up their managers when they run, not at registration, so these need not exist
 * yet when Register is called.
 */
using Mirevo.Analysis.Local;
using Mirevo.DevTools.Overlays;
using Mirevo.Engine;
using Mirevo.SceneStaging.Rig;
using Mirevo.Voice.Recognition;

namespace Mirevo.DevTools;

/// <summary>What developers ask about the learner's voice and hands, from the console.</summary>
internal static class VoiceCommands
{
    public static void Register(DeveloperConsole console)
    {
        console.Register("VoiceDebugUI", "Shows who listens to the learner and how loud they are, or hides it", ToggleVoice);
        // Without a manager the null becomes an empty string, so an empty entry is logged.
        console.Register("GetDiagnostics", "What happened on the connection of the speech recognition", static () =>
            MVLogger.Log($"{SpeechRecognitionManager.Instance?.GetDiagnostics()}"));
        console.Register("GetDebugOutput", "Time, pitch and volume of each word of the last answer", static () => MVLogger.Log(
            PerformanceAnalysisManager.Instance?.VoiceMetadata is { } voice ? PerformanceAnalysisHelper.GetDebugOutput(voice) : "No answer was measured."));
        console.Register("GetMappedIntonation", "The same, and the transcript", static () => MVLogger.Log(
            PerformanceAnalysisManager.Instance?.VoiceMetadata is { } voice ? PerformanceAnalysisHelper.GetMappedIntonation(voice) : "No answer was measured."));
        // "TRUE" counts as true as well; another word, such as "yes" or "1", counts as false.
        console.Register("HandsPhysics", "Lets the learner's hands push things (true), or only touch them (false)", 1, static words =>
            PlayerRigManager.Instance?.HandsPhysics(words[0].Equals("true", StringComparison.OrdinalIgnoreCase)));
    }

    private static void ToggleVoice()
    {
        // The scene itself holds the state: an instance found there is destroyed, otherwise a new
        // one is added.
        if (World.Current.Scenes.Find<VoiceDebugUI>() is { } shown)
            shown.Object.Destroy();
        else
            new SceneObject("Voice").Add<VoiceDebugUI>();
    }
}
