using System.Collections;
using Mirevo.Controls;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine.Input;
using Mirevo.Engine.Timing;
using Mirevo.UI;
using Mirevo.Voice.Phrases;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;
using Mirevo.Voice.Sounds;

namespace Mirevo.Dialogs.Conversations;

/// <summary>
/// A question with its answers along the lower edge or on one side, so that whoever asks stays in view. They can be pressed,
/// said, or chosen with the number that stands on them.
/// </summary>
public sealed class OptionsDialog : DialogUI
{
    private const int MostInRow = 4;

    /// <summary>Reference pixels. So the question stands where captions do.</summary>
    private const float LowestCard = 92;
    private const float WidthOnSide = 304;
    private const float SpaceBelowQuestion = CaptionsTarget.DistanceFromBottom - Metrics.MarginY - LowestCard;

    /// <summary>Seconds for which learners read that nobody understood them.</summary>
    private const float StatusSeconds = 5;

    // In the order in which they stand.
    private readonly List<(int Index, Button Card)> _cards = [];
    private VoicePhraseDetector _detector = null!;
    private Routine? _status;
    private (string Name, string Question) _asked;
    private bool? _isHeard;
    private CaptionBox _question = null!;
    private Grid _options = null!;

    public ConversationPart.MenuSides Side { private get; set; }

    /// <param name="name">Who asks, or what it is about.</param>
    /// <param name="options">In the order in which they shall stand.</param>
    public void Ask(string name, string question, IReadOnlyList<ConversationOption> options)
    {
        Scenegraph.DestroyImmediateChildren(_options.Object);
        _cards.Clear();
        foreach (var option in options)
            _cards.Add((option.Index, AddCard(option, _cards.Count + 1)));
        PlaceOptions(options.Count);
        if (_options.Box.Size.Y < LowestCard)
            _cards.ForEach(static card => card.Card.Sized(height: LowestCard));
        _asked = (name, question);
        ShowQuestion();

        var offered = options.Where(static option => !option.Rests).ToList();
        _detector.Phrases = offered.ConvertAll(static option => option.Text);
        _detector.OnTrigger.Clear();
        _detector.OnTrigger.Add(phrase => PressByVoice(offered[phrase].Index));
        _detector.OnNoMatch.Clear();
        _detector.OnNoMatch.Add(() => Tell("NOT_RECOGNISED"));
    }

    /// <summary>Only the answer that was chosen stays lit.</summary>
    public void SettleOn(int index)
    {
        foreach (var (other, card) in _cards)
        {
            card.IsChosen = other == index;
            card.IsInteractable &= other == index;
        }
    }

    public Box GetCard(int index) => _cards.Find(card => card.Index == index).Card.Box;

    protected override void Build()
    {
        base.Build();
        _detector = Object.Add<VoicePhraseDetector>();
        _options = this.AddChild<Grid>();
        _options.Spacing = Metrics.Gutter;
        _options.Object.Add<GivesWay>();
        _question = this.AddChild<CaptionBox>();
    }

    protected override void Update()
    {
        var keyboard = World.Services.Find<InputState>()?.Keyboard;
        for (int i = 0; i < _cards.Count; i++)
        {
            if (keyboard?.WasPressed(Key.Digit1 + (uint)i) == true)
                _cards[i].Card.Object.Get<MVButton>().Clicked(forceAlways: false);
        }
        NoticeIfHeard();
    }

    /// <summary>Who has spoken so far would go on in vain.</summary>
    private void NoticeIfHeard()
    {
        bool wasHeard = _isHeard ?? SpeechRecognitionManager.Instance is { HasHeardWords: true };
        _isHeard = MVMicrophone.HearsLearner;
        if (wasHeard == _isHeard)
            return;
        if (!wasHeard)
            ShowQuestion(); // Nobody has to choose any longer.
        else if (!Keys.VoiceAlternativeInput.Value)
            Tell("NOT_HEARD");
    }

    private void PlaceOptions(int count)
    {
        if (Side == ConversationPart.MenuSides.Default)
        {
            _options.Columns = count <= MostInRow ? count : (count + 1) / 2;
            _options.Sized().FillAlong(Anchor.Bottom, new Edges(Metrics.MarginX, 0));
            _options.Box.Position = new Vector2(0, Metrics.MarginY);
        }
        else
        {
            _options.Columns = 1;
            _options.Sized(WidthOnSide).Pin(Side == ConversationPart.MenuSides.Left ? Anchor.Left : Anchor.Right, Metrics.MarginX);
            _options.Box.Inset = default;
        }
    }

    private void Say(string name, string text)
    {
        float below = Side == ConversationPart.MenuSides.Default ? _options.Box.Size.Y + SpaceBelowQuestion : 0;
        _question.Object.ActiveSelf = text.Length > 0;
        _question.Show(name, text);
        _question.Pin(Anchor.Bottom, y: Metrics.MarginY + below);
    }

    private Button AddCard(ConversationOption option, int number)
    {
        var card = _options.AddButton(ControlStyle.Answer, () => Choose(option.Index));
        card.ChosenStyle = ControlStyle.CardChosen;
        card.IsInteractable = !option.Rests;
        var row = card.Object.Add<Row>();
        (row.Padding, row.Spacing) = (new Edges(Space.Normal, Space.Small), Space.Small + 2);
        card.AddKeyHint($"{number}");
        card.AddText(option.Label).Grow();
        if (option.Mark.Length > 0)
            card.AddText(option.Mark, TypeStyle.Tag, option.IsBest ? Palette.Positive : Palette.Negative);
        return card;
    }

    private void Choose(int index)
    {
        // The second click of a double click would answer the next question.
        if (!SelectionMade)
            ButtonClicked(index);
    }

    private void PressByVoice(int index)
    {
        MVLogger.Log($"Button pressed via voice was Option{index + 1}", LogClassification.Voice);
        _cards.Find(card => card.Index == index).Card.Object.Get<MVButton>().Clicked(forceAlways: true);
    }

    /// <summary>In place of the question, for a while.</summary>
    private void Tell(string term)
    {
        _status?.Stop();
        _status = StartRoutine(TellCR(Localisation.GetText(term)));
    }

    private IEnumerator TellCR(string status)
    {
        AudioController.Instance?.PlayUI(UISounds.Negative);
        Say("", status);
        yield return Wait.RealSeconds(StatusSeconds);
        ShowQuestion();
    }

    private void ShowQuestion()
    {
        _status?.Stop();
        Say(_asked.Name, _asked.Question);
    }
}
