using Mirevo.UI.Typing;

namespace Mirevo.App.Tests.UI;

public sealed class TypedAnswerTests : IDisposable
{
    private readonly PopupApp _popups = new();

    public void Dispose() => _popups.Dispose();

    [Theory]
    [InlineData("Ça va ?", "fr es en-GB")]
    [InlineData("it’s", "en en-US fr es en-GB")]
    [InlineData("it's 5:30, isn't it?", "en en-US fr de es en-GB")]
    [InlineData("Schön – nein, schöner", "")]
    [InlineData("Wait — what", "en en-US fr es en-GB")]
    [InlineData("„so“", "de es en-GB")]
    [InlineData("„so“ \"so\"", "")]
    [InlineData("", "")]
    public void EachLanguageHasItsCharacters(string text, string languages)
    {
        string[] all = ["en", "en-US", "fr", "de", "es", "en-GB"];
        Assert.Equal(languages, string.Join(' ', all.Where(language =>
        {
            Keys.LanguageCode.Set(language);
            return FreeformTypeInFormHandler.IsValidInputText(text);
        })));
    }

    [Fact]
    public void AWarningGoesWhenTheLearnerTypesOnAndOnlyARealAnswerIsTaken()
    {
        var form = Open();
        Send("  ");
        Assert.Contains("There is nothing to send yet.", Texts());
        form.Field.Value = " a";
        Assert.Contains("Type what you would say.", Texts());
        Send("это");
        Assert.Contains("We cannot read all of this", Texts());
        Assert.False(form.Submitted);
        _popups.Click("Go on typing");
        _popups.App.Run(1);
        Send(" I changed my mind. ");
        Assert.True(form.Submitted);
        Assert.Equal("I changed my mind.", form.GetText());

        void Send(string text)
        {
            form.Field.Value = text;
            _popups.Click("Send");
            _popups.App.Run(0.5);
        }

        List<string> Texts() => _popups.App.World.Scenes.FindAll<Text>().ConvertAll(static text => text.Value);
    }

    [Fact]
    public void NobodyPausesByTypingAndPausingIsAllowedAgainWhenTheFormCloses()
    {
        AppSettings.HardPauseAllowed = true;
        var form = Open();
        Assert.False(AppSettings.HardPauseAllowed);
        form.Object.DestroyNow();
        Assert.True(AppSettings.HardPauseAllowed);
    }

    private FreeformTypeInFormHandler Open()
    {
        var form = _popups.Screen.AddChild<FreeformTypeInFormHandler>();
        form.Setup();
        _popups.App.Run(0.1);
        return form;
    }
}
