/*
 * Checks that going on without a microphone switches to typing, and that this lasts until a later
 * check finds one. The same path is walked for both entry points, LookAgain and RunAsync.
 */
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.Engine.Audio;
using Mirevo.UI.Recording;

namespace Mirevo.App.Tests.UI;

public sealed class VoiceCheckTests
{
    /// <param name="beginsUnit">Otherwise a step wants to hear them.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoGoesOnWithoutAMicrophoneTypesFromTheBeginningAndUntilThereIsOne(bool beginsUnit)
    {
        using var speech = new SpeechApp(AudioClip.Silent("desk", length: 16000, channels: 1, rate: 16000));
        speech.Unplug();
        VoiceCheck.GoOnWithoutMicrophone();
        Assert.True(Keys.VoiceAlternativeInput.Value);
        // A check that still finds no microphone must leave typing switched on; only the one after
        // PlugIn clears it.
        Check();
        Assert.True(Keys.VoiceAlternativeInput.Value);

        speech.PlugIn();
        Check();
        Assert.False(Keys.VoiceAlternativeInput.Value);

        void Check()
        {
            var check = beginsUnit ? VoiceCheck.LookAgain() : VoiceCheck.RunAsync(CancellationToken.None);
            speech.App.RunUntil(() => check.IsCompleted);
        }
    }
}
