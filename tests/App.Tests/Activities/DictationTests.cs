/*
 * Dictates into a text field and destroys the field while words are arriving, to check that
 * recognition then completes by itself.
 */
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.UI.Typing;
using Mirevo.Voice.Recognition;

namespace Mirevo.App.Tests.Activities;

/// <summary>Somebody speaks, and a text field fills.</summary>
public sealed class DictationTests
{
    [Fact]
    public void DictationEndsWithWhatItWritesInto()
    {
        using var app = new SpeechApp(SpokenWords.Say("I made tea and asked everybody to sit together."));
        var field = new SceneObject("Screen").Add<Canvas>().AddChild<TextField>();
        // Sits on the field's own object, so destroying that object takes the dictation with it.
        var dictation = field.Object.Add(new Dictation { Field = field });
        app.App.RunFrame();
        dictation.ToggleDictation();
        // Waiting for the sixth of nine words proves that dictation was writing before its field
        // goes.
        app.App.RunUntil(() => field.Value.Contains("everybody", StringComparison.OrdinalIgnoreCase));
        field.Object.Destroy(); // In the middle of the sentence, or after it.
        app.App.RunUntil(() => app.Recognition.State == SpeechRecognitionManager.ListeningState.Completed);
    }
}
