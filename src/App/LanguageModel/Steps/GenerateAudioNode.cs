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
        if (Script?.GetSectionUsingID(SectionID) is not { } section || section.GetByID(PartID) is not { } part || AzureSpeechSetup is null)
        {
            MVLogger.Log($"[GenerateAudioNode] Failed to produce audio: there is no line \"{PartID}\", or no voice for it", LogClassification.Error);
            return false;
        }
        string line = GetState(State);
        var mood = AzureEmotionData.Map(
        [
            new("emotion", GetState(StateVars.ROLEPLAY_VOICE_EMOTION_STATE)), new("intensity", GetState(StateVars.ROLEPLAY_VOICE_EMOTION_INTENSITY_STATE)),
        ]);
        byte[]? wav = await AzureTextToSpeech.SynthesizeWav(line, AzureSpeechSetup with { EmotionalParameter = mood });
        string text = TextUtils.AsLiteral(line);
        section.Parts[section.Parts.IndexOf(part)] = part with
        {
            Texts = [], // Or what the author wrote there would take the place of this in every language.
            Transcript = text,
            Captions = [new Caption(text, 0)],
            ScriptAudio = [.. Record(wav), .. part.ScriptAudio.Skip(1)],
        };
        return wav is not null;
    }

    /// <returns>Nothing where no service speaks: then the line is there to read.</returns>
    private static IEnumerable<ScriptAudio> Record(byte[]? wav) => wav is null
        ? []
        : [new ScriptAudio { LanguageCode = AppSettings.CurrentLanguageCode, Sound = AudioUtility.ToAudioClip(wav, 0, "AzureTTS") }];
}
