using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.Voice.Sounds;
using Mirevo.Voice.Synthesis;

namespace Mirevo.LanguageModel.Steps;

/// <summary>Puts a line that a language model wrote into a script, with a voice. It stays there until the unit is loaded anew.</summary>
public sealed class GenerateAudioNode : StepNode
{
    /// <summary>The key of the text.</summary>
    public string State { get; set; } = "";

    public Script? Script { get; set; }

    public string SectionID { get; set; } = "";

    public string PartID { get; set; } = "";

    public AzureTTSVoice? AzureSpeechSetup { get; set; }

    public override IEnumerable<string> Outputs => ["trueExit", "falseExit"];

    public override void OnEnter()
    {
        base.OnEnter();
        Visit.Run(async visit => visit.OnExit(await ProduceAudio() ? "trueExit" : "falseExit"));
    }

    private static string GetState(string key) => ScenarioManager.Instance?.CurrentSession?.GetState(key) ?? "";

    private async Task<bool> ProduceAudio()
    {
        if (Script?.GetSectionUsingID(SectionID)?.GetByID(PartID) is not { } part || AzureSpeechSetup is null)
        {
            MVLogger.Log($"[GenerateAudioNode] Failed to produce audio: there is no line \"{PartID}\", or no voice for it", LogClassification.Error);
            return false;
        }
        string line = GetState(State);
        var mood = AzureEmotionData.Map(
        [
            new("emotion", GetState(StateVars.ROLEPLAY_VOICE_EMOTION_STATE)), new("intensity", GetState(StateVars.ROLEPLAY_VOICE_EMOTION_INTENSITY_STATE)),
        ]);
        if (await AzureTextToSpeech.SynthesizeWav(line, AzureSpeechSetup with { EmotionalParameter = mood }) is not { } wav)
            return false;
        if (part.ScriptAudio.Count > 0)
            part.ScriptAudio.RemoveAt(0);
        part.ScriptAudio.Insert(0, new ScriptAudio { LanguageCode = AppSettings.CurrentLanguageCode, Sound = AudioUtility.ToAudioClip(wav, 0, "AzureTTS") });
        part.Captions.Clear();
        part.Captions.Add(new Caption(TextUtils.AsLiteral(line), 0));
        return true;
    }
}
