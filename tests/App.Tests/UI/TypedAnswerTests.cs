/*
 * Checks typed answers in two ways: which characters the static check of the form takes, and how
 * the open form leads from a warning to a sent answer. The form test uses Open to place a form on
 * the popup screen, then sets the field and presses the buttons as a learner would. It reads the
 * result from the texts on the screen, the selection and the state of the form.
 */
using Mirevo.UI.Typing;

namespace Mirevo.App.Tests.UI;

public sealed class TypedAnswerTests : IDisposable
{
    private readonly PopupApp _popups = new();

    public void Dispose() => _popups.Dispose();

    /// <summary>
    /// Covers accented Latin letters, the quotation marks of several languages, currency and degree
    /// signs, and an accent that stands as a character of its own after the e.
    /// </summary>
    [Theory]
    [InlineData("it's 5:30, isn't it?")]
    [InlineData("Wait — what? It’s “so” (or \"so\"); I think.")]
    [InlineData("José sent his résumé: 20% more, for £30.")]
    [InlineData("Im Café sagte Zoë: „Wie geht’s?“ – und René: \"Gut, Herr Yıldız.\"")]
    [InlineData("Ça va ? « Oui », dit l'hôte, \"c’est l’œuvre de Łukasz\".")]
    [InlineData("¿Qué tal, señor?")]
    [InlineData("Dzień dobry, chciałbym zapytać o urlop.")]
    [InlineData("Cafe\u0301")]
    [InlineData("He/she works 24/7 in R&D + sales, at 5 °C.")]
    public void WhatPeopleWriteInAnyOfOurLanguagesIsTaken(string text) => Assert.True(FreeformTypeInFormHandler.IsValidInputText(text));

    /// <summary>
    /// Empty text is refused too, next to Cyrillic, an emoji and angle brackets.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("это")]
    [InlineData("well 🙂")]
    [InlineData("<b>so</b>")]
    public void OtherScriptsAndSignsAreRefused(string text) => Assert.False(FreeformTypeInFormHandler.IsValidInputText(text));

    [Fact]
    public void AWarningGoesWhenTheLearnerTypesOnAndOnlyARealAnswerIsTaken()
    {
        var form = Open();
        // Spaces alone count as nothing, but the learner keeps the selection and can type on at
        // once.
        Send("  ");
        Assert.Contains("There is nothing to send yet.", Texts());
        Assert.True(IsTyping());
        // Changing the text is enough to replace the warning with the usual prompt.
        form.Field.Value = " a";
        Assert.Contains("Type what you would say.", Texts());
        // Unreadable text, unlike an empty one, takes the selection away until "Go on typing" is
        // pressed.
        Send("это");
        Assert.Contains("We cannot read all of this", Texts());
        Assert.False(form.Submitted);
        Assert.False(IsTyping());
        _popups.Click("Go on typing");
        _popups.App.Run(1);
        Assert.True(IsTyping());
        // The outer spaces are there to show that GetText returns the answer trimmed.
        Send(" I changed my mind. ");
        Assert.True(form.Submitted);
        Assert.Equal("I changed my mind.", form.GetText());

        void Send(string text)
        {
            form.Field.Value = text;
            _popups.Click("Send");
            _popups.App.Run(0.5);
        }

        bool IsTyping() => UserInterface.Of(_popups.App.World).Selection.Selected == form.Field.Object;

        List<string> Texts() => _popups.App.World.Scenes.FindAll<Text>().ConvertAll(static text => text.Value);
    }

    /// <summary>
    /// Setup has to come before the frames run, so that the form is ready for the first press.
    /// </summary>
    private FreeformTypeInFormHandler Open()
    {
        var form = _popups.Screen.AddChild<FreeformTypeInFormHandler>();
        form.Setup();
        _popups.App.Run(0.1);
        return form;
    }
}
