/*
 * Shows the state of a talk in a strip at the bottom, with a status text and three buttons. Build
 * makes the strip and has to run before SetState, which ChatController calls whenever the state
 * changes. The buttons change nothing here themselves: they invoke commands, end the talk through
 * ChatController or open a report, and the strip follows with the next state.
 */
using Mirevo.Core.Commands;
using Mirevo.LanguageModel;
using Mirevo.Sessions;

namespace Mirevo.Roleplay.Chats;

/// <summary>Whose turn it is, and buttons to speak, to end the talk and to report the last answer.</summary>
/// <param name="terms">The unit's term above those for each state.</param>
public sealed class ChatRecordingUI(string terms) : BoxComponent
{
    private const string Buttons = "dialog/llmConversationUI";
    private const float Width = 600;

    private ChatState _state;
    private Row _strip = null!;
    private Text _status = null!;
    private Button _record = null!;
    private Button _finish = null!;
    private Button _report = null!;

    public void SetState(ChatState state)
    {
        // Read before the state is overwritten, because the last step below needs the state that
        // came before.
        bool wasHeard = _state is ChatState.Record or ChatState.Recording;
        _state = state;
        _strip.Object.ActiveSelf = state != ChatState.Typing;
        // The strip is hidden now, so its buttons and text stay as they were until the next state.
        if (state == ChatState.Typing)
            return;
        _record.Object.ActiveSelf = !Keys.VoiceAlternativeInput.Value; // Who types finds the field open.
        _record.IsInteractable = state is ChatState.Record or ChatState.Recording;
        _finish.IsInteractable = state is not (ChatState.Default or ChatState.Finishing);
        _report.IsInteractable = state == ChatState.Record;
        _record.Label.Value = Localisation.GetText($"{Buttons}/record/{(state == ChatState.Recording ? "buttonStop" : "buttonStart")}");
        // The default state has no term of its own, so the former text stays.
        if (state != ChatState.Default)
            _status.Value = Mustache.Replace(Localisation.GetText($"{terms}/{TextUtils.CamelCase($"{state}")}"), ScenarioManager.Instance?.CurrentSession?.GetStates());
        // An end during Record or Recording also skips the recording that the talk is waiting for;
        // coming from Thinking, for example, no command is sent.
        if (state == ChatState.Finishing && wasHeard)
            CommandsCentre.InvokeCommand(Command.RecordingSkip);
    }

    protected override void Build()
    {
        _strip = this.AddRow(Space.Tiny).Sized(Width, Metrics.Strip).Pin(Anchor.Bottom, y: Metrics.MarginY);
        _strip.Padding = new Edges(Space.Wide, 0, Space.Small, 0);
        _strip.Object.Add<Background>().Surface = Surface.Strip;
        _status = _strip.AddText("", TypeStyle.Label).Grow();
        _report = _strip.AddIconButton("flag", $"{Buttons}/report", Report, ControlStyle.Bare);
        _record = _strip.AddButton("", Record, ControlStyle.Primary, "mic").Sized(height: Metrics.ButtonCompact);
        _finish = _strip.AddButton(Localisation.GetText($"{Buttons}/end"), ChatController.Finish, ControlStyle.Bare, "logout").Sized(height: Metrics.ButtonCompact);
    }

    private void Record() => CommandsCentre.InvokeCommand(_state == ChatState.Recording ? Command.RecordingStop : Command.RecordingStart);

    private static void Report()
    {
        var session = ScenarioManager.Instance?.CurrentSession;
        // A chat id of "42" gives "beta-roleplay:42"; without one the bare name goes along.
        string chat = session?.GetState("chatId") is { Length: > 0 } id ? $"beta-roleplay:{id}" : "beta-roleplay";
        LLMReportManager.Ask(session?.GetState("chat_reply") ?? "", submissionID: null, chat);
    }
}
