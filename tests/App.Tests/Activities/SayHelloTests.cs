/*
 * Checks that adding a TypingForNow component turns the setting for typed input on, and that
 * TypingForNow.End for the same world turns it off again.
 */
using Mirevo.Activities.VoiceTutorial;

namespace Mirevo.App.Tests.Activities;

public sealed class SayHelloTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void WhoTypesForNowMaySpeakInTheNextPart()
    {
        new SceneObject("Typing").Add<TypingForNow>();
        Assert.True(Keys.VoiceAlternativeInput.Value);
        TypingForNow.End(_app.World);
        Assert.False(Keys.VoiceAlternativeInput.Value);
    }
}
