/*
 * Shows the dialog in which a learner picks one of the versions that teachers have prepared of a
 * unit. BuildPopups makes the stage, and each step passes titles and descriptions to Show, which
 * turns them into digests and fills a new dialog with them. The steps differ in the number and
 * length of the entries, to try the layout.
 */
using Mirevo.SceneBrowser.Popups;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Customisations.Steps;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Sessions;

public sealed class CustomisationsScene : PopupScene
{
    private DialogStage _stage = null!;

    public override string Name => "customisations";

    public override string About => "What teachers have prepared of a unit, to choose from.";

    /// <summary>
    /// "Long" joins 40 sentences of 16 characters with spaces, 679 characters in all, next to a
    /// short entry, so that uneven heights show.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Choose", () => Show(
            ("The cancelled holiday", "Grace has to work in the week that you had promised her."),
            ("The double booking", "David’s room went to somebody else, and his guests are on their way."),
            ("The forgotten colleague", "Walter was not invited to the meeting."),
            ("The late delivery", "Mei has waited three weeks for her order."))),
        new("One", () => Show(("Arjuns Familie", "Fünf Geschichten über Leute, die ihm wichtig sind."))),
        new("Long", () => Show(
            ("Beschwerdemanagement im Verkehrsbetrieb für Fortgeschrittene", string.Join(' ', Enumerable.Repeat("Ein langer Text.", 40))),
            ("The forgotten colleague", "Walter was not invited to the meeting."))),
    ];

    protected override void BuildPopups(SceneObject managers) => _stage = DialogStage.AddTo(new SceneObject("Step"), 0);

    private void Show(params (string Title, string Description)[] customisations)
    {
        var dialog = _stage.AddDialog<CustomisationsSelectionUI>("Customisations");
        // Titles are kept by language and all go under "en", the German ones too. The author is
        // the same for every entry.
        dialog.Populate([.. customisations.Select(static one => new CustomisationDigest
        {
            Titles = new() { ["en"] = one.Title },
            PlainDescription = one.Description,
            CreatedBy = new("1", "Northside College"),
        })]);
        // Shown only once it is filled.
        dialog.Show();
    }
}
