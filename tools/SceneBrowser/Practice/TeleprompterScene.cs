/*
 * Shows the teleprompter with a short speech in it. Speak and Pause raise the moments of a
 * recording by hand, so the text can be tried without one, and Faster and Slower send the
 * controller's up and down buttons.
 */
using Mirevo.Activities.Teleprompter;
using Mirevo.Core;

namespace Mirevo.SceneBrowser.Practice;

public sealed class TeleprompterScene : PracticeScene
{
    public override string Name => "teleprompter";

    public override string About => "A text to read aloud, which moves on while you speak.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Speak", () => RecordingMoments.Of(Stage.World).RaiseStarted()),
        new("Pause", () => RecordingMoments.Of(Stage.World).RaiseStopped()),
        new("Faster", static () => AutocueController.ControllerButtonPressed(AutocueController.Up)),
        new("Slower", static () => AutocueController.ControllerButtonPressed(AutocueController.Down)),
    ];

    private protected override void AddControls(SceneObject managers)
    {
        // Throws if the template has no scroll view or no text in its content.
        var panel = new TeleprompterTemplate().Instantiate(Stage.Object);
        // The raw string drops the indentation of its closing quotes, so the lines start at the
        // edge, and the empty lines between paragraphs stay.
        panel.FindInChildren<ScrollView>()!.Content.Object.FindInChildren<Text>()!.Value = """
            Good evening. Four years ago I missed the last bus in this town.

            It was January, and my shoes were the wrong ones. Between the hospital and the bridge I met a nurse. She walked that way every night, because her shift ends at one.

            Since then there has been a night bus. Nineteen people sit in it, and I know some of their names.

            Tonight you decide whether it goes on. I would like you to think of her shoes.
            """;
    }
}
