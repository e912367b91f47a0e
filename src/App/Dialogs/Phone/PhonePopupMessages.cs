/*
 * Plays a list of messages as a chain in which each one starts the next. StartConversation fills
 * the list and waits, while ShowNextMessage advances the index and runs ShowMessageCR. A received
 * message moves on by itself after its delay; one of the learner's stops the chain until the
 * button calls Send. Stepping past the last message sets ConversationComplete, which ends the
 * wait.
 */
using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Sounds;

namespace Mirevo.Dialogs.Phone;

/// <summary>A chat: messages come one by one, and the learner sends theirs.</summary>
public sealed class PhonePopupMessages : BoxComponent
{
    /// <summary>Seconds of game time.</summary>
    private const float BeforeTyping = 2;
    private const float Typing = 2;
    private const float AfterTyping = 1;
    private const float BeforeSending = 1;
    private const float ScrollTime = 1;

    private static readonly Surface _waiting = new(Palette.AccentSoft, Radius.Card) { Tight = TightCorner.BottomEnd };
    private static readonly Surface _sent = new(Palette.Accent, Radius.Card) { Tight = TightCorner.BottomEnd };

    /// <summary>
    /// Starts one before the first message, because ShowNextMessage increments before it reads.
    /// </summary>
    private int _currentMessage = -1;
    private ScrollView _scroll = null!;
    private Column _foot = null!;
    /// <summary>
    /// The newest bubble, which may be the typing placeholder. Send recolours it and ShowTypingCR
    /// removes it.
    /// </summary>
    private MessageBubble? _last;

    public List<MessageFlow> Messages { get; } = [];

    public bool ConversationComplete { get; private set; }

    /// <summary>Ends with the last message.</summary>
    /// <param name="send">What stands on the learner's button; empty for the usual word.</param>
    public IEnumerator StartConversation(IEnumerable<MessageFlow> messages, string send = "")
    {
        // Clears Messages before the new ones are added, so passing in this object's own Messages
        // list would leave nothing to show.
        ResetMessages();
        Messages.AddRange(messages);
        SetUpButton(send.Length > 0 ? send : Localisation.GetText("phone/send"), Send, "send");
        ShowNextMessage();
        yield return Wait.Until(() => ConversationComplete);
    }

    /// <summary>The button at the foot, which <see cref="ToggleContinueButton"/> shows.</summary>
    public void SetUpButton(string label, Action press, string? icon = null)
    {
        Scenegraph.DestroyImmediateChildren(_foot.Object);
        _foot.AddButton(label, press, ControlStyle.Primary, icon);
        ToggleContinueButton(false);
    }

    public void ToggleContinueButton(bool show) => _foot.Object.ActiveSelf = show;

    /// <summary>
    /// With two messages the index goes from -1 to 0, 1 and then 2, where the chat is complete. An
    /// empty list completes on the first call.
    /// </summary>
    public void ShowNextMessage()
    {
        ToggleContinueButton(false);
        if (++_currentMessage < Messages.Count)
            StartRoutine(ShowMessageCR(Messages[_currentMessage]));
        else
            ConversationComplete = true;
    }

    public void ResetMessages()
    {
        (ConversationComplete, _currentMessage) = (false, -1);
        Messages.Clear();
        Scenegraph.DestroyImmediateChildren(_scroll.Content.Object);
    }

    public void MoveToBottom()
    {
        // Ends a scroll still under way, so that two tweens don't both set the offset.
        World.Tweens.Kill(this);
        Tween.Float(_scroll.Offset, _scroll.Hidden, ScrollTime, offset => _scroll.Offset = offset).Ease(Ease.QuinticOut).For(this);
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Normal;
        this.Fill();
        _scroll = this.AddChild<ScrollView>().Grow();
        _scroll.Content.Spacing = Space.Small;
        _foot = this.AddColumn();
        ToggleContinueButton(false);
    }

    private void Send()
    {
        // Comes before the next message is started, since that one will put its own bubble in
        // _last.
        _last?.Highlight(_sent);
        ShowNextMessage();
        AudioController.Instance?.PlayUI(UISounds.Appear);
    }

    /// <summary>
    /// A received message with a Delay of 3 and typing takes 3 + 2 + 2 + 1 seconds to appear, and 3
    /// more before the next one starts.
    /// </summary>
    private IEnumerator ShowMessageCR(MessageFlow message)
    {
        if (message.Delay > 0)
            yield return Wait.Seconds(message.Delay);
        bool isReceived = message.Type == MessageType.Receive;
        if (isReceived && message.ShowTypingMessage)
            yield return ShowTypingCR(message);
        AddBubble(message);
        ScreenReaderManager.Instance?.ReadMore(message.Sender, message.Text);
        if (!isReceived)
        {
            yield return Wait.Seconds(BeforeSending);
            ToggleContinueButton(true);
            ScreenReaderManager.Instance?.ReadChoices(_foot.Object);
            yield return null; // Until the chat has made room for it.
            MoveToBottom();
            // Ends without calling ShowNextMessage: the learner's press does that through Send.
            yield break;
        }
        AudioController.Instance?.PlayUI(UISounds.TextMessage);
        yield return Wait.Seconds(message.Delay);
        ShowNextMessage();
    }

    private IEnumerator ShowTypingCR(MessageFlow message)
    {
        yield return Wait.Seconds(BeforeTyping);
        // The copy keeps sender, type and face, so only the text differs from the real message.
        AddBubble(message with { Text = Localisation.GetText("phone/typing") });
        yield return Wait.Seconds(Typing);
        // AddBubble has set _last two seconds earlier, so it is the placeholder that goes, before
        // the real bubble is added.
        _last!.Object.DestroyNow();
        MoveToBottom();
        yield return Wait.Seconds(AfterTyping);
    }

    private void AddBubble(MessageFlow message)
    {
        _last = _scroll.Content.AddChild<MessageBubble>();
        _last.Show(message, message.Type == MessageType.Send ? _waiting : Surface.Speech);
        MoveToBottom();
    }
}
