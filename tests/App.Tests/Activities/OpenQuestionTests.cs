/*
 * Shows the panel for a free-text question on its own and checks its counter, what it agrees to
 * send and how dictated words enter the field. The constructor takes the prefab that belongs to
 * the data, fills the panel before showing it and lets it settle for half a second. What is sent
 * arrives in _answer, which stays null as long as nothing was accepted.
 */
using Mirevo.Activities.Evaluations;
using Mirevo.Activities.Evaluations.Panels;
using Mirevo.App.Tests.UI;
using Mirevo.UI.Typing;

namespace Mirevo.App.Tests.Activities;

/// <summary>An open question, without the quiz around it.</summary>
public sealed class OpenQuestionTests : IDisposable
{
    private readonly PopupApp _app = new();
    private readonly QuestionnaireFreeformDialogUI _panel;
    private string? _answer;

    public OpenQuestionTests()
    {
        var data = new QuestionnaireFreeformData
        {
            ID = "open",
            Title = "What happened?",
            Description = "Tell us.",
            OnContinue = text => _answer = text,
        };
        _panel = EvaluationDialog.ActivityOf<QuestionnaireFreeformDialogUI>(data).Prefab
            .Instantiate<QuestionnaireFreeformDialogUI>(_app.Screen.Object);
        _panel.SetData(data);
        _panel.Show();
        _app.App.Run(0.5);
    }

    private TextField Field => _panel.Object.FindInChildren<TextField>()!;

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// The limit itself is already too long: 999 characters leave 1 and can be sent, while 1000
    /// leave 0 and are refused. Beyond that the counter goes below zero and asks for a shorter
    /// answer.
    /// </summary>
    [Theory]
    [InlineData(999, "Characters left: 1.", true)]
    [InlineData(1000, "Characters left: 0.", false)]
    [InlineData(1001, "Characters left: -1. Please shorten your answer.", false)]
    public void TheCounterTellsWhatCanBeSent(int length, string message, bool canBeSent)
    {
        Field.Value = new string('a', length) + "\u200B"; // Nobody sees that mark, so it does not count.
        Assert.NotNull(_app.App.Find(message));
        _app.Click("Send");
        _app.App.Run(1);
        Assert.Equal(canBeSent ? length : null, _answer?.Length);
    }

    [Fact]
    public void AnAnswerOfSpacesIsRefusedAndTheLearnerReadsWhy()
    {
        Field.Value = "   ";
        _app.Click("Send");
        _app.App.Run(1);
        Assert.NotNull(_app.App.Find("Write a few words first."));
        Assert.Null(_answer);
    }

    [Fact]
    public void WhatIsHeardOfAPhraseIsReplacedByThePhrase()
    {
        Field.Value = "So: ";
        var dictation = _panel.Object.Get<Dictation>();
        // Each update replaces the provisional words before it and keeps "So: ". Finalising fixes
        // the phrase, writes "&" as "and" and adds a space, so the next phrase is put behind it
        // instead of over it.
        dictation.UpdateDictationText("tea");
        dictation.UpdateDictationText("tea and");
        Assert.Equal("So: tea and", Field.Value);
        dictation.FinaliseDictationText("Tea & cake.");
        dictation.UpdateDictationText("then");
        dictation.FinaliseDictationText("Then home.");
        Assert.Equal("So: Tea and cake. Then home. ", Field.Value);
    }
}
