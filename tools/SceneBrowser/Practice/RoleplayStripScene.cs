/*
 * Takes the strip of a roleplay through its states without a language model: the learner's turn,
 * the learner speaking, and David thinking. Each state is a call to Show, which sets buttons,
 * status and words together, so nothing remains from the state before. The strip is made only
 * after a session with David as speaker is in place.
 */
using Mirevo.LanguageModel;
using Mirevo.Roleplay;
using Mirevo.Sessions;

namespace Mirevo.SceneBrowser.Practice;

public sealed class RoleplayStripScene : PracticeScene
{
    /// <summary>
    /// Start of the keys for the status line, to which the states add their own last part.
    /// </summary>
    private const string Terms = "dialog/llmConversationUI/record";

    private LLMConversationUI _strip = null!;

    public override string Name => "roleplay-strip";

    public override string About => "The strip below a free talk: whose turn it is, and what the learner said.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Your turn", YourTurn),
        new("Speak", Speak),
        new("David thinks", Wait),
        new("Type instead", () => _strip.OffersTyping = !_strip.OffersTyping),
    ];

    private protected override void AddControls(SceneObject managers)
    {
        managers.Add<ScenarioManager>().CurrentSession = new Session();
        // Relies on the ScenarioManager added just above, which has to be the current instance.
        ScenarioManager.Instance!.CurrentSession!.SetState(LLMConversationSequence.CURRENT_SPEAKER, "David");
        _strip = Stage.AddChild<LLMConversationUI>();
        _strip.ConfigureUI("", LLMConversationMode.Normal);
        YourTurn();
    }

    private void YourTurn() => Show($"{Terms}/instruction", ConversationActionType.Record, isActive: false, words: "");

    private void Speak()
    {
        Show($"{Terms}/recording", ConversationActionType.Record, isActive: true, "I can have the first part ready on Thursday, so that you can start");
        // Must follow Show, which switches the recording look off.
        _strip.ShowAction(isRecording: true);
    }

    private void Wait() => Show($"{Terms}/finished", ConversationActionType.Apicall, isActive: true, words: "");

    /// <summary>
    /// The action button works only for Record, so it is off while David thinks. Report is offered
    /// only when nothing is active, which here means the learner's turn before speaking; exit is
    /// always open.
    /// </summary>
    private void Show(string status, ConversationActionType type, bool isActive, string words)
    {
        _strip.ToggleActionBasedObjects(isActive, type);
        _strip.UpdateButtonStates(action: type == ConversationActionType.Record, exit: true, report: !isActive);
        _strip.ShowAction(isRecording: false);
        _strip.SetStatusText(status);
        _strip.ShowOwnWords(words);
    }
}
